/*
 * Lays the list of open tasks over the screen as a bottom sheet. The outer component reads the
 * facts once and hands them through a context to Content, which the sheet renders with nothing but
 * onClose. Content then shows one of three things: another try after a failure, nothing below the
 * title while loading, or the cards. isVisible comes from the parent; an effect turns it into
 * opening and closing, and onAfterClose reports back when the sheet is gone.
 */
import { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import { createContext, memo, useContext, useEffect, useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { HANDLE_HEIGHT, useBottomSheet } from '@/components/useBottomSheet';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { checklistItems } from './checklistCards';
import { RegisterChecklistApplyPassportCard } from './RegisterChecklistApplyPassportCard';
import { RegisterChecklistItemCard } from './RegisterChecklistItemCard';
import { useRegisterChecklist } from './useRegisterChecklist';

/**
 * Used for the snap point and for the content, which gets this height less the handle: 470 -
 * HANDLE_HEIGHT with the campus card. Both have to change together.
 */
const heightOf = (isPassportShown: boolean) => (isPassportShown ? 470 : 380);

/** What the sheet knows, for its content. */
const Checklist = createContext<ReturnType<typeof useRegisterChecklist> | null>(null);

/**
 * Defined outside the sheet's component, so that its identity stays the same. A function made in
 * each render would be a new component type to React, and be mounted afresh.
 */
function Content({ onClose }: { onClose: () => void }) {
  const checklist = useContext(Checklist);
  if (!checklist) return null;
  // A failure goes before loading in the conditions below, so the cards are not built from facts
  // that are missing.
  const { isLoading, hasFailed, reload, isPassportShown, ...facts } = checklist;
  return (
    <BottomSheetScrollView
      style={{ height: heightOf(isPassportShown) - HANDLE_HEIGHT }}
      contentContainerStyle={styles.content}
    >
      <TrackedButton id={BUTTON_ID.MAIN.CLOSE} accessibilityLabel="關閉" style={styles.close} onPress={onClose}>
        <Image source={closeIcon} style={styles.closeIcon} />
      </TrackedButton>
      <Text role="heading" style={styles.title}>
        完成設定，領取騎乘優惠
      </Text>
      {hasFailed && <LoadFailed fit="card" what="設定進度" onRetry={reload} />}
      {!hasFailed &&
        !isLoading &&
        checklistItems(facts).map((item) => <RegisterChecklistItemCard key={item.title} checklistItem={item} />)}
      {!hasFailed && !isLoading && isPassportShown && (
        <RegisterChecklistApplyPassportCard hasAppliedPassport={facts.hasAppliedPassport} />
      )}
    </BottomSheetScrollView>
  );
}

/**
 * The memo below compares isVisible alone. A new onClose by itself causes no render, so the sheet
 * may go on calling an earlier one.
 */
type Props = { isVisible: boolean; onClose: () => void };

/** What a new member has to set up before the first ride. */
export const RegisterChecklistBottomSheet = memo(
  function RegisterChecklistBottomSheet({ isVisible, onClose }: Props) {
    const checklist = useRegisterChecklist();
    // Only after another try: until the facts are there, nothing asks for this sheet.
    useLoadingWhile(isVisible && checklist.isLoading);
    // Below the window its buttons would still be read out.
    const [isDrawn, setIsDrawn] = useState(isVisible);
    const { BottomSheet, handleOpen, handleClose } = useBottomSheet({
      render: Content,
      bottomSheetProps: { snapPoints: [heightOf(checklist.isPassportShown)] },
      // isDrawn falls here and not with isVisible: the sheet has to stay mounted until it has
      // finished closing.
      onAfterClose: () => {
        setIsDrawn(false);
        onClose();
      },
    });

    useEffect(() => {
      if (isVisible) {
        // A sheet that was closed before is drawn as null, so it has to be brought back along with
        // the opening.
        setIsDrawn(true);
        handleOpen();
      } else handleClose();
    }, [isVisible, handleOpen, handleClose]);

    return isDrawn ? <Checklist value={checklist}>{BottomSheet}</Checklist> : null;
  },
  (before, now) => before.isVisible === now.isVisible,
);

const styles = StyleSheet.create({
  content: { gap: 12, paddingHorizontal: SIDE_MARGIN, paddingBottom: 24 },
  close: { alignSelf: 'flex-end', padding: 7, marginRight: -7, marginBottom: -12 },
  closeIcon: { width: 30, height: 30 },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
});
