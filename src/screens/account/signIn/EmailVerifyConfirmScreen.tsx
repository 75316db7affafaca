/*
 * Shows where a mail was sent and waits for its link to be opened. isUpdate chooses between two
 * modes: a sign-in is followed by useMailedSignIn, a change of address by useEmailChange together
 * with a socket. Each leads on by itself once it succeeds. Meanwhile the rider can open a mail app
 * or go back to have the mail sent again, and the header's back action asks first when an address
 * is being changed.
 */
import { useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { StepPage, useStepHeader } from '@/components/StepPage';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { TwoOptionsModal } from '@/components/TwoOptionsModal';
import { ScreenNames } from '@/constants/screenNames';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { showAlert } from '@/platform/alert';
import { getMailApps } from '@/platform/mailApps';
import type { MailApp } from '@/platform/mailApps.types';
import { SocketHost } from '@/realtime/SocketHost';
import { Colors } from '@/styles/colors';
import illustration from '@/styles/images/illustration_ip_email_success_3x.png';
import { Typography } from '@/styles/typography';
import { MailAppChooser } from './MailAppChooser';
import { useEmailChange } from './useEmailChange';
import { useMailedSignIn } from './useMailedSignIn';
import { useUpdateEmailWebSocket } from './useUpdateEmailWebSocket';

/**
 * Declaration merging adds this screen's parameters to the shared ScreenParams. The key must match
 * the name given to ScreenProps below, which takes the type of route.params from it.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    EMAIL_VERIFY_CONFIRM_SCREEN: { email: string; isRegister: boolean; isUpdate: boolean };
  }
}

/**
 * Labels both the alert's button and the link on the page, which do the same: go back.
 */
const SEND_AGAIN = '重新傳送認證信';

/** Waits for the rider to open the link in the mail. */
export function EmailVerifyConfirmScreen({ route }: ScreenProps<'EMAIL_VERIFY_CONFIRM_SCREEN'>) {
  const { email, isRegister, isUpdate } = route.params;
  const { navigate, push, goBack } = useAppNavigation();
  const { width } = useWindowDimensions();
  const [isLeaving, setIsLeaving] = useState(false);
  // null before the button is pressed and again after the chooser is closed; an empty list is a
  // different case, namely that no mail app was found.
  const [mailApps, setMailApps] = useState<MailApp[] | null>(null);

  // In an update, back only opens the question below, and leaving is up to its second button.
  useStepHeader(() => (isUpdate ? setIsLeaving(true) : goBack()));
  // Hooks can't be called conditionally, so both modes' hooks run in each render, and the address
  // goes only to the one in use.
  useMailedSignIn(isUpdate ? '' : email, {
    onSignedIn: () => navigate(isRegister ? ScreenNames.PHONE_NUMBER_VERIFY_SCREEN : ScreenNames.REGISTER_SCREEN),
    // Nothing is sent from here: the button leads back to the page before.
    onFailed: () => showAlert({ title: '登入/註冊失敗', buttons: [{ text: SEND_AGAIN, onPress: goBack }] }),
  });
  // The result isn't used here directly but handed to the socket host as its options.
  const change = useEmailChange(isUpdate ? email : '', () => navigate(ScreenNames.MEMBER_SETTING_SCREEN));

  // Scales the picture with the window, 220 for a width of 375: a window 750 wide gives a side of
  // 440.
  const side = (width * 220) / 375;
  // The socket host is rendered only in an update, so a sign-in opens no such socket, and a closed
  // one is not opened again. In the question the primary button stays on the page; the second one
  // pushes the member settings instead of going back through the history.
  return (
    <StepPage
      title="認證你的 Email"
      intro={
        <View style={styles.intro}>
          <Text style={styles.line}>{`認證 Email 已寄到 ${email}`}</Text>
          <Text style={styles.line}>請點擊 Email 內的連結以進行登入</Text>
        </View>
      }
    >
      {isUpdate && (
        <SocketHost
          name="updateEmail"
          useSocket={useUpdateEmailWebSocket}
          shouldReconnect={false}
          socketOptions={change}
        />
      )}
      <Image source={illustration} style={[styles.illustration, { width: side, height: side }]} />
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.OPEN('email')}
        title="開啟 Email"
        width="100%"
        onPress={() => setMailApps(getMailApps())}
      />
      <TrackedButton id={BUTTON_ID.MAIN.RETRY('send')} style={styles.resend} onPress={goBack}>
        <Text style={styles.resendText}>{SEND_AGAIN}</Text>
      </TrackedButton>
      <MailAppChooser apps={mailApps} onClose={() => setMailApps(null)} />
      <TwoOptionsModal
        type="notYetUpdated"
        visible={isLeaving}
        customModalHeight={270}
        contentAlign="center"
        noticeContent={'您的編輯的資料尚未儲存，\n要放棄修改嗎？'}
        primaryButtonContent="繼續編輯"
        onPrimaryButtonPress={() => setIsLeaving(false)}
        secondButtonContent="返回"
        onSecondButtonPress={() => push(ScreenNames.MEMBER_SETTING_SCREEN)}
      />
    </StepPage>
  );
}

const styles = StyleSheet.create({
  intro: { marginTop: 8 },
  line: { ...Typography.text, color: Colors.TEXT_GRAY_1 },
  illustration: { alignSelf: 'center', marginVertical: 32 },
  resend: { alignSelf: 'center', padding: 12, marginTop: 12 },
  resendText: { ...Typography.text, color: Colors.PRIMARY_2, textDecorationLine: 'underline' },
});
