/*
 * Lists the numbered terms of changing plans and opens the way to the checkout only after the
 * rider has ticked that they are understood. The conversion supplies the old contract and plan and
 * the new ones, ConvertRidePlanNotices words the terms from them, and NoticeText draws each term,
 * which may mix plain text, emphasised text and a link. The tick lives in the page alone and isn't
 * passed on to the checkout.
 */
import { Fragment, isValidElement, type ReactElement, useState } from 'react';
import { ScrollView, StyleSheet, type TextStyle, View } from 'react-native';
import { BackArrow } from '@/components/BackArrow';
import { BUTTON_ID } from '@/components/buttonId';
import { ColoredCheckbox } from '@/components/ColoredCheckbox';
import { PageFooter } from '@/components/PageFooter';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { FAQ_LINK } from '@/constants/app';
import { ScreenNames as S } from '@/constants/screenNames';
import { ConvertRidePlanNotices, type Notice } from '@/models/plan/convertNotices';
import type { NoParams } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { openAddress } from '@/platform/links';
import { Colors } from '@/styles/colors';
import { sentenceLink } from '@/styles/sentenceLink';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { type Conversion, useConversion } from './useConversion';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SWITCH_PLAN_NOTICE_SCREEN: NoParams;
  }
}

const LINK_TEXT = '參考此連結';

/**
 * Rendered as a Text, so that it flows within the sentence of the notice around it. Nobody waits
 * for the address to open, so the catch is what tells the rider when it fails.
 */
const ReferenceLink = () => (
  <TrackedButton
    render={Text}
    accessibilityRole="link"
    id={BUTTON_ID.MAIN.OPEN(FAQ_LINK.CONTRACT)}
    style={sentenceLink.link}
    onPress={() => void openAddress(FAQ_LINK.CONTRACT).catch(tellRider)}
  >
    {LINK_TEXT}
  </TrackedButton>
);

type NoticeProps = { notice: Notice<ReactElement | null, TextStyle> };

/**
 * A notice may be one piece or a list of pieces; wrapping and flattening makes a list of both.
 */
const NoticeText = ({ notice }: NoticeProps) => (
  <Text style={[styles.text, styles.notice]}>
    {[notice].flat().map((piece, index) => {
      // Three kinds of piece arrive here: a string, an element such as the link, and a pair of
      // text and style. Elements are objects too, so isValidElement has to rule them out, or the
      // link would be read as a pair and its missing text drawn instead. The test for null is
      // needed because its typeof is 'object' as well.
      const isEmphasised = typeof piece === 'object' && piece !== null && !isValidElement(piece);
      const emphasised = isEmphasised ? (piece as { text: string; style: TextStyle }) : null;
      return (
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a notice keep their places
        <Fragment key={index}>
          {emphasised ? <Text style={emphasised.style}>{emphasised.text}</Text> : (piece as string | ReactElement)}
        </Fragment>
      );
    })}
  </Text>
);

function SwitchPlanNotice({ running, activated, contract, ridePlan }: Extract<Conversion, { kind: 'CONVERT' }>) {
  // The way on uses replace, so this page leaves the history and going back from the checkout
  // doesn't return to the terms.
  const { replace, goBack } = useAppNavigation();
  // Local to the page, so the box is empty again each time the page is opened anew.
  const [isUnderstood, setIsUnderstood] = useState(false);
  // The link and the style for important words are handed in ready made; the notices only decide
  // where they go in a sentence.
  const notices = new ConvertRidePlanNotices<ReactElement, TextStyle>({
    currentUserContract: running,
    currentUserRidePlan: activated,
    convertContract: contract,
    convertRidePlan: ridePlan,
    referenceLink: <ReferenceLink />,
    importantStyles: styles.important,
  });
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.list}>
        <View style={styles.back}>
          <BackArrow onPress={goBack} />
        </View>
        <Text role="heading" style={styles.title}>
          轉換須知
        </Text>
        {notices.value.map((notice, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they are numbered
          <View key={index} style={styles.row}>
            <Text style={[styles.text, styles.number]}>{`${index + 1}.`}</Text>
            <NoticeText notice={notice} />
          </View>
        ))}
      </ScrollView>
      <PageFooter>
        <ColoredCheckbox
          size={30}
          checked={isUnderstood}
          question="我已理解月用量與月租方案的不同"
          onPress={setIsUnderstood}
        />
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.GO_TO(S.CONVERT_CONTRACT_CHECKOUT_SCREEN)}
          title="下一步"
          width="100%"
          disabled={!isUnderstood}
          onPress={() => replace(S.CONVERT_CONTRACT_CHECKOUT_SCREEN)}
        />
      </PageFooter>
    </View>
  );
}

/** What a rider must know, and agree to, before an old monthly rent becomes one of today's plans. */
export function SwitchPlanNoticeScreen() {
  const { conversion, onRetry } = useConversion();
  // A BUY means that the old plan has already ended, so there is nothing left to convert and no
  // terms to agree to. The gate then gets null, while a conversion that isn't known yet stays
  // undefined. This also narrows the type: SwitchPlanNotice takes the CONVERT form only.
  return (
    <SubjectGate subject={conversion?.kind === 'BUY' ? null : conversion} onRetry={onRetry}>
      {(known) => <SwitchPlanNotice {...known} />}
    </SubjectGate>
  );
}

/**
 * The fixed width of number lets the texts of all notices begin at the same edge, be it '1.' or
 * '10.', and flex in notice makes each text wrap within the rest of its row.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  list: { gap: 16, paddingHorizontal: SIDE_MARGIN, paddingTop: HEADER_MARGIN_TOP + 16, paddingBottom: 24 },
  back: { alignItems: 'flex-start', marginLeft: -7, marginBottom: -8 },
  title: { ...Typography.title2, marginBottom: 8, color: Colors.PRIMARY_2, fontWeight: '700' },
  row: { flexDirection: 'row' },
  number: { width: 24 },
  notice: { flex: 1 },
  text: { ...Typography.text, color: Colors.TEXT_BLACK },
  important: { fontWeight: '700' },
});
