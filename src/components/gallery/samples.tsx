/*
 * Lists the samples of the shared widgets, from buttons and pickers to dialogs and loading boxes,
 * as a name, a group and a component to render. Most get their state from fixed props alone. The
 * toast and the sheet can't: an effect opens them after mounting, one through a context ref, the
 * other through a hook. The first switch and the carousel are fed from state kept here, so they
 * can answer to use. The loading samples are derived from `LoadingType`, so a new kind gets its
 * picture without a change here.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { EnvConfig } from '@/constants/environment';
import { type LoadingKind, LoadingType } from '@/constants/loadingTypes';
import { resolveHost } from '@/platform/hosts';
import { Colors } from '@/styles/colors';
import coin from '@/styles/images/icon_30px_coin_3x.png';
import rider from '@/styles/images/illustration_register.png';
import { AndroidPicker } from '../AndroidPicker';
import { BasicModal } from '../BasicModal';
import Carousel, { Pagination } from '../Carousel';
import CarouselPage from '../CarouselPage';
import { ColoredCheckbox } from '../ColoredCheckbox';
import { DefaultSwitch } from '../DefaultSwitch';
import { IosPicker } from '../IosPicker';
import { LoadingAnimation } from '../LoadingAnimation';
import { ListItem } from '../listComponents';
import { CustomizeLoadingModal } from '../loading/CustomizeLoadingModal';
import { NoData } from '../NoData';
import { Picker } from '../Picker';
import { PrimaryButton } from '../PrimaryButton';
import { SecondButton } from '../SecondButton';
import { Text } from '../Text';
import { TwoOptionsModal } from '../TwoOptionsModal';
import { useToastContext } from '../toast/ToastProvider';
import { useBottomSheet } from '../useBottomSheet';
import { WebViewScreen } from '../WebViewScreen';
import type { Sample } from './sample';

const nothing = () => {};

/**
 * Scrolls, since a column of many widgets can be taller than the window.
 */
const Stack = ({ children }: { children: ReactNode }) => (
  <ScrollView contentContainerStyle={styles.stack}>{children}</ScrollView>
);

/**
 * The last two buttons share title and icon and differ in `contentDisplayDirection` alone: the
 * final one shows the component's default.
 */
const Buttons = () => (
  <Stack>
    <PrimaryButton width="100%" title="下一步" />
    <PrimaryButton width="100%" title="下一步" disabled />
    <PrimaryButton width="100%" title="下一步" isPlayLoadingAnimation />
    <PrimaryButton width="100%" title="使用咘幣" icon={{ source: coin }} />
    <SecondButton width={300} title="稍後再試" />
    <SecondButton width={300} title="稍後再試" disabled />
    <SecondButton width={300} title="使用咘幣" iconSource={coin} contentDisplayDirection="row" />
    <SecondButton width={300} title="使用咘幣" iconSource={coin} />
  </Stack>
);

function Widgets() {
  // Hands the first switch its own changes back, starting with on. The second switch gets neither
  // a value nor a handler.
  const [isOn, setIsOn] = useState(true);
  return (
    <Stack>
      <ColoredCheckbox question="我已閱讀並同意" checked />
      <ColoredCheckbox question="以後不再顯示" />
      <DefaultSwitch value={isOn} onValueChange={setIsOn} accessibilityLabel="自動還車" />
      <DefaultSwitch accessibilityLabel="自動還車" />
      <ListItem width={300} left={<Text>2026/12/22</Text>} right={<Text>30 分鐘</Text>} />
      <LoadingAnimation />
      <Picker value="a" title="性別" itemsNameMap={{ a: '女性', b: '男性' }} />
      <Picker value="" title="性別" />
      <Pagination dotsLength={4} activeDotIndex={1} />
    </Stack>
  );
}

/**
 * The toast is drawn by its provider, not here: this component only asks for it and renders
 * nothing itself.
 */
function Toast() {
  const toast = useToastContext();
  useEffect(() => {
    // The ref is read when the timer fires, not when the effect runs, which leaves the provider
    // 300 ms to fill it. If it is still empty then, `?.` skips the call without an error.
    const timer = setTimeout(() => toast.current?.show('登入逾期，請重新登入。', 60_000), 300);
    // Leaving within those 300 ms cancels the call, so that no toast turns up over whatever is
    // shown next.
    return () => clearTimeout(timer);
  }, [toast]);
  return null;
}

function Sheet() {
  // The hook gives back `BottomSheet` as something to place in the tree, not as a component.
  // Without placing it below, `handleOpen` would have no sheet to open.
  const { BottomSheet, handleOpen } = useBottomSheet({
    render: () => <Text style={styles.sheet}>底部面板的內容</Text>,
    bottomSheetProps: { snapPoints: ['50%'] },
  });
  // Effects run after the render is committed, so the sheet is in the tree before it is told to
  // open. A new `handleOpen` from the hook runs the effect again.
  useEffect(() => handleOpen(), [handleOpen]);
  return <View style={styles.fill}>{BottomSheet}</View>;
}

function Cards() {
  // The index goes round: the carousel reports a change, and the next render hands it the new
  // index as a prop.
  const [index, setIndex] = useState(1);
  return (
    <Carousel
      carouselList={['一', '二', '三']}
      carouselItemWidth={260}
      carouselItemMarginHorizontal={8}
      paddingHorizontal={20}
      currentCarouselItemIndex={index}
      onChangeCurrentCarouselItemIndex={setIndex}
      renderCarouselItem={(text) => (
        <View style={styles.card}>
          <Text>{text}</Text>
        </View>
      )}
    />
  );
}

/**
 * Two pages, so that the skip sample can drop the first with `slice(1)` and try a carousel of a
 * single page.
 */
