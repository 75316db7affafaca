/*
 * Joins the camera, the scanning logic, the dialogs and the loading layer into one screen, set up
 * by the given use. Codes and numbers go from the camera to the scanning hook, which answers with
 * state to render and with dialogs to add. What the rider presses in a dialog comes back through
 * the dialog host, which moves to another screen or tells the hook that the dialog is closed.
 */
import type { ReactNode } from 'react';
import { WARNING_CONFIRM_MODAL } from '@/components/dialogs/categories';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { CustomizeLoadingModal } from '@/components/loading/CustomizeLoadingModal';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import type { LoadingKind } from '@/constants/loadingTypes';
import { ScreenNames } from '@/constants/screenNames';
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { reloadBooking } from '@/hooks/mutations/booking';
import { type PlainScreenName, routeTo } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToQuestionReport } from '@/navigation/useGoToQuestionReport';
import { useModalQueueStore } from '@/stores/modalQueueStore';
import { CameraScreen } from './CameraScreen';
import type { ScanUse } from './scanUses';
import { useScanning } from './useScanning';

type Props = {
  use: ScanUse;
  header: ReactNode;
  /** Something else that the scanner needs is still on its way. */
  isLoading?: boolean;
};

/** The scanner through which riders come to a machine. */
export function ScanScreen({ use, header, isLoading = false }: Props) {
  const { replace, push, reset } = useAppNavigation();
  const { goToQuestionReport } = useGoToQuestionReport();
  const dialog = useModalQueueStore(({ modal }) => modal);

  // With a reset the dashboard is laid beneath the target: the history screen gives dashboard and
  // history, while the dashboard itself gives one route, not two.
  const leadOn = (screen: PlainScreenName) => {
    if (!use.leadsOnByReset) return push(screen);
    const isDashboard = screen === ScreenNames.DASHBOARD_SCREEN;
    reset({ routes: [routeTo(ScreenNames.DASHBOARD_SCREEN), ...(isDashboard ? [] : [routeTo(screen)])] });
  };
  const { addModal, ...host } = useDialogHost({
    onNavigate: leadOn,
    // The arrow matters: the hook's result is declared further down and needs this host's function
    // first, so it can be read only once a dialog is closed, not while rendering here.
    onClose: () => scanning.onDialogClosed(),
    onConfirm: () => {
      // A warning leads on by itself.
      if (dialog?.category !== WARNING_CONFIRM_MODAL) push(ScreenNames.DASHBOARD_SCREEN);
    },
    // The booking is reloaded without waiting for it, and the rider is led on at once.
    onRefetchReservation: () => {
      reloadBooking();
      leadOn(ScreenNames.DASHBOARD_SCREEN);
    },
  });
  const scanning = useScanning(use, addModal);

  const isWaiting = isLoading || scanning.isLoading || scanning.isChecking;
  // Unlocking goes before plain loading when both hold. Null means that nothing is awaited.
  const wait: LoadingKind | null = scanning.isUnlocking ? 'START_TO_UNLOCK' : isWaiting ? 'LOADING' : null;
  // The unlocked state outranks every wait, but it is shown by the screen's own layer alone.
  const ownWait = scanning.isRented ? 'UNLOCKED' : wait;
  // Just one of the two layers is in use: this shared one, or the modal rendered below.
  useLoadingWhile(!use.hasOwnLoadingLayer && wait !== null, wait ?? undefined);

  return (
    <>
      <CameraScreen
        enableInputType
        noticeMessage="掃描 QR Code 借車"
        headerContent={header}
        isShowInputWarning={scanning.warning.isShown}
        inputWarningText={scanning.warning.text}
        isBarCodeReadSuccess={scanning.isRented}
        onBarCodeRead={scanning.onBarCodeRead}
        onSubmitEditing={scanning.onSubmitEditing}
        onSwitchInputNumber={scanning.onSwitchInputNumber}
        onClosePress={() => replace(ScreenNames.DASHBOARD_SCREEN)}
        onQuestionReport={() => goToQuestionReport({ formId: ZENDESK_CONFIG.FORMS.QUESTION_REPORT })}
      />
      {use.hasOwnLoadingLayer && (
        <CustomizeLoadingModal visible={ownWait !== null} loadingType={ownWait ?? 'LOADING'} />
      )}
      <ModalsRenderer {...host} />
    </>
  );
}
