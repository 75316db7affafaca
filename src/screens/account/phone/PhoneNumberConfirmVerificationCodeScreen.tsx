/*
 * Checks the code sent to a phone number, both for registration and for a change of number; the
 * route name tells which. Filling the last box sends the code at once, without a button. Success
 * replaces the page with the next one, and failure empties the boxes. If an answer was lost on the
 * way, the rider's profile is read afresh to learn whether the number was verified after all. A
 * countdown holds back the request for another code.
 */
import { useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { refusalCode } from '@/api/errorRecord';
import { BUTTON_ID } from '@/components/buttonId';
import { CustomKeyboardAvoidingView } from '@/components/CustomKeyboardAvoidingView';
import { StepPage } from '@/components/StepPage';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useMobileUpdate, useMobileUpdateVerify } from '@/hooks/mutations/mutationHooks';
import { useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useIsShown } from '@/hooks/useIsShown';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { showAlert } from '@/platform/alert';
import { useTrackUserLogAndCustomEvent } from '@/services/useTrackUserLogAndCustomEvent';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { useLatest } from '@/utils/useLatest';
import type { Code } from './codeBoxes';
import { VerificationCodeInput } from './VerificationCodeInput';

const CODE_LENGTH = 6;
/** A new one each time: the boxes know by it that the rider begins again. */
const noCode = (): Code => Array(CODE_LENGTH).fill('');
/**
 * The button prints this as "0:" and two digits, so the text would read wrongly from 60 upwards.
 */
const RESEND_AFTER_SECONDS = 59;

/** Seconds until the next code may be asked for. */
function useCountdown() {
  const [seconds, setSeconds] = useState(RESEND_AFTER_SECONDS);
  useEffect(() => {
    // The effect runs once, so it must count from the value handed to the updater; the seconds of
    // the first render would stay at 59. The timer goes on at zero, where the maximum holds it.
    const timer = setInterval(() => setSeconds((left) => Math.max(0, left - 1)), 1000);
    return () => clearInterval(timer);
  }, []);
  // Only the number is set back. The same timer keeps its beat, so the first second after a
  // restart may be a short one.
  return { seconds, restart: () => setSeconds(RESEND_AFTER_SECONDS) };
}

/** After a failure: the answer to a right code may have been lost. A second time the service refuses it. */
async function isVerifiedAllTheSame(phoneNumber: string) {
  // A profile that can not be read counts as not verified, so the rider is asked to type again and
  // no second error comes from here.
  const profile = await useUserProfile.fetchAfreshQuietly().catch(() => null);
  // Both conditions are needed: the verified mark may belong to the number the rider had before.
  return Boolean(profile?.mobileNumberVerified && profile.mobileNumber === phoneNumber);
}

/** Where the code was sent to. */
type SentTo = { phoneNumber: string };

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    PHONE_NUMBER_VERIFY_CONFIRM_SCREEN: SentTo;
    PHONE_NUMBER_UPDATE_CONFIRM_SCREEN: SentTo;
  }
}

type Props = ScreenProps<'PHONE_NUMBER_VERIFY_CONFIRM_SCREEN' | 'PHONE_NUMBER_UPDATE_CONFIRM_SCREEN'>;

