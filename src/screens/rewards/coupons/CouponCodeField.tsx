/*
 * Sends the typed code when the keyboard's send key is pressed. Success empties the field; a
 * failure keeps the code, so that it can be corrected. A refusal with a message of its own is
 * explained below the field, and other errors go to `tellRider`. Both places ask `messageOf`, so
 * that an error is told in one of them and not in both.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { refusalCode } from '@/api/errorRecord';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { Text } from '@/components/Text';
import { TextInput } from '@/components/TextInput';
import { tellRider } from '@/components/tellRider';
import { ACQUIRE_COUPON_ERROR_MESSAGES } from '@/constants/warnings';
import { useAcquireCouponByCode } from '@/hooks/mutations/mutationHooks';
import { Colors } from '@/styles/colors';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

/**
 * An empty result means that the field has no words for this error. The text below is then left
 * out and `tellRider` speaks instead.
 */
const messageOf = (error: unknown) => ACQUIRE_COUPON_ERROR_MESSAGES[refusalCode(error) ?? ''] ?? '';

/** Takes a coupon by its code, with the keyboard's own key. */
export function CouponCodeField() {
  const [code, setCode] = useState('');
  // `error` is that of the last try. Typing doesn't reset it here, so the red field and its
  // message stay while the rider corrects the code.
  const { mutate, isLoading, isError, error } = useAcquireCouponByCode();
  useLoadingWhile(isLoading);
  const message = messageOf(error);

  const acquire = () => {
    // A second try would only find that the rider has the coupon already.
    if (code === '' || isLoading) return;
    // Sends the code as it stands at the press. The loading state is shown by `useLoadingWhile`
    // above, and `isLoading` also keeps a second press from sending.
    mutate(code, {
      onSuccess: () => setCode(''),
      onError: (failure) => {
        if (!messageOf(failure)) tellRider(failure);
      },
    });
  };

  // Each error turns the field red, but the line of text appears only for those with a message.
  // Capitals and corrections are switched off because the keyboard would otherwise change the
  // code.
  return (
    <View style={styles.band}>
      <TextInput
        accessibilityLabel="優惠碼"
        placeholder="輸入優惠碼"
        placeholderTextColor={Colors.TEXT_GRAY_1}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="send"
        value={code}
        onChangeText={setCode}
        onSubmitEditing={acquire}
        style={[styles.field, isError && styles.refused]}
      />
      {isError && message !== '' && (
        <Text role="alert" style={styles.message}>
          {message}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  band: { gap: 6, paddingHorizontal: SIDE_MARGIN, paddingVertical: 12, backgroundColor: Colors.WHITE },
  field: {
    ...Typography.text,
    height: 48,
    paddingHorizontal: 14,
    borderRadius: 10,
    color: Colors.TEXT_BLACK,
    backgroundColor: Colors.LIGHT_GREEN,
  },
  refused: { backgroundColor: Colors.LIGHT_RED },
  message: { ...Typography.caption1, color: Colors.DARK_ORANGE },
});
