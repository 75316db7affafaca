/*
 * Shows the rider why a chosen plan isn't simply sold and what can be done about it. The kind of
 * hint picks a row of the table, and the row supplies the words, the least height, the picture and
 * the buttons, so the component holds no branch per kind. The text is made at render time from the
 * values the caller passes in. The main button names an action, which is looked up among the
 * caller's callbacks. Nothing is kept in state here, so closing is up to the caller: it must stop
 * rendering the dialog in `onClose`.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { DialogCard, DialogCloseIcon, useDialogTextWidth } from '@/components/DialogCard';
import { EvenText } from '@/components/EvenText';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import type { HintValues, PurchaseHintKind } from '@/models/plan/planChoice';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import downgradeBanner from '@/styles/images/PurchaseContract/downgrade_hint_option_banner.png';
import upgradeBanner from '@/styles/images/PurchaseContract/upgrade_hint_option_banner.png';
import { Typography } from '@/styles/typography';

/**
 * What the main button can lead to. The names are the keys of `actions` in the component, so a new
 * one needs a callback there too.
 */
type Action = 'upgrade' | 'terminate' | 'close';

/**
 * One kind of hint. `height` is a least height for the card, not a fixed one. A row without
 * `banner` gets no close icon either, and a row without `title` has its content shown in the
 * stronger `alone` style and read out as the dialog's label.
 */
type Row = {
  banner?: ImageSourcePropType;
  height: number;
  title?: string;
  content: (values: HintValues) => string;
  isCentred?: true;
  primary: { title: string; action: Action };
  second?: '返回';
};

/** Without both dates nothing is said of them: a wrong one would be a promise. */
const newPeriod = ({ nextPeriodStartDate: start, nextContractEndDate: end }: HintValues) =>
  `本次選購方案，將會在本期結束後自動啟用。${start && end && `新方案時長為：【${start}～${end}】`}`;

/**
 * `as const` keeps the action a literal; widened to `string` it would no longer fit `Action`.
 */
const CONFIRM = { title: '確認', action: 'upgrade' } as const;
/**
 * Has the same label as `CONFIRM`, but it only closes the hint: these rows leave the rider nothing
 * to go on to, so they have no second button.
 */
const UNDERSTOOD = { title: '確認', action: 'close' } as const;

/**
 * The record covers the whole union, so a new kind of hint doesn't compile until it has a row
 * here.
 */
const ROWS: Record<PurchaseHintKind, Row> = {
  UPGRADE_WITH_FINISH_CONTRACT: {
    banner: upgradeBanner,
    height: 500,
    title: '要變更方案嗎？',
    content: newPeriod,
    primary: CONFIRM,
    second: '返回',
  },
  UPGRADE_WITHOUT_FINISH_CONTRACT: {
    banner: upgradeBanner,
    height: 620,
    title: '要變更方案嗎？',
    // The line breaks at the start set the text apart from the title. Low windows can't spare that
    // room, so the component trims them there.
    content: (values) =>
      `\n${newPeriod(values)}\n\n請注意：套用方案後，將會覆蓋您原有的方案內容與優惠，包含贈送的兩週或兩個月使用權。`,
    primary: CONFIRM,
    second: '返回',
  },
  DOWNGRADE: {
    banner: downgradeBanner,
    height: 620,
    title: '無法購買所選方案',
    // The chosen plan is named twice: once as a poor fit, and once as what can be ordered after
    // the present contract is ended.
    content: ({ currentContractName: current, currentBuyContractName: chosen }) =>
      `\n您目前套用的方案為「${current}」。提醒您，「${chosen}」可能較不符您的使用需求。\n\n合約期間欲購買降級方案，則需請您先【提早解約】目前方案，以利訂購 「${chosen}」。\n      `,
    primary: { title: '解除合約', action: 'terminate' },
    second: '返回',
  },
  HAS_NEXT_CONTRACT: {
    banner: downgradeBanner,
    height: 420,
    title: '無法購買所選方案',
    // The break inside the sentence survives in low windows, as `trim` takes away space at the
    // ends only.
    content: () => '您目前已經有下期欲變更方案，\n無法再選購其他方案。',
    isCentred: true,
    primary: UNDERSTOOD,
  },
  EXIST_HOURLY_RIDE_PLAN: {
    height: 190,
    content: () => '需等到悠遊券使用完畢，\n才能購買其他方案',
    isCentred: true,
    primary: UNDERSTOOD,
  },
  EXIST_MONTHLY_RIDE_PLAN_AND_BUY_HOURLY: {
    height: 190,
    content: () => '您目前正在套用月租方案，\n無法購買悠遊券',
    isCentred: true,
    primary: UNDERSTOOD,
  },
};

