/*
 * Lays out a paying screen: a scrolling column of callout, notice, photo card, fields and payment
 * method, above a fixed footer with one button. It decides nothing about the payment; texts, rows
 * and the press handler come in as props. Its own state is the cool-down, which a press starts and
 * which disables the button for a second, on top of whatever the caller disables it for.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { CheckoutDetailField } from '@/components/checkout/CheckoutDetailField';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { CheckoutFieldGroup } from '@/models/checkout/fieldGroup';
import { Colors } from '@/styles/colors';
import announce from '@/styles/images/Announcement/announce.png';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

/**
 * Used twice, and both must stay equal: the footer is positioned absolutely over the page, and the
 * scroll view keeps this much margin at the bottom so that its last rows don't end up behind it.
 */
const FOOTER_BUTTON_HEIGHT = 120;
const COOL_DOWN_MS = 1000;

/** In place of the button's own text and of the callout while a payment may have been made. */
export const LOOK_AGAIN = { text: '重新查詢付款結果', callout: '尚未確認付款結果，請先重新查詢，請勿重複付款。' };

/** A moment without presses after each. */
function useCoolingDown(lengthMs = COOL_DOWN_MS) {
  const [isCoolingDown, setIsCoolingDown] = useState(false);
  // A press at 0 ms sets the flag, the effect starts the timer, and at 1000 ms the button is free
  // again. The cleanup stops the timer when the page goes away earlier, as it does when a payment
  // leads on.
  useEffect(() => {
    if (!isCoolingDown) return;
    const timer = setTimeout(() => setIsCoolingDown(false), lengthMs);
    return () => clearTimeout(timer);
  }, [isCoolingDown, lengthMs]);
  return { isCoolingDown, handleTriggerCoolingDown: () => setIsCoolingDown(true) };
}

const Callout = ({ text }: { text: string }) => (
  <View style={styles.callout}>
    <Image source={announce} style={styles.announce} />
    <Text style={styles.calloutText}>{text}</Text>
  </View>
);

/** A heading without anything under it says nothing: some rides take no coupons. */
const hasContent = ({ info, children }: CheckoutFieldGroup) =>
  info != null || children.some((row) => row.title || row.info);

type Props = {
  callout?: string;
  notice?: ReactNode;
  photoCard?: ReactNode;
  fields: CheckoutFieldGroup[];
  /** How the rider is about to pay. */
  method?: ReactNode;
  /** Without one that works nobody gets on: it stands where it is seen on every phone. */
  isMethodMissing?: boolean;
  button: { id: string; text: string; payload?: object; isDisabled: boolean; onPress: () => void };
};

/** What every paying screen looks like. */
export function CheckoutPage({ callout, notice, photoCard, fields, method, isMethodMissing = false, button }: Props) {
  const { isCoolingDown, handleTriggerCoolingDown } = useCoolingDown();
  // Either reason is enough, so a button that the caller disables stays disabled after the
  // cool-down has run out.
  const isDisabled = button.isDisabled || isCoolingDown;
  // Callers may pass false for no method. Then there is no wrapper either, which would otherwise
  // count as a child and add a gap of 10 between the parts.
  const methodRow = method && <View style={styles.method}>{method}</View>;
  // The cool-down doesn't wait for the payment: it bridges the moment until the caller's own state
  // can disable the button. It is started first, so it holds even if `onPress` throws.
  const press = () => {
    handleTriggerCoolingDown();
    button.onPress();
  };
  // The method row is placed once, in one of two spots: above the fields while no working method
  // exists, below them otherwise. Fields are filtered before they are mapped, so the index that
  // stands in as key for an untitled group counts the visible groups only.
  return (
    <View style={styles.page}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        {callout ? <Callout text={callout} /> : null}
        {notice}
        {photoCard}
        <View style={styles.parts}>
          {isMethodMissing && methodRow}
          {fields.filter(hasContent).map((field, index) => (
            <CheckoutDetailField key={field.title ?? index} field={field} />
          ))}
          {!isMethodMissing && methodRow}
        </View>
      </ScrollView>
      <View style={styles.footer}>
        <TrackedButton
          id={button.id}
          payload={button.payload}
          disabled={isDisabled}
          style={[styles.confirm, isDisabled && styles.disabled]}
          onPress={press}
        >
          <Text style={styles.confirmText}>{button.text || '確認'}</Text>
        </TrackedButton>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.LIGHT_GRAY_8 },
  scroll: { flex: 1, marginBottom: FOOTER_BUTTON_HEIGHT },
  content: { paddingBottom: 20 },
  parts: { gap: 10 },
  callout: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: SIDE_MARGIN,
    paddingVertical: 12,
    backgroundColor: Colors.WHITE,
  },
  announce: { width: 30, height: 30 },
  calloutText: { ...Typography.caption1, color: Colors.TEXT_BLACK, flex: 1 },
  method: { paddingHorizontal: SIDE_MARGIN },
  footer: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: FOOTER_BUTTON_HEIGHT,
    paddingBottom: HOME_BAR_HEIGHT / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
  confirm: {
    width: '90%',
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: Colors.PRIMARY_2,
  },
  disabled: { opacity: 0.4 },
  confirmText: { ...Typography.text, color: Colors.TEXT_WHITE, fontWeight: '500' },
});
