/*
 * Shows the rider's coupons in two screens, the wallet and the history. Both hand CouponPage a set
 * of tabs built from the same filters; only the list function and the look differ. The tabs are
 * built once at module level, so they keep their identity between renders. The wallet also sets
 * its own header and takes codes.
 */
import { useLayoutEffect } from 'react';
import { StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { getScreenHeader } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { slideAnimationFromLeft } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { CouponPage, type CouponTab } from './CouponPage';
import { historyOf, USABLE_TYPE_FILTERS, walletOf } from './couponLists';

const HISTORY = ScreenNames.HISTORY_USER_COUPON_LIST_SCREEN;

/**
 * The name joins the filter's types with a comma, so a tab for two types still gets a single name.
 * The cast to a non-empty tuple holds because USABLE_TYPE_FILTERS has three entries.
 */
const tabsOf = (listOf: typeof walletOf, look: Partial<CouponTab>) =>
  USABLE_TYPE_FILTERS.map(
    ({ text, filter }): CouponTab => ({
      text,
      name: filter.join(),
      // The filter is bound here, so the page passes in coupons and needs no knowledge of types.
      listOf: (userCoupons) => listOf(userCoupons, filter),
      ...look,
    }),
  ) as [CouponTab, ...CouponTab[]];

const WALLET_TABS = tabsOf(walletOf, { title: '您的優惠', subTitle: '結帳時會自動帶入優惠券進行折抵' });
const HISTORY_TABS = tabsOf(historyOf, { isDimmed: true });

/** The rider's wallet. */
export function UserCouponListScreen() {
  const { navigate, push, setOptions } = useAppNavigation();

  // biome-ignore lint/correctness/useExhaustiveDependencies: once: every move opens the screen anew
  useLayoutEffect(() => {
    const header = getScreenHeader({
      title: '優惠券',
      shadowShown: false,
      dividerShown: true,
      // Wherever the wallet was opened from: that may have been the end of a purchase.
      goBack: () => navigate(ScreenNames.DASHBOARD_SCREEN, {}, { animation: slideAnimationFromLeft }),
      headerRightItem: (
        <TrackedButton id={BUTTON_ID.MAIN.GO_TO(HISTORY)} hitSlop={12} onPress={() => push(HISTORY)}>
          <Text style={styles.link}>歷史紀錄</Text>
        </TrackedButton>
      ),
    });
    // A layout effect sets the header before the first paint, so the screen doesn't flash without
    // it.
    setOptions({ header, headerShown: true });
  }, []);

  return <CouponPage tabs={WALLET_TABS} takesCodes />;
}

/** Coupons that are used up or over. */
export const HistoryUserCouponListScreen = () => <CouponPage tabs={HISTORY_TABS} isFirstTabWhole />;

const styles = StyleSheet.create({
  link: { ...Typography.caption1, color: Colors.PRIMARY_2, fontWeight: '500' },
});
