/*
 * Offers the kinds of campus pass, a way to skip the application and a way to the terms. A chosen
 * kind is written into the shared form store, and then the form screen takes the place of this
 * one; the type travels through the store, not through the navigation call. Skipping is left to
 * the redirect handler. Apart from that, a small hook clears the mark of the first rental process
 * once missions are known.
 */
import { useEffect, useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { HEADER_MARGIN_TOP, HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames as S } from '@/constants/screenNames';
import { useUserMissionsMetaCreatedAt } from '@/hooks/queries/userQueryHooks';
import type { PassportType } from '@/models/applyPassportForm';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useApplyPassportFormStore } from '@/stores/useApplyPassportFormStore';
import { useFirstRentalProcessStore } from '@/stores/useFirstRentalProcessStore';
import { Colors } from '@/styles/colors';
import background from '@/styles/images/ApplyPassport/apply_passport_background.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { TermHint } from '../TermHint';
import { useApplyPassportRedirectHandler } from '../useApplyPassportRedirectHandler';
import { ApplyPassportCard } from './ApplyPassportCard';
import { applyPassportTypeCards } from './applyPassportTypeCards';

/** Whoever has missions already is not led to them again. Only what is loaded counts: nothing waits for it here. */
function useFirstRentalEnd() {
  const { data: missionsCreatedAt, isLoading } = useUserMissionsMetaCreatedAt();
  // Runs again when loading ends or the date changes. While loading, or without a date, the mark
  // stays as it is. `getState()` reaches the action without subscribing the screen to that store.
  useEffect(() => {
    if (!isLoading && missionsCreatedAt) useFirstRentalProcessStore.getState().clearEnterAfterFirstRentalProcess();
  }, [isLoading, missionsCreatedAt]);
}

/** The start of an application for a campus pass: which kind. */
export function ApplyPassportScreen() {
  const { replace } = useAppNavigation();
  // Called below through an arrow function, so the press event does not arrive as its argument.
  const { handleIgnore } = useApplyPassportRedirectHandler();
  // Set as soon as a finger goes down and not reset afterwards: the last card touched stays
  // coloured even if the finger slides off and no press follows. Until the first touch it is null
  // and no card is coloured.
  const [touchedType, setTouchedType] = useState<PassportType | null>(null);
  useFirstRentalEnd();

  const start = (passportType: PassportType) => {
    // Read at the moment of the press, as the screen shows nothing of the form and need not render
    // when it changes.
    const { resetApplyPassportForm, setApplyPassportForm } = useApplyPassportFormStore.getState();
    // Has to come before the type is set, or the reset would undo the choice. It also keeps
    // entries of an earlier application from mixing with the new one.
    resetApplyPassportForm();
    setApplyPassportForm({ passportType });
    // `replace` takes this screen off the stack, so going back from the form does not lead here
    // again.
    replace(S.APPLY_PASSPORT_FORM_SCREEN);
  };

  // The background comes first and outside the scroll view, so it lies behind the content and
  // stays still while that scrolls.
  return (
    <View style={styles.screen}>
      <Image source={background} style={styles.background} />
      <ScrollView contentContainerStyle={styles.content}>
        <TrackedButton id={BUTTON_ID.MAIN.IGNORE} style={styles.skip} hitSlop={12} onPress={() => handleIgnore()}>
          <Text style={styles.skipText}>略過</Text>
        </TrackedButton>
        <Text role="heading" style={styles.title}>
          {'校園身份認證\n享騎乘優惠費率'}
        </Text>
        <EvenText style={styles.subTitle}>
          不論你是學生、教職員或者校內公務人員，皆可申請校園身份認證，校園優惠費率絕不能錯過！
        </EvenText>
        {applyPassportTypeCards.map((card) => (
          <TrackedButton
            key={card.type}
            render={Pressable}
            id={BUTTON_ID.MAIN.SELECT(card.type)}
            accessibilityLabel={card.name}
            onPressIn={() => setTouchedType(card.type)}
            onPress={() => start(card.type)}
          >
            <ApplyPassportCard card={card} isTouched={touchedType === card.type} />
          </TrackedButton>
        ))}
        <TermHint
          text="ravo 服務均已替使用者投保第三人責任險及產品責任險 詳細條文請點擊閱讀"
          buttonId={BUTTON_ID.MAIN.TERMS}
          onPress={() => replace(S.TERMS_SCREEN)}
        />
      </ScrollView>
    </View>
  );
}

/**
 * There is no header here to keep the content clear of the screen's edges, so the padding does it:
 * with a `HEADER_MARGIN_TOP` of 44 it begins at 60, and a home bar of 34 leaves 58 at the end.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  background: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' },
  content: { paddingHorizontal: SIDE_MARGIN, paddingTop: HEADER_MARGIN_TOP + 16, paddingBottom: 24 + HOME_BAR_HEIGHT },
  skip: { alignSelf: 'flex-end' },
  skipText: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  title: { ...Typography.title1, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center', marginTop: 8 },
  subTitle: { ...Typography.caption1, color: Colors.TEXT_BLACK, textAlign: 'center', marginVertical: 8 },
});
