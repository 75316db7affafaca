/*
 * Turns a failed payment's error code into a result page with a reason, a sentence about getting
 * help and one or two buttons. The code is used twice: `failureTextOf` finds the reason, and
 * `ROWS` names the buttons and the start of the help sentence. `BUTTONS` then builds the named
 * buttons from the handlers that the caller gave. A missing or unlisted code still gives a
 * complete page through the default row, and a missing text through the usual reasons.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { apiErrorMessages } from '@/api/apiErrorMessages';
import { BUTTON_ID } from '@/components/buttonId';
import { type ResultButton, ResultPage } from '@/components/ResultPage';
import { Text } from '@/components/Text';
import { ScreenNames } from '@/constants/screenNames';
import { type QuestionParams, ZENDESK_CONFIG } from '@/constants/zendesk';
import type { PlainScreenName } from '@/navigation/screenParams';
import { openCSPhone } from '@/services/openCSPhone';
import { Colors } from '@/styles/colors';
import failBanner from '@/styles/images/CheckOut/fail_checkout_banner.png';
import { sentenceLink } from '@/styles/sentenceLink';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';

/** What the service has said. */
export type FailedReason = { error?: string; paymentStatus?: { bank_result_msg?: string } | null } | null | undefined;

type Actions = {
  onNavigate?: (screen: PlainScreenName) => void;
  /** Before the buttons that leave the checkout. */
  onBeforeLeaveCheckout?: () => void;
  /**
   * Just passed on to the button that pays again, without the call for leaving, since the rider
   * stays with this checkout.
   */
  onReCheckout?: () => void;
  onReportQuestion?: (questionParams?: QuestionParams) => void;
  onGoToHelpCenter?: () => void;
};

/**
 * Each entry builds its button from the handlers at render time. `satisfies` checks the entries
 * but keeps their exact names, so a misspelt name in `ROWS` fails to compile. `Required` means
 * that the handlers must be filled in beforehand.
 */
const BUTTONS = {
  report: ({ onBeforeLeaveCheckout, onReportQuestion }) => ({
    id: BUTTON_ID.MAIN.GO_TO(ScreenNames.QUESTION_REPORT_SCREEN),
    title: '問題回報',
    onPress: () => {
      // Comes first, so the caller's synchronous work on the checkout is done before anything else
      // opens. The other leaving buttons keep the same order.
      onBeforeLeaveCheckout();
      onReportQuestion();
    },
  }),
  call: ({ onBeforeLeaveCheckout }) => ({
    id: BUTTON_ID.MAIN.CS_PHONE,
    title: '撥打客服',
    isSecond: true,
    onPress: () => {
      onBeforeLeaveCheckout();
      openCSPhone();
    },
  }),
  home: ({ onBeforeLeaveCheckout, onNavigate }) => ({
    id: BUTTON_ID.MAIN.GO_TO(ScreenNames.DASHBOARD_SCREEN),
    title: '返回主頁',
    onPress: () => {
      onBeforeLeaveCheckout();
      onNavigate(ScreenNames.DASHBOARD_SCREEN);
    },
  }),
  /** The checkout stays noted: the setting leads back to it. */
  paySetting: ({ onNavigate }) => ({
    id: BUTTON_ID.MAIN.GO_TO(ScreenNames.PAY_SETTING_SCREEN),
    title: '編輯付款方式',
    isSecond: true,
    onPress: () => onNavigate(ScreenNames.PAY_SETTING_SCREEN),
  }),
  payAgain: ({ onReCheckout }) => ({
    id: BUTTON_ID.MAIN.RE_CHECKOUT,
    title: '重新付款',
    isSecond: true,
    onPress: onReCheckout,
  }),
} satisfies Record<string, (actions: Required<Actions>) => ResultButton>;

/**
 * The buttons appear in the order of this list. The text is only the start of a sentence that the
 * help paragraph finishes.
 */
type Row = { situationDescText?: string; buttons: (keyof typeof BUTTONS)[] };

/**
 * For failures without a code and for codes that have no row.
 */
const DEFAULT_ROW: Row = { buttons: ['home', 'paySetting'] };
/**
 * `undefined` in the type makes the compiler insist on a fallback for codes that aren't listed.
 */
const ROWS: Record<string, Row | undefined> = {
  NO_RENTAL_LOG: { buttons: ['report', 'call'] },
  ALREADY_PAID: { buttons: ['home'] },
  CARD_NOT_FOUND: { situationDescText: '如持續無法結帳', buttons: ['home', 'paySetting'] },
  REMAINING_MINUTES_ALREADY_UPDATED: {
    situationDescText: '如持續因為此帳單無法進行租借',
    buttons: ['home', 'payAgain'],
  },
  PAYMENT_FAILED: {
    situationDescText: '請聯繫發卡行進行確認，或嘗試換一張信用卡進行結帳，如有其他疑問',
    buttons: ['home', 'paySetting'],
  },
};

