import type { ReactNode } from 'react';

/** Phones know the words of a text. */
export const withWordEnds = (text: string): ReactNode => text;

export const withWholeFigures = withWordEnds;
