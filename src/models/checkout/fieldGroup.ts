import type { ReactNode } from 'react';

/** A text, a number, or what the row has rendered itself. */
type Field = ReactNode;

export type CheckoutFieldRow = {
  title: Field;
  info?: Field;
  /** Small print under the row. */
  small?: string;
  /** What is to pay: the largest figure of the page. */
  isTotal?: true;
};

/** Facts that belong together: of a bill, before and after it is paid. */
export type CheckoutFieldGroup = { header?: string; title?: string; info?: Field; children: CheckoutFieldRow[] };