const PAGES = [
  { source: rider, title: '掃碼借車', content: '使用首頁的掃碼按鈕，即可租借車輛。' },
  { source: rider, title: '站點還車', content: '騎到站點，按下還車。' },
];

/**
 * The keys are what a picker gets as `value`, the texts are its labels. The iOS sample and the
 * first Android one start on `none`, the one with a footer on `personal`.
 */
const OPTIONS = { none: '不指定', personal: '個人發票', company: '公司發票（三聯式）' };

/**
 * The kind goes into the name to keep the names apart: PAYING becomes `loading-PAYING`.
 */
const loading = (kind: LoadingKind): Sample => ({
  name: `loading-${kind}`,
  group: 'loading',
  // Despite `visible`, the box draws nothing while the net store reports a lost connection.
  render: () => <CustomizeLoadingModal visible loadingType={kind} />,
});

/**
 * One sentence five times over, with no space or line break between the copies, to try dialogs
 * with far more text than usual.
 */
const LONG = '目前距離站點有一段距離，請確認車輛在停車範圍或站樁中，並檢查是否開啟 ravo gps 權限。'.repeat(5);

/** The plain parts of every screen, in every state that riders meet. */
export const kitSamples: Sample[] = [
  { name: 'buttons', group: 'buttons', render: Buttons },
  { name: 'widgets', group: 'widgets', render: Widgets },
  { name: 'no-data', group: 'widgets', render: NoData },
  { name: 'toast', group: 'toast', render: Toast },
  { name: 'sheet', group: 'sheet', render: Sheet },
  { name: 'carousel', group: 'carousel', render: Cards },
  {
    name: 'carousel-page',
    group: 'carousel',
    render: () => <CarouselPage carouselList={PAGES} showBackOnTheFirstIndex bottomSecondButtonContent="稍後再看" />,
  },
  {
    name: 'carousel-page-skip',
    group: 'carousel',
    render: () => <CarouselPage carouselList={PAGES.slice(1)} isTopLeftButton={false} isCircleImage />,
  },
  {
    name: 'carousel-page-bar',
    group: 'carousel',
    // This page has a picture and a `topBar` but no title or content, the opposite of those in
    // PAGES.
    render: () => (
      <CarouselPage carouselList={[{ source: rider, topBar: { barTitleSource: coin, barTitle: '騎乘組合' } }]} />
    ),
  },
  {
    name: 'picker-ios',
    group: 'picker',
    // Rendered directly, not through `Picker`, and with the same options and value as the first
    // Android sample, so that the two pictures can be compared.
    render: () => (
      <IosPicker visible title="發票" value="none" itemsNameMap={OPTIONS} onClose={nothing} onConfirm={nothing} />
    ),
  },
  {
    name: 'picker-android',
    group: 'picker',
    render: () => (
      <AndroidPicker visible title="發票" value="none" itemsNameMap={OPTIONS} onClose={nothing} onConfirm={nothing} />
    ),
  },
  {
    name: 'picker-android-footer',
    group: 'picker',
    render: () => (
      <AndroidPicker
        visible
        displayFooter
        title="發票"
        value="personal"
        itemsNameMap={OPTIONS}
        onClose={nothing}
        onConfirm={nothing}
      />
    ),
  },
  {
    name: 'picker-android-empty',
    group: 'picker',
    // No `itemsNameMap` at all: the state of a picker that has nothing to offer.
    render: () => <AndroidPicker visible title="發票" value="" onClose={nothing} onConfirm={nothing} />,
  },
  {
    name: 'modal-basic',
    group: 'modals',
    render: () => <BasicModal visible noticeContent="登入逾期，請重新登入。" buttonContent="我知道了" buttonDisabled />,
  },
  {
    name: 'modal-basic-long',
    group: 'modals',
    render: () => <BasicModal visible hasCloseIcon noticeContent={LONG} buttonContent="我知道了" />,
  },
  {
    name: 'modal-two-options',
    group: 'modals',
    // Uses the dialog's optional parts together: title, picture, both buttons and a way to close.
    render: () => (
      <TwoOptionsModal
        type="SAMPLE"
        visible
        title="無法變更下期方案"
        image={rider}
        noticeContent="您目前支付設定為 Line Pay"
        primaryButtonContent="我知道了"
        secondButtonContent="前往支付設定"
        onPrimaryButtonPress={nothing}
        onSecondButtonPress={nothing}
        onClose={nothing}
      />
    ),
  },
  {
    name: 'modal-two-options-illustration',
    group: 'modals',
    // Leaves out the title, the second label and `onClose`, and sets the long text centred under
    // the picture.
    render: () => (
      <TwoOptionsModal
        type="SAMPLE"
        visible
        image={rider}
        noticeContent={LONG}
        contentAlign="center"
        primaryButtonContent="我知道了"
        onPrimaryButtonPress={nothing}
        onSecondButtonPress={nothing}
      />
    ),
  },
  {
    name: 'web-view',
    group: 'web view',
    // The `??` gives `resolveHost` a string even when no host is configured. Unlike the fixed
    // samples, this picture depends on what the page at that address loads.
    render: () => <WebViewScreen source={{ uri: `${resolveHost(EnvConfig.WEB_HOST ?? '')}/helpChat` }} />,
  },
  ...Object.values(LoadingType).map(loading),
];

const styles = StyleSheet.create({
  fill: { flex: 1 },
  stack: { padding: 20, paddingTop: 40, gap: 20, alignItems: 'center' },
  sheet: { padding: 20 },
  card: {
    height: 160,
    borderRadius: 10,
    backgroundColor: Colors.LIGHT_GREEN,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
