/*
 * Shows the gift that fits the rider's surveyed type in a bottom sheet, to be claimed or given up.
 * The outer component sizes and opens the sheet; the inner one loads the coupon, claims it and
 * draws the offer. A claim goes from OPEN to RUNNING to DONE, and back to OPEN when it fails.
 * Claimed and cancelled are both saved through `sentRegisterCoupon`, and the sheet waits for
 * neither save.
 */
import { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { refusalCode } from '@/api/errorRecord';
import { BUTTON_ID } from '@/components/buttonId';
import { BasicWarningModal } from '@/components/dialogs/BasicWarningModal';
import { HintTwoOptionsModal } from '@/components/dialogs/HintTwoOptionsModal';
import { EvenText } from '@/components/EvenText';
import { computeImageScaleHeight } from '@/components/imageSize';
import { PrimaryButton } from '@/components/PrimaryButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { HANDLE_HEIGHT, useBottomSheet } from '@/components/useBottomSheet';
import { ScreenNames } from '@/constants/screenNames';
import { ACQUIRE_COUPON_ERROR_CODE, BasicWarningType } from '@/constants/warnings';
import { useKnownCoreInfo, useSentRegisterCoupon } from '@/hooks/coreInfo/coreInfoHooks';
import { useAcquireCouponByCode } from '@/hooks/mutations/mutationHooks';
import { outcomeOf } from '@/hooks/mutations/outcomeOf';
import { useUserCoupons } from '@/hooks/queries/userQueryHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { NavigationService } from '@/navigation/NavigationService';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useWindowDimensions } from '@/platform/window';
import { useTrackUserLogAndCustomEvent } from '@/services/useTrackUserLogAndCustomEvent';
import { holdSession } from '@/stores/heldSession';
import { Colors } from '@/styles/colors';
import background from '@/styles/images/IntroduceCoupon/introduce_coupon_background_image.png';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import tipIcon from '@/styles/images/icon_check_success_bold.png';
import claimedIcon from '@/styles/images/icon_check_success_light_green.png';
import couponIcon from '@/styles/images/icon_coupon_4x.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import type { UserType } from '../userTypes';
import { giveUpHint, isCampus, type OfferItem, offerFor } from './offers';
import { useCouponCodeByUserType } from './useCouponCodeByUserType';

/** How long the rider sees that the gift is his. */
const CLAIMED_SHOWN_MS = 1000;

const COUPON_ICON = { source: couponIcon, styles: computeImageScaleHeight({ width: 94, height: 56 }, 24) };
const CLAIMED_ICON = { source: claimedIcon, styles: { width: 24, height: 24 } };

/** Whoever opened this sheet has just read the registration. */
const useSurveyedType = () => useKnownCoreInfo().data?.REGISTER_PROCESS?.usageSurvey?.userType ?? '';

/** Of the window's height. */
const shareOf = (userType: UserType | '') => (isCampus(userType) ? 0.9 : 0.7);

/**
 * Looks at own keys only, so a code that happens to be called "toString" isn't taken for a listed
 * one. As a type guard it also lets the code be stored as `refusal`.
 */
const isFinal = (code: string | null): code is keyof typeof ACQUIRE_COUPON_ERROR_CODE =>
  code !== null && Object.hasOwn(ACQUIRE_COUPON_ERROR_CODE, code);

/** The offer's end is saved whether or not anybody still looks; a save that fails brings the offer back another day. */
const inBackground = (save: Promise<void>) => void save.catch(() => {});

/**
 * Gives null when the coupon isn't among those the rider holds. `claimGift` hands it to
 * `outcomeOf` as the way to look the result up. The list is fetched anew at each call, not taken
 * from a render.
 */
async function findHeld(couponId: number | undefined) {
  const held = await useUserCoupons.fetchQuietly();
  return held.find((coupon) => coupon.couponId === couponId) ?? null;
}

function Offer({ onClose }: { onClose: () => void }) {
  const window = useWindowDimensions();
  const { push } = useAppNavigation();
  const isShown = useIsShown();
  const userType = useSurveyedType();
  const { coupon, couponCode, isLoading, reload } = useCouponCodeByUserType(userType);
  const { mutateAsync: acquire } = useAcquireCouponByCode();
  const { sentRegisterCoupon } = useSentRegisterCoupon();
  const [claim, setClaim] = useState<'OPEN' | 'RUNNING' | 'DONE'>('OPEN');
  // Kept apart from `claim`: after a listed refusal the claim is already OPEN again while this
  // still holds the code for the dialog.
  const [refusal, setRefusal] = useState<keyof typeof ACQUIRE_COUPON_ERROR_CODE | null>(null);
  const [isGivingUp, setIsGivingUp] = useState(false);
  // Undefined as long as there is no coupon. The button's payload sends it as it is, while the
  // record of the showing waits until loading has ended.
  const couponId = coupon?.couponId;

  const track = useTrackUserLogAndCustomEvent('Press');
  // A ref and not state, as a change must not draw again. The effect runs anew when the type, the
  // coupon or `track` changes, and this keeps the showing from being recorded twice.
  const isRecorded = useRef(false);
  useEffect(() => {
    // The record is worth nothing without the gift that was shown.
    if (isLoading || isRecorded.current) return;
    isRecorded.current = true;
    const buttonId = `${NavigationService.getCurrentRouteName()}_${BUTTON_ID.MAIN.CONFIRM}`;
    track({ buttonId, payload: { userType, couponId, show: true } });
  }, [isLoading, userType, couponId, track]);

  // Called by a timer, a while after the claim.
  const goOn = () => {
    // Read from the ref at the moment the timer fires. Without this check a rider who has already
    // moved on would be pulled to another screen.
    if (!isShown.current) return;
    // Campus riders are done once the sheet closes; all others are led on to the hourly plan, to
    // which their gift belongs.
    if (isCampus(userType)) onClose();
    else push(ScreenNames.INTRO_HOURLY_RIDE_PLAN_SCREEN);
  };
  const claimGift = async () => {
    // Turns away presses while a claim is running or after it has succeeded, as the button is
    // disabled only in the second case.
    if (claim !== 'OPEN') return;
    setClaim('RUNNING');
    // Taken before the first await, so it stands for the rider who pressed. The check runs after
    // the reload, before anything is claimed, and `outcomeOf` gets it as well.
    const { assertSameRider } = holdSession();
    try {
      // A coupon that already has its code is used as it is. Otherwise the press itself loads once
      // more, so a first load that failed doesn't leave the button dead.
      const gift = couponCode ? coupon : await reload();
      assertSameRider();
      // Thrown inside the try, so a gift without a code ends in the catch below like a failed
      // claim, and the button opens again.
      if (!gift?.couponCode) throw new Error('The gift has no code.');
      const { couponCode: code, couponId: giftId } = gift;
      // Looks for the id of the gift just claimed, not for `couponId` from the render, which may
      // still be undefined when the gift came from the reload.
      await outcomeOf<unknown>({ send: () => acquire(code), look: () => findHeld(giftId), assertSameRider });
    } catch (error) {
      // Opened again whatever the error, or the button would go on showing its loading animation.
      // A listed code then brings up the refusal dialog; everything else goes to `tellRider`.
      setClaim('OPEN');
      const code = refusalCode(error);
      if (isFinal(code)) setRefusal(code);
      else tellRider(error);
      return;
    }
    // Reached only when nothing above has thrown. The save below isn't awaited, so a slow or
    // failed one neither delays the next step nor takes the success back.
    setClaim('DONE');
    inBackground(sentRegisterCoupon.setClaimedCoupon());
    // Nobody cancels this timer; `goOn` decides for itself whether there is still something to do.
    setTimeout(goOn, CLAIMED_SHOWN_MS);
  };

  const { bottomSheetTitle, coupons } = offerFor(userType);
  // Items without a button text get no button. All buttons share the one `claim` state and claim
  // the same coupon, so an offer should carry a single item with a button.
  const buttonOf = ({ buttonText }: OfferItem) =>
    buttonText && (
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.CONFIRM}
        payload={{ userType, couponId, pressed: true }}
        title={claim === 'DONE' ? '已領取' : buttonText}
        icon={claim === 'DONE' ? CLAIMED_ICON : COUPON_ICON}
        width={window.width * 0.8}
        disabled={claim === 'DONE'}
        isPlayLoadingAnimation={isLoading || claim === 'RUNNING'}
        onPress={claimGift}
      />
    );

  // Uses the same share as the snap point of the outer component, less the handle above the
  // content. In a window 800 high a campus rider gets 720 minus `HANDLE_HEIGHT`. Change one
  // without the other and content and sheet no longer fit.
  return (
    <View style={[styles.sheet, { height: window.height * shareOf(userType) - HANDLE_HEIGHT }]}>
      <Image source={background} style={[styles.background, computeImageScaleHeight(BACKGROUND, window.width)]} />
      <BottomSheetScrollView contentContainerStyle={styles.content}>
        <TrackedButton
          id={BUTTON_ID.MAIN.CLOSE}
          accessibilityLabel="關閉"
          style={styles.close}
          onPress={() => setIsGivingUp(true)}
        >
          <Image source={closeIcon} style={styles.closeIcon} />
        </TrackedButton>
        {bottomSheetTitle !== '' && (
          <Text role="heading" style={styles.title}>
            {bottomSheetTitle}
          </Text>
        )}
        {coupons.map((item) => (
          <View key={item.title} style={styles.card}>
            <Text style={styles.cardTitle}>{item.title}</Text>
            <Text style={[styles.text, item.isSubTitleBold && styles.bold]}>{item.subTitle}</Text>
            {item.tips?.map((tip) => (
              <View key={tip} style={styles.tip}>
                <Image source={tipIcon} style={styles.tipIcon} />
                <EvenText style={[styles.text, styles.tipText]}>{tip}</EvenText>
              </View>
            ))}
            {buttonOf(item)}
          </View>
        ))}
      </BottomSheetScrollView>
      <HintTwoOptionsModal
        type={giveUpHint(userType)}
        visible={isGivingUp}
        onConfirm={() => {
          // Only this answer ends the offer: the close button merely asks. The sheet closes at
          // once, with the save still under way.
          setIsGivingUp(false);
          inBackground(sentRegisterCoupon.setCanceledCoupon());
          onClose();
        }}
        onClose={() => setIsGivingUp(false)}
      />
      <BasicWarningModal
        type={refusal === 'ACQUIRED_BY_OTHERS' ? BasicWarningType.OVER_OVERALL_COUNT : (refusal ?? '')}
        visible={refusal !== null}
        onConfirm={() => {
          // A gift refused for good is recorded as cancelled, just like one the rider gives up.
          setRefusal(null);
          inBackground(sentRegisterCoupon.setCanceledCoupon());
        }}
      />
    </View>
  );
}