type Props = {
  type: PurchaseHintKind;
  opt: HintValues;
  /**
   * The callbacks are optional, as not every kind uses each of them. One left out falls back to
   * `nothing`, and its button then does nothing when pressed.
   */
  navigateToUpgrade?: () => void;
  navigateToTermination?: () => void;
  onClose?: () => void;
};

/** In lower windows the picture gives way: nobody may miss what the button does. */
const LOW_WINDOW = 700;

const nothing = () => {};

/** The answer to a choice that isn't simply sold. It shows for as long as it is rendered. */
export function PurchaseHintTwoOptionModal({
  type,
  opt,
  navigateToUpgrade = nothing,
  navigateToTermination = nothing,
  onClose = nothing,
}: Props) {
  const { width, height: windowHeight } = useWindowDimensions();
  // The limit itself is not low: a height of 699 gets the small banner and tight spacing, 700 gets
  // the full ones.
  const isLow = windowHeight < LOW_WINDOW;
  const textWidth = useDialogTextWidth();
  const { banner, height, title, content, isCentred, primary, second } = ROWS[type];
  const ids = BUTTON_ID.MODAL(type);
  const actions = { upgrade: navigateToUpgrade, terminate: navigateToTermination, close: onClose };
  // Both buttons share this width, so they line up: a window 400 wide gives 324.
  const buttonWidth = width * 0.81;
  return (
    <View role="dialog" aria-modal aria-label={title ?? content(opt)} style={styles.mask}>
      <DialogCard
        minHeight={height}
        banner={banner && <Image source={banner} style={[styles.banner, isLow && styles.lowBanner]} />}
        closeIcon={banner && <DialogCloseIcon type={type} light onPress={onClose} />}
        footer={
          <View style={styles.buttons}>
            <TrackedButton
              render={PrimaryButton}
              id={ids.CONFIRM}
              title={primary.title}
              width={buttonWidth}
              onPress={actions[primary.action]}
            />
            {second && (
              <TrackedButton
                render={SecondButton}
                id={ids.CANCEL}
                title={second}
                width={buttonWidth}
                onPress={onClose}
              />
            )}
          </View>
        }
      >
        <View style={[styles.words, isLow && styles.closeWords]}>
          {title && (
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
          )}
          <EvenText width={textWidth} style={[styles.content, isCentred && styles.centred, !title && styles.alone]}>
            {isLow ? content(opt).trim() : content(opt)}
          </EvenText>
        </View>
      </DialogCard>
    </View>
  );
}

/**
 * The low variants come after the base styles in the arrays and override them. `lowBanner` takes
 * the height from 176 to 96, which leaves 80 more for words and buttons.
 */
const styles = StyleSheet.create({
  mask: { flex: 1, backgroundColor: Colors.BLACK_OPACITY60 },
  banner: { width: '100%', height: 176 },
  lowBanner: { height: 96 },
  words: { flexGrow: 1, width: '100%', justifyContent: 'center', paddingVertical: 20 },
  closeWords: { paddingTop: 12, paddingBottom: 0 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center', marginBottom: 8 },
  content: { ...Typography.text, color: Colors.TEXT_BLACK },
  centred: { textAlign: 'center' },
  alone: { ...Typography.body, color: Colors.PRIMARY_2, fontWeight: '500' },
  buttons: { gap: 10, alignItems: 'center', paddingTop: 8, paddingBottom: 16 },
});
