/*
 * Checks the page frame around a subject that may be loading, missing or known, and the page that
 * shows a result. The gate gets its state from two props alone: `undefined` means not known yet,
 * `null` means there is none, and a retry handler means that the last read failed.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { useLoadingStore } from '@/stores/loadingStore';
import { openScreen } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { ResultPage } from './ResultPage';
import { SubjectGate } from './SubjectGate';
import { Text } from './Text';

const isLoading = () => useLoadingStore.getState().loadingState.length > 0;
const gate = (subject: string | null | undefined, onRetry?: () => void) => (
  <SubjectGate subject={subject} onRetry={onRetry}>
    {(bill) => <Text>{bill}</Text>}
  </SubjectGate>
);

// Known data wins over a failed read: the last row still shows the amount and offers no retry.
test.each<[string, string | null | undefined, boolean, string[]]>([
  ['on its way', undefined, false, []],
  ['not to be had', null, false, ['返回']],
  ['not to be read', undefined, true, ['再試一次', '返回']],
  ['known, though the last read failed', '$ 45', true, []],
])('a page whose subject is %s', async (_, subject, hasFailed, buttons) => {
  await openScreen(gate(subject, hasFailed ? () => {} : undefined));
  expect(screen.queryAllByRole('button').map((button) => button.props.accessibilityLabel)).toEqual(buttons);
  expect(screen.queryByText('$ 45') !== null).toBe(subject === '$ 45');
  // Just the first row keeps the loading layer up; after a failure the buttons take its place.
  expect(isLoading()).toBe(subject === undefined && !hasFailed);
});

test('with nothing behind it, a page without a subject leads to the map', async () => {
  const { moves } = await openScreen(gate(null));
  fireEvent.press(screen.getByText('返回'));
  await pass(0);
  expect(moves).toEqual([['DASHBOARD_SCREEN']]);
});

// 0 is falsy, so a plain truth check on the amount would leave it out. The busy button is still
// found by its label, but the press has no effect.
test('a result shows an amount of 0, and a busy button takes no presses', async () => {
  const confirm = jest.fn();
  const button = { id: 'confirm', title: '確認', onPress: confirm };
  await openScreen(<ResultPage title="還車成功" amount={0} buttons={[{ ...button, isBusy: true }]} />);
  expect(screen.getByText('$ 0')).toBeOnTheScreen();
  fireEvent.press(screen.getByLabelText('確認'));
  expect(confirm).not.toHaveBeenCalled();
});
