import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { BUTTON_ID } from './buttonId';
import { Card } from './Card';
import { LabelValue, ValueButton } from './LabelValue';
import { NoticeButton, PageNotice } from './PageNotice';
import { Text } from './Text';

type Props = {
  onRetry: () => void;
  /** What stands in its place otherwise: a page or a list, a white card, a row of one, or a button. */
  fit?: 'page' | 'card' | 'row' | 'button';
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
        <NoticeButton title="再試一次" {...button} />
        {children}
      </PageNotice>
    );
  }
  if (fit === 'button') {
    return (
      <Card style={styles.button}>
        <Text style={styles.text}>{text}</Text>
        <ValueButton text="再試一次" {...button} />
      </Card>
    );
  }
  const row = (
    <LabelValue label={text}>
      <ValueButton text="再試一次" {...button} />
    </LabelValue>
  );
  return fit === 'card' ? <Card>{row}</Card> : row;
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', gap: 2, paddingHorizontal: 8, paddingVertical: 5 },
  text: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, textAlign: 'center' },
});
