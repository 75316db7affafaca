/*
 * Lists the rider's coupons in tabs, with sheets for the rules of one coupon and for how to use
 * them. Records from the query become `UserCoupon` objects, the current tab picks its own from
 * them, and `shownOf` cuts that list to the number that is to be shown. The cards are memoized, so
 * the objects and functions given to them are kept the same between renders. The sheet for one
 * coupon is held by id and looked up in the latest list, so it follows a reload.
 */
import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { ListFoot } from '@/components/ListFoot';
import { LoadFailed } from '@/components/LoadFailed';
import { LoadingAnimation } from '@/components/LoadingAnimation';
import { ScrollEndView } from '@/components/ScrollEndView';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { useUserCouponsOrNull } from '@/hooks/queries/userQueryHooks';
import type { UserCouponRecord } from '@/models/records/coupon';
import { UserCoupon } from '@/models/userCoupon';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { useLatest } from '@/utils/useLatest';
import { DetailsSheet } from '../DetailsSheet';
import { CouponAdvertisement, SIDE } from './CouponAdvertisement';
import { CouponCodeField } from './CouponCodeField';
import { shownOf, USER_COUPON_PAGE_SIZE } from './couponLists';
import { UserCouponCard } from './UserCouponCard';
import { UserCouponDetails, UserCouponInstruction } from './UserCouponDetails';

export type CouponTab = {
  text: string;
  /** Names the tab's button. */
  name: string;
  title?: string;
  subTitle?: string;
  isDimmed?: boolean;
  /**
   * Without it the cards of this tab get no `onSelect` and can't be chosen, even if the page was
   * given one.
   */
  isSelectable?: boolean;
  /** Which of all the rider's coupons it lists, in their order. */
  listOf: (userCoupons: readonly UserCoupon[]) => readonly UserCoupon[];
};

/**
 * Never empty: the first tab is where the page starts and what it falls back to.
 */
type Tabs = readonly [CouponTab, ...CouponTab[]];

type Props = {
  tabs: Tabs;
  takesCodes?: boolean;
  /** When the first tab is empty, the others are too. */
  isFirstTabWhole?: boolean;
  /** The tabs need more than the coupons, and that is on its way. */
  isLoading?: boolean;
  /** Given when that could not be read. */
  onRetry?: () => void;
  /**
   * The choice is kept by the owner. The page only marks the card with this id and reports presses
   * through `onSelect`.
   */
  selectedId?: number | null;
  onSelect?: (userCoupon: UserCoupon) => void;
  footer?: ReactNode;
};

/**
 * Goes by the record object, not by its id. Being weak, it doesn't hold on to records that a
 * reload has replaced.
 */
const known = new WeakMap<UserCouponRecord, UserCoupon>();
/** A reload keeps the records that haven't changed: their cards need no new render. */
function userCouponOf(record: UserCouponRecord) {
  // If a reload keeps record A and replaces record B, A gets the `UserCoupon` it had and B a new
  // one: only B's card has to be rendered.
  const userCoupon = known.get(record) ?? new UserCoupon(record);
  known.set(record, userCoupon);
  return userCoupon;
}

function TabButtons({ tabs, current, onChange }: { tabs: Tabs; current: CouponTab; onChange: (name: string) => void }) {
  return (
    <View role="tablist" style={styles.tabs}>
      {tabs.map(({ name, text }) => {
        // Compared by name, so an owner may build its tabs anew at each render.
        const isCurrent = name === current.name;
        return (
          <TrackedButton
            key={name}
            id={BUTTON_ID.MAIN.DISPLAY(name)}
            aria-selected={isCurrent}
            accessibilityRole="tab"
            style={[styles.tab, isCurrent && styles.currentTab]}
            onPress={() => onChange(name)}
          >
            <Text style={[styles.tabText, isCurrent && styles.currentTabText]}>{text}</Text>
          </TrackedButton>
        );
      })}
    </View>
  );
}