type Props = { isVisible: boolean; onClose: () => void };

/** The new rider's gift, offered until it is claimed or given up. */
export function IntroduceCouponBottomSheet({ isVisible, onClose }: Props) {
  // Read here as well as in the offer, since the snap point is set outside it and both must follow
  // the same type. A type not yet known gives the lower sheet.
  const userType = useSurveyedType();
  // The snap point comes out as "90%" for campus riders and "70%" for all others. Panning down is
  // switched off, so a swipe can't get round the question whether to give the gift up.
  const { BottomSheet, handleOpen } = useBottomSheet({
    render: Offer,
    bottomSheetProps: {
      snapPoints: [`${shareOf(userType) * 100}%`],
      enablePanDownToClose: false,
      backgroundStyle: styles.ground,
    },
    onAfterClose: onClose,
  });
  useEffect(() => {
    // Only opening follows `isVisible`; turning it false doesn't close the sheet. Closing starts
    // inside the offer, and `onAfterClose` then tells the owner, who keeps `isVisible`.
    if (isVisible) handleOpen();
  }, [isVisible, handleOpen]);
  return BottomSheet;
}

/**
 * More than three times as high as wide, so the picture reaches past the sheet's lower edge and
 * `overflow: 'hidden'` cuts it off. It may stand below the components, as they read it only when
 * they draw.
 */
const BACKGROUND = { width: 375, height: 1259 };

const styles = StyleSheet.create({
  // The picture's own upper edge: it goes on up to the sheet's corners.
  ground: { backgroundColor: '#C3EFDB' },
  sheet: { overflow: 'hidden' },
  background: { position: 'absolute', top: 0 },
  content: { gap: 16, paddingHorizontal: '5%', paddingBottom: 32 },
  close: { alignSelf: 'flex-end', padding: 7, marginRight: -7 },
  closeIcon: { width: 30, height: 30 },
  title: { ...Typography.title1, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
  card: {
    alignItems: 'center',
    gap: 12,
    paddingVertical: 20,
    paddingHorizontal: 12,
    borderRadius: 12,
    backgroundColor: Colors.WHITE,
    ...Shadows.CARD,
  },
  cardTitle: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  text: { ...Typography.text, color: Colors.TEXT_BLACK, textAlign: 'center' },
  bold: { fontWeight: '700' },
  tip: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 8 },
  tipIcon: { width: 24, height: 24 },
  tipText: { flex: 1, textAlign: 'left' },
});
