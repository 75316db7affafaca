import { act } from '@testing-library/react-native';
import { type ReactNode, type Ref, useEffect, useImperativeHandle } from 'react';
import { ScrollView, View } from 'react-native';

type Props = { ref?: Ref<object>; onChange?: (index: number) => void; children?: ReactNode };

let report: Props['onChange'];

/** In place of sheets: `jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'))`. They obey at once. */
export const testSheet = {
  /** The height at which it stands; -1: closed. */
  index: -1,
  /** As long as it has not been measured, it takes no orders. */
  isMeasured: true,
  /** The rider drags it there. */
  drag: (index: number) => act(() => settle(index)),
};

function settle(index: number) {
  if (testSheet.index === index) return;
  testSheet.index = index;
  report?.(index);
}

export default function Sheet({ ref, onChange, children }: Props) {
  report = onChange;
  const obey = (index: number) => testSheet.isMeasured && settle(index);
  useImperativeHandle(ref, () => ({ snapToIndex: obey, close: () => obey(-1) }));
  useEffect(
    () => () => {
      testSheet.index = -1;
    },
    [],
  );
  return <View>{children}</View>;
}

/** What is rendered inside asks for it, to learn whether it stands in a sheet. */
export const useBottomSheetInternal = () => null;

export { ScrollView as BottomSheetScrollView, View as BottomSheetView };