type ListProps = {
  tab: CouponTab;
  userCoupons: readonly UserCoupon[];
  showCount: number;
  selectedId?: number | null;
  onShowDetails: (id: number | null) => void;
  onSelect: (userCoupon: UserCoupon) => void;
  onShowInstruction: () => void;
  onShowMore: () => void;
};

/**
 * `on` gathers the remaining props, which are all callbacks. An empty tab shows the advertisements
 * without its title; the tab buttons above stay, as they belong to the page.
 */
function UserCouponList({ tab, userCoupons, showCount, selectedId, ...on }: ListProps) {
  if (userCoupons.length === 0) return <CouponAdvertisement />;
  // Only the beginning of a long list is rendered. `isWhole` tells the foot whether that is
  // already everything.
  const { shown, isWhole } = shownOf(userCoupons, showCount);
  return (
    <>
      <View style={styles.head}>
        <View style={styles.titles}>
          {tab.title && (
            <Text role="heading" style={styles.title}>
              {tab.title}
            </Text>
          )}
          {tab.subTitle && <Text style={styles.subTitle}>{tab.subTitle}</Text>}
        </View>
        <TrackedButton id={BUTTON_ID.MAIN.OPEN('tips')} hitSlop={12} onPress={on.onShowInstruction}>
          <Text style={styles.link}>如何使用</Text>
        </TrackedButton>
      </View>
      {shown.map((userCoupon) => (
        <UserCouponCard
          key={userCoupon.id}
          userCoupon={userCoupon}
          isDimmed={tab.isDimmed}
          isSelected={userCoupon.id === selectedId}
          onShowUserCouponDetails={on.onShowDetails}
          onSelect={tab.isSelectable ? on.onSelect : undefined}
        />
      ))}
      <ListFoot isWhole={isWhole} onShowMore={on.onShowMore} />
    </>
  );
}

