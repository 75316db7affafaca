import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { PAYMENT_METHODS } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { useFinishedRegisterProcess } from '@/hooks/coreInfo/coreInfoHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { beginRegistration } from '@/screens/onboarding/beginRegistration';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { wait } from '@/utils/wait';
import { CreditCardPaymentMethod, LinePayPaymentMethod } from './payment/paymentMethodRows';
import { useUpdatePaymentMethod } from './payment/useUpdatePaymentMethod';

const RECORD_WAITED_FOR_MS = 5000;

/** The registration's question of how to pay. It can be left for later. */
export function PaymentMethodSettingScreen() {
  const { navigate, replace } = useAppNavigation();
  const { finishedRegisterProcess } = useFinishedRegisterProcess();
  const { updatePaymentMethod, isLoading } = useUpdatePaymentMethod();
  const recordBegun = useRef<Promise<void>>(null);
  const isShown = useIsShown();
  const [isLeaving, setIsLeaving] = useState(false);
  useLoadingWhile(isLoading || isLeaving);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, for the rider who opened the screen
  useEffect(() => {
    if (useUserStore.getState().user.boundDeviceName) {
      replace(ScreenNames.REGISTER_SCREEN);
      return;
    }
    recordBegun.current = beginRegistration(finishedRegisterProcess);
  }, []);

  const goOn = async () => {
    setIsLeaving(true);
    // The next page asks for the record. On a bad line it is written later, and asked for at the next start.
    await Promise.race([recordBegun.current, wait(RECORD_WAITED_FOR_MS)]);
    if (isShown.current) navigate(ScreenNames.DETECT_DEVICE_BIND_SCREEN);
  };
  const payByLinePay = () => {
    void updatePaymentMethod(PAYMENT_METHODS.LINE_PAY);
    void goOn();
  };

  return (
    <ScrollView style={styles.screen} contentContainerStyle={styles.content}>
      <TrackedButton id={BUTTON_ID.MAIN.IGNORE} style={styles.skip} onPress={() => void goOn()}>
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
