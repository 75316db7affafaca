/*
 * Asks for a mobile number, has a code sent to it and passes the number on to the page that takes
 * the code. One component serves two routes, and createMobileVerifyType supplies what differs:
 * texts, the way back, the analytics payload and the next screen. What is typed is the only state
 * of the field; readPhoneNumber works out from it at each render whether the number is complete,
 * wrong or ready to send.
 */
import { useEffect, useState } from 'react';
import { Image, Keyboard, StyleSheet, View } from 'react-native';
import { AutoFocusTextInput } from '@/components/AutoFocusTextInput';
import { BUTTON_ID } from '@/components/buttonId';
import { PrimaryButton } from '@/components/PrimaryButton';
import { StepPage, useStepHeader } from '@/components/StepPage';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useMobileUpdate } from '@/hooks/mutations/mutationHooks';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import clear from '@/styles/images/icon_30px_input-clear_3x.png';
import { Typography } from '@/styles/typography';
import { useRegisterGoBack } from '../signIn/useRegisterGoBack';
import { createMobileVerifyType } from './mobileVerifyType';
import { readPhoneNumber } from './phoneNumber';

/**
 * Neither route takes params, so what the page knows of the present number comes from the user
 * store.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    PHONE_NUMBER_VERIFY_SCREEN: NoParams;
    PHONE_NUMBER_UPDATE_SCREEN: NoParams;
  }
}

type Props = ScreenProps<'PHONE_NUMBER_VERIFY_SCREEN' | 'PHONE_NUMBER_UPDATE_SCREEN'>;

/** Takes the mobile number to which the service sends a code. */
export function PhoneNumberSendVerifiedCodeScreen({ route }: Props) {
  const { navigate, goBack } = useAppNavigation();
  const { handleRegisterGoBack } = useRegisterGoBack();
  const currentNumber = useUserStore(({ user }) => user.mobileNumber);
  // The field starts empty even if the rider has a number already; that one is only handed to
  // createMobileVerifyType.
  const [text, setText] = useState('');
  const { mutate, isLoading } = useMobileUpdate();

  const types = createMobileVerifyType({ mobileNumber: currentNumber, handleRegisterGoBack, goBack });
  // A route name without an entry of its own is treated as the verify screen.
  const type = types[route.name] ?? types[ScreenNames.PHONE_NUMBER_VERIFY_SCREEN];
  useStepHeader(type.handleGoBack);

  // The request and the next page get this mobileNumber and not the raw text, so both work with
  // the same reading of what was typed.
  const { mobileNumber, isLengthValid, isFormatWrong, canSend } = readPhoneNumber(text);
  // The effect depends on the flag and not on the text, so the keyboard closes when the length
  // becomes valid and not again at each further key. Deleting a digit and typing it anew closes it
  // once more.
  useEffect(() => {
    if (isLengthValid) Keyboard.dismiss();
  }, [isLengthValid]);

  // The button is disabled only for a number that can not be sent, so the guard against a second
  // press during a request has to be here.
  const send = () => {
    // Each request is a message to the rider's phone.
    if (isLoading) return;
    // This handler keeps the number of the press it belongs to. If the rider edits the field
    // before the answer comes, the next page still gets the number to which the code was sent.
    const onSuccess = () => {
      navigate(type.primaryButtonTarget, { phoneNumber: mobileNumber });
      // Clearing on success alone keeps the number in the field after a failure, so the rider can
      // send it again without typing.
      setText('');
    };
    mutate({ mobileNumber }, { onSuccess, onError: tellRider });
  };

  // The warning's text element is there even when it is empty, so that a screen reader hears its
  // content change and not a new element appear.
  return (
    <StepPage title={type.title} intro={type.intro}>
      <View style={styles.row}>
        <Text style={styles.country}>+886</Text>
        <View style={styles.field}>
          <AutoFocusTextInput
            accessibilityLabel="手機號碼"
            value={text}
            onChangeText={setText}
            keyboardType="numeric"
            autoComplete="tel-national"
            style={[styles.input, isFormatWrong && styles.wrong]}
          />
          {text !== '' && (
            <TrackedButton
              id={BUTTON_ID.MAIN.CLEAR('mobileInput')}
              accessibilityLabel="清除"
              style={styles.clear}
              onPress={() => setText('')}
            >
              <Image source={clear} style={styles.clearIcon} />
            </TrackedButton>
          )}
        </View>
      </View>
      <Text accessibilityLiveRegion="polite" style={styles.warning}>
        {isFormatWrong ? '手機號碼格式不正確！' : ''}
      </Text>
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.CONFIRM}
        payload={type.payload}
        title={type.primaryButtonContent}
        width="100%"
        disabled={!canSend}
        isPlayLoadingAnimation={isLoading}
        onPress={send}
      />
    </StepPage>
  );
}

/**
 * The clear button lies over the field, 48 wide and 2 from the edge, so it covers 50; the right
 * padding of 52 keeps the digits from running under it.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 32 },
  country: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '500' },
  field: { flex: 1, justifyContent: 'center' },
  input: {
    ...Typography.body,
    height: 56,
    borderRadius: 10,
    paddingLeft: 16,
    paddingRight: 52,
    color: Colors.TEXT_BLACK,
    backgroundColor: Colors.LIGHT_GRAY,
  },
  wrong: { backgroundColor: Colors.TEXT_INPUT_WRONG_BG },
  clear: { position: 'absolute', right: 2, width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  clearIcon: { width: 30, height: 30 },
  warning: { ...Typography.caption1, color: Colors.ALERT, marginTop: 4, marginBottom: 20 },
});