/** Takes the code that was sent to the rider's phone. */
export function PhoneNumberConfirmVerificationCodeScreen({ route }: Props) {
  // A missing param becomes an empty string, with which a full code leads to the register screen
  // and no request is made.
  const phoneNumber = String(route.params?.phoneNumber ?? '');
  const isRegister = route.name === ScreenNames.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN;
  const { navigate, replace } = useAppNavigation();
  const track = useTrackUserLogAndCustomEvent('Press');
  const isShown = useIsShown();
  const { mutateAsync: verify } = useMobileUpdateVerify();
  const resend = useMobileUpdate();
  const countdown = useCountdown();
  const [code, setCode] = useState(noCode);
  const [isWrong, setIsWrong] = useState(false);
  // The failure handler runs long after the render that made it, and its own code would be the old
  // one.
  const codeInBoxes = useLatest(code);
  // Once set, it stays set while the page is mounted, because a later refusal may be the result of
  // an earlier attempt that succeeded unheard.
  const hasLostAnswer = useRef(false);

  /** Whatever the reason, the rider types again. */
  const handleVerifyPhoneError = (checked: Code, isRefused: boolean) => {
    // The answer may come after the rider has left, and must then neither report an error nor, on
    // success, replace another page.
    if (!isShown.current) return;
    if (isRegister) {
      track({ buttonId: `${route.name}_${BUTTON_ID.MAIN.CONFIRM}`, payload: { event: 'sms_error' } });
    }
    // The rider may be typing the next one by now.
    if (codeInBoxes.current !== checked) return;
    // The warning is for a code the service refused. With other failures the boxes are emptied
    // without it, and tellRider gives the reason.
    setIsWrong(isRefused);
    setCode(noCode());
  };
  const handleVerifyPhoneSuccess = () => {
    if (!isShown.current) return;
    replace(isRegister ? ScreenNames.PAYMENT_METHOD_SETTING_SCREEN : ScreenNames.MEMBER_SETTING_SCREEN);
  };
  const handleOnVerifyVerificationCode = (digits: Code) => {
    if (!phoneNumber) {
      navigate(ScreenNames.REGISTER_SCREEN);
      return;
    }
    // The failure handler is the second argument and not a catch after it, so an error thrown by
    // the success handler is not taken for a failed check.
    verify({ mobileNumber: phoneNumber, verificationCode: digits.join('') }).then(
      handleVerifyPhoneSuccess,
      async (error) => {
        const isRefused = refusalCode(error) !== null;
        if (!isRefused) hasLostAnswer.current = true;
        // Say the first attempt verifies the number, but its answer is lost and the profile can
        // not be read either. The rider types the code again and is refused; the mark is still
        // set, the profile is read once more, and now the rider goes on.
        if (hasLostAnswer.current && (await isVerifiedAllTheSame(phoneNumber))) return handleVerifyPhoneSuccess();
        handleVerifyPhoneError(digits, isRefused);
        if (!isRefused) tellRider(error);
      },
    );
  };

  const changeCode = (digits: Code) => {
    // This very array goes into the state and on to the check. The failure handler compares the
    // two by identity, so handing on a copy would make it ignore each failure.
    setCode(digits);
    // The warning goes with the first new digit; boxes that are merely empty leave it standing.
    if (digits.some(Boolean)) setIsWrong(false);
    if (!digits.every(Boolean)) return;
    Keyboard.dismiss();
    handleOnVerifyVerificationCode(digits);
  };

  const sendAgain = () => {
    const onSuccess = () => {
      setIsWrong(false);
      showAlert({ title: '驗證碼已發送到你的手機' });
    };
    resend.mutate({ mobileNumber: phoneNumber }, { onSuccess, onError: tellRider });
    // Boxes and countdown are reset without waiting for the answer, so the button is already
    // disabled while the request is under way.
    setCode(noCode());
    countdown.restart();
  };

  const isWaiting = countdown.seconds > 0;
  // Of a ten-digit number the intro shows the last three digits, by slice(7, 10), behind six
  // asterisks.
  return (
    <CustomKeyboardAvoidingView style={styles.screen}>
      <StepPage
        title="輸入驗證碼"
        intro={
          <Text style={styles.intro} onPress={Keyboard.dismiss}>
            {`已發送驗證碼至 +886 ******${phoneNumber.slice(7, 10)}`}
          </Text>
        }
      >
        <View style={styles.boxes}>
          <VerificationCodeInput
            codeLength={CODE_LENGTH}
            verificationCode={code}
            onChangeVerificationCode={changeCode}
            isWarningShow={isWrong}
          />
        </View>
        <Text accessibilityLiveRegion="polite" style={styles.warning}>
          {isWrong ? '驗證碼無效！' : ''}
        </Text>
        <TrackedButton
          id={BUTTON_ID.MAIN.RETRY('send')}
          // Analytics takes a press without any payload on this screen for an error.
          payload={{}}
          disabled={isWaiting}
          style={styles.resend}
          onPress={sendAgain}
        >
          <Text style={[styles.resendText, isWaiting && styles.waiting]}>
            {isWaiting ? `重新發送驗證碼 0:${String(countdown.seconds).padStart(2, '0')}` : '點擊重新發送驗證碼'}
          </Text>
        </TrackedButton>
      </StepPage>
    </CustomKeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.WHITE },
  intro: { ...Typography.text, color: Colors.TEXT_GRAY_1, marginTop: 8 },
  boxes: { marginTop: 32 },
  warning: { ...Typography.caption1, color: Colors.ALERT, marginTop: 8 },
  resend: { alignSelf: 'center', padding: 12, marginTop: 16 },
  resendText: { ...Typography.text, color: Colors.PRIMARY_2, textDecorationLine: 'underline' },
  waiting: { color: Colors.TEXT_GRAY, textDecorationLine: 'none' },
});
