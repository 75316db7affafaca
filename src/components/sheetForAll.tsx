import { BottomSheetHandle, type BottomSheetHandleProps, type BottomSheetProps } from '@gorhom/bottom-sheet';

const SILENT = {
  accessible: false,
  accessibilityRole: null,
  accessibilityLabel: null,
  accessibilityHint: null,
} as const;

const Handle = (props: BottomSheetHandleProps) => <BottomSheetHandle {...props} {...SILENT} />;

/**
 * For every sheet. By itself the library presents it as a single slider, with an English name: who listens to the screen
 * would never reach what is in it.
 */
export const sheetForAll: Partial<BottomSheetProps> = { ...SILENT, handleComponent: Handle };
