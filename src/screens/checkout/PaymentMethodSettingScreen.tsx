/*
 * Asks during the registration how the rider wants to pay, and leads on to the device whether he
 * answers or not. As it opens, it either sends a rider with a bound device back to the register
 * screen or notes that the registration has begun. Skipping and LINE Pay both end in `goOn`; the
 * card row is given the binding screen as its target, which leads to the device itself once a card
 * is bound. The way on waits for none of this screen's saves.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { PAYMENT_METHODS } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { useFinishedRegisterProcess } from '@/hooks/coreInfo/coreInfoHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { beginRegistration } from '@/screens/onboarding/beginRegistration';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { CreditCardPaymentMethod, LinePayPaymentMethod } from './payment/paymentMethodRows';
import { useUpdatePaymentMethod } from './payment/useUpdatePaymentMethod';

/** The registration's question of how to pay. It can be left for later. */
export function PaymentMethodSettingScreen() {
  const { navigate, replace } = useAppNavigation();
  const { finishedRegisterProcess } = useFinishedRegisterProcess();
  const { updatePaymentMethod, isLoading } = useUpdatePaymentMethod();
  useLoadingWhile(isLoading);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, for the rider who opened the screen
  useEffect(() => {
    // Read once instead of subscribed to: this screen can stay mounted under the next one, and a
    // device bound there must not send the rider back to the start. The return keeps a
    // registration from being noted for someone who has a device already.
    if (useUserStore.getState().user.boundDeviceName) {
      replace(ScreenNames.REGISTER_SCREEN);
      return;
    }
    // Not awaited, so the buttons work while it runs. As a failure is swallowed, nothing on this
    // screen may rely on the record having been written.
    beginRegistration(finishedRegisterProcess).catch(() => {
      // The check of the device, which comes next, sees to it.
    });
  }, []);

  // Unlike the replace above, this keeps the screen in the stack, so the rider can come back to
  // the choice.
  const goOn = () => navigate(ScreenNames.DETECT_DEVICE_BIND_SCREEN);
  const payByLinePay = () => {
    // Sent off without waiting: the rider moves on before the service has answered, and a failed
    // save doesn't hold him here.
    void updatePaymentMethod(PAYMENT_METHODS.LINE_PAY);
    goOn();
  };

  return (
    <ScrollView style={styles.screen} contentContainerStyle={styles.content}>
      <TrackedButton id={BUTTON_ID.MAIN.IGNORE} style={styles.skip} onPress={goOn}>
        <Text style={styles.skipText}>略過</Text>
      </TrackedButton>
      <Text role="heading" style={styles.title}>
        設定支付方式
      </Text>
      <Text style={styles.text}>ravo 提供兩種支付方式</Text>
      <Text style={styles.text}>讓您自在騎乘～</Text>
      <View style={styles.methods}>
        <LinePayPaymentMethod onPress={payByLinePay} />
        <View style={styles.divider} />
        <CreditCardPaymentMethod redirectionScreen={ScreenNames.RAVO_CARD_BINDING_SCREEN} />
      </View>
    </ScrollView>
  );
}

/**
 * flexGrow lets short content fill a tall screen and long content still scroll. The hidden
 * overflow clips the rows to the rounded corners of their box.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.WHITE },
  content: { flexGrow: 1, paddingTop: HEADER_MARGIN_TOP, paddingBottom: 24 },
  skip: { alignSelf: 'flex-end', paddingVertical: 12, paddingHorizontal: SIDE_MARGIN },
  skipText: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  title: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center', marginTop: 40 },
  text: { ...Typography.text, color: Colors.TEXT_GRAY_1, textAlign: 'center', marginTop: 8 },
  methods: {
    margin: 20,
    marginTop: 40,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GRAY,
    overflow: 'hidden',
  },
  divider: { height: 1, backgroundColor: Colors.LIGHT_GRAY },
});
