/*
 * Lays out the member area as a background picture with a header and a white panel over it, and
 * keeps which of two tabs is open. The selected tab alone is mounted: the plan page or the coin
 * records, both given the same width and the same navigation. Work that belongs to the visit and
 * not to a tab, the contract tasks and the unfinished plan changes, hangs on the page itself, so
 * that changing tabs does not start it again.
 */
import { PortalProvider } from '@gorhom/portal';
import { useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { BACKGROUND_IMAGE_SCALE, computeImageScaleHeight } from '@/components/imageSize';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { HEADER_HEIGHT, HEADER_MARGIN_TOP } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useContractTasksOnce } from '@/hooks/plan/useContractTasksOnce';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { RavoCoinRecordList } from '@/screens/history/coins/RavoCoinRecordList';
import { UnfinishedPlanChanges } from '@/screens/plans/UnfinishedPlanChanges';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import backArrow from '@/styles/images/icon_30px_arrow_back_3x.png';
import background from '@/styles/images/MemberInfo/background.png';
import { Typography } from '@/styles/typography';
import { RidePlanInformation } from './RidePlanInformation';

/**
 * The keys serve as state, React keys and button ids, while the values are what the rider reads.
 * The tabs stand in the order in which they are written here.
 */
const TABS = { RIDE_PLAN: '方案使用', COIN: '咘幣紀錄' } as const;
type Tab = keyof typeof TABS;

/**
 * The panel starts this far from the top and reaches the bottom edge, so it hides whatever part of
 * the background picture lies lower.
 */
const PANEL_TOP = 143;
/**
 * Tabs of height 48 are centred in this row, which leaves (104 - 48) / 2 = 28 above and below
 * them.
 */
const TABS_HEIGHT = 104;

/** The member area of riders on one of the old monthly rents. */
export function MemberInfoScreen() {
  // The back button replaces this page with the dashboard and does not go back, so it leads there
  // whatever page came before.
  const navigation = useAppNavigation();
  const window = useWindowDimensions();
  const [tab, setTab] = useState<Tab>('RIDE_PLAN');
  // The hook's result drives the loading display, so both calls must stay at the top of the
  // component, outside any condition.
  useLoadingWhile(useContractTasksOnce());
  // This can be null, and UnfinishedPlanChanges is mounted only when there is an id to give it.
  const accountId = useUserStore(({ user }) => user.auth.accountId);
  // The two tabs and the gap of 20 between them fill this width exactly: a window of 400 gives
  // 360, and so two tabs of (360 - 20) / 2 = 170. A change of the gap in the styles needs the same
  // change in that sum.
  const width = window.width * 0.9;

  return (
    // What the page's pieces open covers the page alone.
    <PortalProvider>
      <View style={styles.page}>
        {accountId !== null && <UnfinishedPlanChanges accountId={accountId} />}
        <Image source={background} style={computeImageScaleHeight(BACKGROUND_IMAGE_SCALE, window.width)} />
        <View style={styles.header}>
          <TrackedButton
            id={BUTTON_ID.MAIN.GO_BACK}
            accessibilityLabel="返回"
            style={styles.back}
            onPress={() => navigation.replace(ScreenNames.DASHBOARD_SCREEN)}
          >
            <Image source={backArrow} style={styles.arrow} />
          </TrackedButton>
          <Text role="heading" style={styles.title}>
            會員專區
          </Text>
        </View>
        <View style={styles.panel}>
          <View role="tablist" style={styles.tabs}>
            {(Object.keys(TABS) as Tab[]).map((name) => (
              <TrackedButton
                key={name}
                id={BUTTON_ID.MAIN.DISPLAY(name)}
                accessibilityRole="tab"
                aria-selected={name === tab}
                style={[styles.tab, { width: (width - 20) / 2 }, name === tab && styles.selected]}
                onPress={() => setTab(name)}
              >
                <Text style={[styles.tabText, name === tab && styles.selectedText]}>{TABS[name]}</Text>
              </TrackedButton>
            ))}
          </View>
          {tab === 'RIDE_PLAN' ? (
            <RidePlanInformation width={width} navigation={navigation} />
          ) : (
            <View style={styles.coins}>
              <RavoCoinRecordList width={width} navigation={navigation} />
            </View>
          )}
        </View>
      </View>
    </PortalProvider>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  header: {
    position: 'absolute',
    top: HEADER_MARGIN_TOP,
    width: '100%',
    height: HEADER_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
  },
  back: { position: 'absolute', left: 16 },
  arrow: { width: 30, height: 30 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
  panel: {
    position: 'absolute',
    top: PANEL_TOP,
    bottom: 0,
    width: '100%',
    borderTopLeftRadius: 24,
    borderTopRightRadius: 24,
    backgroundColor: Colors.WHITE,
  },
  tabs: { height: TABS_HEIGHT, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 20 },
  tab: {
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 24,
    backgroundColor: Colors.LIGHT_GRAY_8,
  },
  selected: { backgroundColor: Colors.PRIMARY_2 },
  tabText: { ...Typography.text, color: Colors.TEXT_GRAY_1, fontWeight: '500' },
  selectedText: { color: Colors.WHITE, fontWeight: '700' },
  coins: { flex: 1, alignItems: 'center' },
});