/** The rider's coupons in tabs, with their rules. The wallet, its history and the checkout's choice are settings of it. */
export function CouponPage({
  tabs,
  takesCodes = false,
  isFirstTabWhole = false,
  isLoading = false,
  onRetry,
  selectedId,
  onSelect = () => {},
  footer,
}: Props) {
  const { data: records, isFetching, refetch } = useUserCouponsOrNull();
  // Stays undefined while there are no records, which `list` below must tell apart from an empty
  // array: the first means waiting or failure, the second a rider without coupons.
  const userCoupons = useMemo(() => records?.map(userCouponOf), [records]);

  const [tabName, setTabName] = useState(tabs[0].name);
  // How many cards may be shown, not how many there are: it grows by a page at each call of
  // `showMore` and may exceed the length of the list.
  const [showCount, setShowCount] = useState(USER_COUPON_PAGE_SIZE);
  const [detailsId, setDetailsId] = useState<number | null>(null);
  const [isInstructing, setIsInstructing] = useState(false);
  const latestSelect = useLatest(onSelect);
  // Stays the same function for as long as the page is mounted and calls the newest `onSelect`
  // through the ref. Passing `onSelect` itself would render all cards again whenever an owner
  // gives an inline function.
  const select = useCallback((userCoupon: UserCoupon) => latestSelect.current(userCoupon), []);

  // Only the name is kept in the state. Should that tab disappear from `tabs`, the first one takes
  // its place.
  const tab = tabs.find(({ name }) => name === tabName) ?? tabs[0];
  const changeTab = (name: string) => {
    // A press on the current tab leaves the list as long as it has grown; another tab starts again
    // with one page.
    if (name === tab.name) return;
    setTabName(name);
    setShowCount(USER_COUPON_PAGE_SIZE);
  };
  // Called at the end of scrolling and by the foot of the list. The updater form counts both if
  // they come before the next render.
  const showMore = () => setShowCount((count) => count + USER_COUPON_PAGE_SIZE);
  // If a reload no longer brings this coupon, this becomes undefined and the sheet closes by
  // itself.
  const detailed = userCoupons?.find(({ id }) => id === detailsId);

  // The order of the checks matters: waiting, then failure, then emptiness. Coupons that are
  // already there stay visible during a reload, because `isFetching` counts only while there are
  // none.
  const list = () => {
    // Nothing is known yet: saying that there are none would mislead the rider.
    // Codes and the ways on serve meanwhile.
    if (isLoading || (!userCoupons && isFetching)) {
      return (
        <View style={styles.waiting}>
          <LoadingAnimation />
        </View>
      );
    }
    // No longer fetching and still no coupons: the read has failed, and a retry reads them again.
    if (!userCoupons) return <LoadFailed what="優惠券" onRetry={refetch} />;
    // Here the coupons are known, but not what the tabs need besides. Thus the retry is the
    // owner's, not `refetch`.
    if (onRetry) return <LoadFailed what="優惠券" onRetry={onRetry} />;
    // Replaces the tab buttons, too, as each tab would be empty. Without the flag an empty first
    // tab keeps them, since another tab may have coupons.
    if (isFirstTabWhole && tabs[0].listOf(userCoupons).length === 0) return <CouponAdvertisement />;
    return (
      <>
        <TabButtons tabs={tabs} current={tab} onChange={changeTab} />
        <UserCouponList
          tab={tab}
          userCoupons={tab.listOf(userCoupons)}
          showCount={showCount}
          selectedId={selectedId}
          onShowDetails={setDetailsId}
          onSelect={select}
          onShowInstruction={() => setIsInstructing(true)}
          onShowMore={showMore}
        />
      </>
    );
  };

  // With "handled", a press on a card or button takes effect while the keyboard is open, instead
  // of only closing it. Footer and sheets stand outside the scroll view and don't move with the
  // list. Each sheet's `onClose` resets the state behind its content, so the same coupon can be
  // opened again.
  return (
    <View style={styles.page}>
      <ScrollEndView
        style={styles.scroll}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        onScrollEnd={showMore}
      >
        {takesCodes && <CouponCodeField />}
        <View style={styles.list}>{list()}</View>
      </ScrollEndView>
      {footer}
      <DetailsSheet onClose={() => setDetailsId(null)}>
        {detailed && <UserCouponDetails userCoupon={detailed} />}
      </DetailsSheet>
      <DetailsSheet heights={[0.25]} onClose={() => setIsInstructing(false)}>
        {isInstructing && <UserCouponInstruction />}
      </DetailsSheet>
    </View>
  );
}

/**
 * `flexGrow` in `content` and `list` lets a short page fill the height, while a long one can still
 * scroll.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.LIGHT_GRAY_8 },
  scroll: { flex: 1 },
  content: { flexGrow: 1 },
  list: { flexGrow: 1, gap: 12, paddingHorizontal: SIDE, paddingTop: 16, paddingBottom: 32 },
  waiting: { alignItems: 'center', paddingVertical: 24 },
  tabs: { flexDirection: 'row', gap: 8 },
  tab: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    borderWidth: 1,
    borderColor: Colors.LIGHT_GREY,
    backgroundColor: Colors.WHITE,
  },
  currentTab: { borderColor: Colors.PRIMARY_1, backgroundColor: Colors.PRIMARY_1 },
  tabText: { ...Typography.caption1, color: Colors.TEXT_BLACK, fontWeight: '500' },
  currentTabText: { color: Colors.PRIMARY_2, fontWeight: '700' },
  head: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between', gap: 12, marginTop: 8 },
  titles: { flex: 1 },
  title: { ...Typography.headline, color: Colors.PRIMARY_2, fontWeight: '700' },
  subTitle: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  link: { ...Typography.caption1, color: Colors.DARK_GREEN, fontWeight: '500', textDecorationLine: 'underline' },
});
