/*
 * Offers the coupon that lies in the store and takes it by its code when the rider accepts.
 * Accepting hides the dialog at once but leaves the offer in the store while the request runs.
 * Success leads to the list of coupons; a failure shows a warning, a general message or nothing,
 * depending on its code. Declining empties the store directly, whereas an accepted offer is taken
 * out by the cleanup of an effect, which runs when `accepted` changes or the decorator goes away.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { refusalCode } from '@/api/errorRecord';
import { BUTTON_ID } from '@/components/buttonId';
import { DialogAnswer, DialogCard, DialogCloseIcon, useDialogWidth } from '@/components/DialogCard';
import { BasicWarningModal } from '@/components/dialogs/BasicWarningModal';
import { computeImageScaleHeight } from '@/components/imageSize';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { Modal } from '@/components/Modal';
import { Text } from '@/components/Text';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { ACQUIRE_COUPON_ERROR_CODE, BasicWarningType } from '@/constants/warnings';
import { useAcquireCouponByCode } from '@/hooks/mutations/mutationHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useAcquireCouponModalStore } from '@/stores/useAcquireCouponModalStore';
import { Colors } from '@/styles/colors';
import banner from '@/styles/images/Modal/acquire_coupon_banner.png';
import { Typography } from '@/styles/typography';

const TYPE = 'ACQUIRE_COUPON_MODAL';
const BANNER = { width: 355, height: 176 };

type Props = { visible: boolean; couponName: string; onConfirm: () => void; onClose: () => void };

/**
 * Only draws the offer and reports the answer. Request, store and errors are the decorator's.
 */
export function AcquireCouponModal({ visible, couponName, onConfirm, onClose }: Props) {
  const width = useDialogWidth();
  return (
    <Modal type={TYPE} visible={visible}>
      <DialogCard
        banner={<Image source={banner} style={computeImageScaleHeight(BANNER, width)} />}
        closeIcon={<DialogCloseIcon type={TYPE} id={BUTTON_ID.MAIN.GO_BACK} onPress={onClose} />}
      >
        <Text role="heading" style={styles.title}>
          領取優惠券
        </Text>
        <Text style={styles.text}>{`送您 ${couponName}`}</Text>
        <DialogAnswer id={BUTTON_ID.MODAL(TYPE).CONFIRM} title="領取優惠" onPress={onConfirm} />
      </DialogCard>
    </Modal>
  );
}

/**
 * Asks for own keys: with `in`, inherited names such as `toString` would pass for warnings.
 */
const hasWarning = (code: string): code is keyof typeof BasicWarningType => Object.hasOwn(BasicWarningType, code);

/** Around the dashboard: offers the coupon of a link that was opened. */
export function AcquireCouponModalDecorator({ children }: { children: ReactNode }) {
  const { navigate } = useAppNavigation();
  const acquireCoupon = useAcquireCouponModalStore((state) => state.acquireCoupon);
  const cleanAcquireCoupon = useAcquireCouponModalStore((state) => state.cleanAcquireCoupon);
  const { mutate, isLoading } = useAcquireCouponByCode();
  // The code of the warning that is on show; null means none.
  const [refusal, setRefusal] = useState<string | null>(null);
  // The offer object itself, not its code: the comparisons below go by identity, so another offer
  // that arrives later is shown even if it has the same code.
  const [accepted, setAccepted] = useState<typeof acquireCoupon>(null);
  useLoadingWhile(isLoading);

  // News waits for the end of the offer. One that was accepted ends with the way to the coupons.
  useEffect(() => {
    // With nothing accepted there is nothing to clean up: an offer that is still open must stay in
    // the store.
    if (!accepted) return;
    return () => {
      // Asks the store anew, since another link may have brought a new offer in the meantime. That
      // one must not be thrown away along with the old.
      if (useAcquireCouponModalStore.getState().acquireCoupon === accepted) cleanAcquireCoupon();
    };
  }, [accepted, cleanAcquireCoupon]);

  const acquire = () => {
    if (!acquireCoupon) return;
    // Comes before the request: the dialog goes away at once, and a second press can't send the
    // code again.
    setAccepted(acquireCoupon);
    mutate(acquireCoupon.code, {
      onSuccess: () => navigate(ScreenNames.USER_COUPON_LIST_SCREEN),
      onError: (error) => {
        // Ends the offer as well: the change runs the cleanup of the effect above, which takes the
        // refused coupon out of the store. A new try needs the link again.
        setAccepted(null);
        const code = refusalCode(error) ?? '';
        if (hasWarning(code)) setRefusal(code);
        // Whoever was second in the race for a gift hears nothing of it here.
        else if (code !== ACQUIRE_COUPON_ERROR_CODE.ACQUIRED_BY_OTHERS) tellRider(error);
      },
    });
  };

  // The dialog stays mounted without an offer, therefore the name needs a fallback. It is hidden
  // in two cases: the store is empty, or its offer is the one just accepted.
  return (
    <>
      <AcquireCouponModal
        visible={acquireCoupon !== null && acquireCoupon !== accepted}
        couponName={acquireCoupon?.name ?? ''}
        onConfirm={acquire}
        onClose={cleanAcquireCoupon}
      />
      <BasicWarningModal type={refusal ?? ''} visible={refusal !== null} onConfirm={() => setRefusal(null)} />
      {children}
    </>
  );
}

const styles = StyleSheet.create({
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center', marginTop: 24 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK, textAlign: 'center', marginTop: 8, marginBottom: 24 },
});
