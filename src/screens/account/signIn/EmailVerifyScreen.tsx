/*
 * Takes an email address and sends it through one of three mutations that share `request`. The
 * main button runs the login or, when the route asks for an update, the update; registering starts
 * only from the dialog that follows a login refused with ACCOUNT_NOT_FOUND. Success leads to the
 * confirm page, which gets the address and both flags, or straight to the member settings if the
 * reply says the address is already changed. The two refusals with a dialog of their own are read
 * from the mutations' `error` during render, and other failures go to tellRider.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { refusalCode } from '@/api/errorRecord';
import { BUTTON_ID } from '@/components/buttonId';
import { FormField } from '@/components/FormField';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { StepPage, useStepHeader } from '@/components/StepPage';
import { TrackedButton } from '@/components/TrackedButton';
import { TwoOptionsModal } from '@/components/TwoOptionsModal';
import { tellRider } from '@/components/tellRider';
import { AppConstants } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import type { MutationHandle } from '@/hooks/mutations/defineMutation';
import { useEmailLogin, useEmailRegister, useEmailUpdate } from '@/hooks/mutations/mutationHooks';
import { EMAIL_EXISTS } from '@/hooks/mutations/signIn';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { isValidEmail } from './emailFormat';
import { useRegisterGoBack } from './useRegisterGoBack';

/**
 * Merges this page's parameters into the shared interface, so that
 * ScreenProps<'EMAIL_VERIFY_SCREEN'> knows their type.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    EMAIL_VERIFY_SCREEN: { isUpdateEmail?: boolean };
  }
}

/** Takes the address to which the service mails a link: for signing in, registering, or a new address. */
export function EmailVerifyScreen({ route }: ScreenProps<'EMAIL_VERIFY_SCREEN'>) {
  // The register screen opens this page with {}, so a missing flag means signing in.
  const isUpdate = route.params?.isUpdateEmail === true;
  const { navigate, goBack } = useAppNavigation();
  const { handleRegisterGoBack } = useRegisterGoBack();
  // The initializer reads the store once, on the first render; later changes of the stored user
  // don't overwrite what is being typed.
  const [email, setEmail] = useState(() => (isUpdate ? '' : useUserStore.getState().user.email));
  const login = useEmailLogin();
  const register = useEmailRegister();
  const update = useEmailUpdate();

  useStepHeader(isUpdate ? goBack : handleRegisterGoBack);
  const isBusy = login.isLoading || register.isLoading || update.isLoading;
  useLoadingWhile(isBusy);

  // An empty field gets no warning, so the button checks for it separately. With 'a@b' the last
  // dot is at -1, before the '@' at 1, so the warning shows.
  const isWrong = email !== '' && !isValidEmail(email);
  // login.error outlives the attempt and stays set while the register request runs. That is why
  // the dialogs also ask for !isBusy: otherwise this one would stand over the loading state.
  const isNotRegistered = refusalCode(login.error) === AppConstants.ACCOUNT_NOT_FOUND;
  const isTaken = refusalCode(update.error) === EMAIL_EXISTS;

  // The comma in <Reply,> keeps the parser from reading it as a JSX tag. The handle is a parameter
  // so that login, register and update share the same callbacks.
  const request = <Reply,>({ mutate }: MutationHandle<Reply, { email: string }>, isRegister: boolean) =>
    mutate(
      { email },
      {
        // The reply may be null, hence the optional chaining after the cast. With isChanged there
        // is no mail left to confirm, so the confirm page is skipped.
        onSuccess: (reply) => {
          if ((reply as { isChanged?: boolean } | null)?.isChanged) {
            navigate(ScreenNames.MEMBER_SETTING_SCREEN);
            return;
          }
          navigate(ScreenNames.EMAIL_VERIFY_CONFIRM_SCREEN, { email, isRegister, isUpdate });
        },
        // Leaves out the one code that the current mode shows as a dialog; without this check the
        // rider would be told twice.
        onError: (error) => {
          const codeWithDialog = isUpdate ? EMAIL_EXISTS : AppConstants.ACCOUNT_NOT_FOUND;
          if (refusalCode(error) !== codeWithDialog) tellRider(error);
        },
      },
    );

  return (
    <StepPage title="輸入 Email 地址" intro="讓我們可以跟您保持聯絡">
      <View style={styles.form}>
        <FormField
          label="Email"
          warning={isWrong ? 'Email 格式不正確！' : ''}
          takesFocus
          value={email}
          onChangeText={setEmail}
          keyboardType="email-address"
          autoCapitalize="none"
          autoComplete="email"
          autoCorrect={false}
          style={styles.field}
        />
      </View>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.CONFIRM}
        title="下一步"
        width="100%"
        disabled={email === '' || isWrong}
        onPress={() => (isUpdate ? request(update, true) : request(login, false))}
      />
      <TwoOptionsModal
        type="emailUnregister"
        visible={!isBusy && isNotRegistered}
        customModalHeight={270}
        contentAlign="center"
        noticeContent={`${email} 尚未註冊，是否要進行註冊？`}
        primaryButtonContent="註冊"
        onPrimaryButtonPress={() => request(register, true)}
        secondButtonContent="換一個註冊方式"
        onSecondButtonPress={() => navigate(ScreenNames.REGISTER_SCREEN)}
      />
      <TwoOptionsModal
        type="emailExist"
        visible={!isBusy && isTaken}
        customModalHeight={220}
        contentAlign="center"
        noticeContent={'此 Email 已被註冊了\n請嘗試新 Email'}
        primaryButtonContent="我知道了"
        onPrimaryButtonPress={update.reset}
        onSecondButtonPress={() => {}}
      />
    </StepPage>
  );
}

const styles = StyleSheet.create({
  form: { marginTop: 32, marginBottom: 20 },
  field: { borderWidth: 0, backgroundColor: Colors.LIGHT_GREEN },
});
