/*
 * Offers the ways to sign in and at the same time checks, on opening, whether a stored session
 * already does. A provider's answer goes through handOver into the sign-in mutation, while
 * useSignInRoute reports whether the rider is already being led on. Both paths can overlap, so
 * handOver and its error callback look at `isRouting` before they act. One loading state covers
 * the check, the mutation and the leading on.
 */
import { useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { refusalCode } from '@/api/errorRecord';
import { BasicModal } from '@/components/BasicModal';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { LOGIN_TYPES } from '@/constants/app';
import { LoadingType } from '@/constants/loadingTypes';
import { ScreenNames } from '@/constants/screenNames';
import { useOAuthSignIn } from '@/hooks/mutations/mutationHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { showAlert } from '@/platform/alert';
import { useTrackUserLogAndCustomEvent } from '@/services/useTrackUserLogAndCustomEvent';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import mail from '@/styles/images/icon_mail.png';
import illustration from '@/styles/images/illustration_register.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { PlatformOS } from '@/utils/platformOS';
import { AppleLoginButton } from './AppleLoginButton';
import { GoogleLoginButton } from './GoogleLoginButton';
import { LoginRegisterPanel, REGISTER_MARGIN } from './LoginRegisterPanel';
import { googlePayload, isUnknownToUs, type Provider } from './registerRules';
import { useSignInRoute } from './useSignInRoute';
import { useStoredSession } from './useStoredSession';

const { isIos } = new PlatformOS();
/**
 * WIDEST stretches the width by the same factor as the height, 335 / 230, which gives about 546.
 * In a window 800 wide the picture is therefore computed for 546, in one 375 wide for 375.
 */
const ILLUSTRATION = { width: 375, height: 230 };
/** On tablets the picture must leave room for the buttons: it is at most 335 high. */
const WIDEST = (335 / 230) * 375;

/** An account that a provider has just made here is news for the business. */
function useNewAccountEvent() {
  const track = useTrackUserLogAndCustomEvent('Press');
  // Selects a plain string, so other changes of the user cause no render here. Whoever is not new
  // yields '', which the effect skips.
  const type = useUserStore(({ user }) => (user.isNewUser ? user.thirdPartySignType : ''));
  // Runs again when `type` or `track` changes; `track` must keep its identity between renders, or
  // the same account would be reported again.
  useEffect(() => {
    if (type) track({ buttonId: `${ScreenNames.REGISTER_SCREEN}_${BUTTON_ID.MAIN.CONFIRM}`, payload: { type } });
  }, [type, track]);
}

/** Every way into the app ends or begins here. */
export function RegisterScreen() {
  const { replace } = useAppNavigation();
  const { width } = useWindowDimensions();
  const [isNotRegistered, setIsNotRegistered] = useState(false);
  // Must stand before useStoredSession, which takes its loading flag.
  const signIn = useOAuthSignIn();
  const { isChecking, check } = useStoredSession(signIn.isLoading);
  // `isRouting` is a ref, so callbacks created in an earlier render still read the current value;
  // `isLeading` is a plain value for rendering.
  const { isRouting, isLeading } = useSignInRoute();
  useNewAccountEvent();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen opens
  useEffect(check, []);
  // The three reasons are joined into one flag, so the cover doesn't drop between them as long as
  // one begins before the other ends.
  useLoadingWhile(isChecking || signIn.isLoading || isLeading, LoadingType.HANDLING);

  // Google's answer is first reshaped by googlePayload, Apple's is passed on as it came. Only
  // failure is handled here; nothing in this function navigates after a success.
  const handOver = (type: Provider, payload: Record<string, unknown>) => {
    // The stored session was proved while the provider's dialog stood open.
    if (isRouting.current) return;
    // Checks again, because routing may have begun while the request was under way, and a late
    // failure would then interrupt a rider who is already in. The order matters: an unknown
    // account gets its own dialog first, any other refusal with a code gets the general alert, and
    // an error without a code goes to tellRider.
    const onError = (error: unknown) => {
      if (isRouting.current) return;
      if (isUnknownToUs(type, error)) setIsNotRegistered(true);
      else if (refusalCode(error)) showAlert({ title: '登入/註冊失敗' });
      else tellRider(error);
    };
    signIn.mutate({ type, payload }, { onError });
  };

  const isLogin = useUserStore(({ user }) => user.isLogin);
  // Shared by the sign-in buttons to keep them equally large: a window 375 wide gives 335, the
  // same width as the panel below them.
  const size = { width: width - REGISTER_MARGIN, height: 40 };
  return (
    <ScrollView style={styles.screen} contentContainerStyle={styles.content}>
      <TrackedButton
        id={BUTTON_ID.MAIN.IGNORE}
        style={styles.skip}
        onPress={() => replace(ScreenNames.GUEST_DASHBOARD_SCREEN)}
      >
        <Text style={styles.skipText}>略過</Text>
      </TrackedButton>
      <Image
        // Who is signed in is led on at once: on a slow line the picture would only hold up the map.
        source={isLogin ? undefined : illustration}
        style={computeImageScaleHeight(ILLUSTRATION, Math.min(width, WIDEST))}
      />
      <Text role="heading" style={styles.slogan}>
        電動滑板車、機車一起咘
      </Text>
      <View style={styles.buttons}>
        <TrackedButton
          {...size}
          render={GoogleLoginButton}
          id={BUTTON_ID.MAIN.GOOGLE}
          onPress={(answer) => handOver(LOGIN_TYPES.GOOGLE, googlePayload(answer))}
        />
        <TrackedButton
          {...size}
          render={SecondButton}
          id={BUTTON_ID.MAIN.EMAIL}
          title="使用 Email 登入／註冊"
          iconSource={mail}
          iconSize={15}
          contentDisplayDirection="row"
          borderColor={Colors.BLACK}
          borderRadius={25}
          onPress={() => replace(ScreenNames.EMAIL_VERIFY_SCREEN, {})}
        />
        {isIos && (
          <>
            <View style={styles.divider}>
              <View style={styles.line} />
              <Text style={styles.or}>或</Text>
              <View style={styles.line} />
            </View>
            <TrackedButton
              {...size}
              render={AppleLoginButton}
              id={BUTTON_ID.MAIN.APPLE}
              onPress={(answer) => handOver(LOGIN_TYPES.APPLE, answer)}
            />
          </>
        )}
      </View>
      <LoginRegisterPanel />
      <BasicModal
        visible={isNotRegistered}
        noticeContent={'尚未註冊\n\n此信箱尚未註冊，請使用 Email 或 Google 註冊帳號'}
        buttonContent="我知道了"
        onPress={() => setIsNotRegistered(false)}
      />
    </ScrollView>
  );
}

/**
 * `content` and `buttons` both grow: in a tall window the buttons take up the spare height and sit
 * in its middle, in a low one the page scrolls.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.WHITE },
  content: { flexGrow: 1, alignItems: 'center', paddingTop: HEADER_MARGIN_TOP, paddingBottom: 24 },
  skip: { alignSelf: 'flex-end', paddingVertical: 12, paddingHorizontal: SIDE_MARGIN },
  skipText: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  slogan: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', marginTop: 16 },
  buttons: { flexGrow: 1, justifyContent: 'center', gap: 16, paddingVertical: 32 },
  divider: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  line: { flex: 1, height: 1, backgroundColor: Colors.LIGHT_GREY },
  or: { ...Typography.caption1, color: Colors.TEXT_GRAY },
});