const USUAL_REASONS = [
  '網路異常，請檢查網路狀態後再試一次',
  '銀行系統維護，導致交易失敗',
  '信用卡額度或所持有金額不足',
];

/** The card issuer's own words follow the text, which ends in an empty line for them. Without them it says nothing. */
function failureTextOf(reason: FailedReason) {
  const text = apiErrorMessages[reason?.error ?? ''];
  // The other codes need nothing from the issuer. If such a code has no message, the result is
  // undefined and the usual reasons appear.
  if (reason?.error !== 'PAYMENT_FAILED') return text;
  const ofIssuer = reason.paymentStatus?.bank_result_msg;
  // An absent or empty message comes back as it is, not joined to the text; being falsy, it makes
  // `CheckoutFailedReason` list the usual reasons. With "餘額不足" from the issuer, those words are
  // put right after the text.
  return ofIssuer && `${text}${ofIssuer}`;
}

/** One paragraph; without a reason the three usual ones. */
const CheckoutFailedReason = ({ reason }: { reason?: ReactNode }) =>
  reason ? (
    <Text style={styles.reason}>{reason}</Text>
  ) : (
    <View style={styles.reasons}>
      {USUAL_REASONS.map((text, index) => (
        <Text key={text} style={styles.reason}>{`${index + 1}. ${text}`}</Text>
      ))}
    </View>
  );

type HelpProps = { situationDescText?: string; onReportQuestion: () => void; onGoToHelpCenter: () => void };

/**
 * A row without its own opening gets a general one, so the sentence is complete either way. The
 * links are nested texts, which lets them wrap with the sentence.
 */
const GoToHelpCenterAndQuestionReport = ({ situationDescText, onReportQuestion, onGoToHelpCenter }: HelpProps) => (
  <Text style={[styles.reason, sentenceLink.sentence]}>
    {situationDescText || '如果持續沒有改善'}，可以透過{' '}
    <Text role="link" style={sentenceLink.link} onPress={onReportQuestion}>
      問題回報
    </Text>
    {' 聯絡我們或參考 '}
    <Text role="link" style={sentenceLink.link} onPress={onGoToHelpCenter}>
      ravo 幫助中心
    </Text>
    {' 。'}
  </Text>
);

const nothing = () => {};

/** A payment that was refused or has got no answer: why, and the ways on. */
export function FailedCheckoutRideScreenWrapper({ reason, ...given }: Actions & { reason?: FailedReason }) {
  // The given handlers are spread last and win; one left out stays an empty function, so its
  // button can be pressed without effect.
  const actions: Required<Actions> = {
    onNavigate: nothing,
    onBeforeLeaveCheckout: nothing,
    onReCheckout: nothing,
    onReportQuestion: nothing,
    onGoToHelpCenter: nothing,
    ...given,
  };
  const code = reason?.error;
  // The own-property check keeps a code such as "toString" from finding an inherited function,
  // which has no `buttons` to map over. "ALREADY_PAID", for example, yields the home button alone
  // and no opening text, while an unlisted code falls through to the default row.
  const { situationDescText, buttons } = (code !== undefined && Object.hasOwn(ROWS, code) && ROWS[code]) || DEFAULT_ROW;
  // Passes the code along to the report form's field; without one the field is left out rather
  // than sent as undefined.
  const reportCode = () =>
    actions.onReportQuestion(code === undefined ? {} : { [ZENDESK_CONFIG.FIELDS.ERROR_STATUS_CODE]: code });

  // `CheckoutFailedReason` serves twice: in the card it may fall back to the list, but below it
  // gets an element, which is truthy, and so only lends its text style.
  return (
    <ResultPage
      banner={failBanner}
      title="付款失敗"
      cardEnd={<CheckoutFailedReason reason={failureTextOf(reason)} />}
      buttons={buttons.map((button) => BUTTONS[button](actions))}
    >
      <View style={styles.help}>
        <CheckoutFailedReason
          reason={
            <GoToHelpCenterAndQuestionReport
              situationDescText={situationDescText}
              onReportQuestion={reportCode}
              onGoToHelpCenter={actions.onGoToHelpCenter}
            />
          }
        />
      </View>
    </ResultPage>
  );
}

const styles = StyleSheet.create({
  reasons: { gap: 4, alignSelf: 'stretch' },
  reason: { ...Typography.text, color: Colors.TEXT_BLACK },
  help: { paddingHorizontal: SIDE_MARGIN },
});
