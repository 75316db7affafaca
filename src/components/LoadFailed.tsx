import type { ReactNode } from 'react';
import { BUTTON_ID } from './buttonId';
import { Card } from './Card';
import { LabelValue, ValueButton } from './LabelValue';
import { PageNotice } from './PageNotice';
import { SecondButton } from './SecondButton';
import { TrackedButton } from './TrackedButton';

type Props = {
  onRetry: () => void;
  /** What stands in its place otherwise: a page or a list, a white card, or a row of one. */
  fit?: 'page' | 'card' | 'row';
  /** What could not be read. */
  what?: string;
  /** Below the button of a page: another way on. */
  children?: ReactNode;
};

/** In place of what could not be read: saying that there is none would mislead the rider. */
export function LoadFailed({ onRetry, fit = 'page', what = '資訊', children }: Props) {
  const text = `無法讀取${what}`;
  const button = { id: BUTTON_ID.MAIN.RELOAD, onPress: onRetry };
  if (fit === 'page') {
    return (
      <PageNotice text={text}>
        <TrackedButton render={SecondButton} title="再試一次" width={200} height={48} {...button} />
        {children}
      </PageNotice>
    );
  }
  const row = (
    <LabelValue label={text}>
      <ValueButton text="再試一次" {...button} />
    </LabelValue>
  );
  return fit === 'card' ? <Card>{row}</Card> : row;
}
