/*
 * Draws the side menu inside a `Modal` and owns the animation that brings its panel in and out.
 * When `visible` turns true an effect slides the panel in; closing runs the other way round, with
 * the slide first and `setMenuVisible(false)` at its end, so the parent keeps the menu rendered
 * until the panel is gone. Between the rider's row and the bottom strip lies a list built from a
 * constant table. The strip holds either the way to the checklist or one line about the plan,
 * which stays out until the plan has been read.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { Animated, Image, type ImageSourcePropType, Platform, ScrollView, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Modal } from '@/components/Modal';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { MENU_WIDTH } from '@/constants/hints';
import { ScreenNames } from '@/constants/screenNames';
import { useRidePlanStoreWithEffectContract } from '@/hooks/plan/useRidePlanStoreWithEffectContract';
import { usePassportSchools } from '@/hooks/queries/queryHooks';
import { useSelfPassportApply } from '@/hooks/queries/userQueryHooks';
import { AccountPassportApply } from '@/models/accountPassportApply';
import type { User } from '@/models/user';
import { routeTo, type ScreenRoute } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useGoToMemberInfo } from '@/services/useGoToMemberInfo';
import { Colors } from '@/styles/colors';
import couponIcon from '@/styles/images/Button/icon_coupon.png';
import helpIcon from '@/styles/images/Button/icon_help_center.png';
import historyIcon from '@/styles/images/Button/icon_history.png';
import jobsIcon from '@/styles/images/Button/icon_jobs.png';
import notificationIcon from '@/styles/images/Button/icon_notification.png';
import ravoIcon from '@/styles/images/Button/icon_ravo.png';
import planIcon from '@/styles/images/Button/icon_ride_plan.png';
import { Typography } from '@/styles/typography';
import { JobRecordEvent } from '../../jobs/jobRecordEvent';
import { useRegisterChecklist } from '../../onboarding/checklist/useRegisterChecklist';
import { passportShortNameOf } from './passportShortName';
import { planLineOf } from './planLine';
import { UserInfo } from './UserInfo';

/**
 * Also the time for which the menu stays `visible` after a tap on close, because the parent is
 * told at the end of the slide.
 */
const SLIDE_MS = 300;

/**
 * One row of the list. Without a `subtitle` the second line is not rendered at all, and `isNew` is
 * either true or absent.
 */
type Item = { route: ScreenRoute; title: string; subtitle?: string; icon: ImageSourcePropType; isNew?: true };

/**
 * Rows appear in this order. The route's name serves as React key and as part of the button's id,
 * so two rows must not lead to the same screen.
 */
const ITEMS: Item[] = [
  {
    route: routeTo(ScreenNames.JOBS_SCREEN, { entryMethod: JobRecordEvent.getEntryMethodTypes().MENU }),
    title: 'ravo 找工作',
    subtitle: '找你附近的打工、實習職缺',
    icon: jobsIcon,
    isNew: true,
  },
  { route: routeTo(ScreenNames.PLAN_LIST_SCREEN), title: '方案選購', icon: planIcon },
  { route: routeTo(ScreenNames.USER_COUPON_LIST_SCREEN), title: '優惠券', icon: couponIcon },
  { route: routeTo(ScreenNames.RAVO_LIFE_CIRCLE_SCREEN), title: '生活圈', icon: ravoIcon },
  { route: routeTo(ScreenNames.NOTIFICATION_SCREEN), title: '個人通知', icon: notificationIcon },
  { route: routeTo(ScreenNames.HISTORY_RECORD_SCREEN), title: '騎乘紀錄', icon: historyIcon },
  { route: routeTo(ScreenNames.HELP_CENTER_SCREEN), title: '幫助中心', icon: helpIcon },
];

/** The panel's way in, and out again. */
function useSlide(isIn: boolean, onOut: () => void) {
  // Created once by the lazy initializer and kept across renders; a new value per render would
  // lose the running animation. It starts one panel width to the left, out of sight.
  const [offset] = useState(() => new Animated.Value(-MENU_WIDTH));
  // Kept stable by `useCallback`, since the effect below depends on it: a new function per render
  // would start the slide again each time. Web has no native animation driver, so there the
  // animation runs in JavaScript.
  const slideTo = useCallback(
    (toValue: number, onEnd?: () => void) =>
      Animated.timing(offset, { toValue, duration: SLIDE_MS, useNativeDriver: Platform.OS !== 'web' }).start(onEnd),
    [offset],
  );
  // Handles the way in alone. When `isIn` turns false nothing moves here, because the way out has
  // to finish before the parent hides the menu.
  useEffect(() => {
    if (isIn) slideTo(0);
  }, [isIn, slideTo]);
  // `onOut` is passed as the end callback, not called at once; hiding the menu first would take
  // the panel away before it could be seen leaving.
  return { offset, slideOut: () => slideTo(-MENU_WIDTH, onOut) };
}

/**
 * Combines the rider's application with the list of schools. Both come from queries, and the name
 * is worked out again when either of them changes.
 */
function usePassportShortName() {
  const { data: record } = useSelfPassportApply();
  const { data: schools } = usePassportSchools();
  return useMemo(() => passportShortNameOf(new AccountPassportApply(record), schools), [record, schools]);
}

type Props = {
  /** Names the layer's close button. */
  type: string;
  /**
   * Turning true starts the slide in.
   */
  visible: boolean;
  /**
   * Called with false alone from here: after the slide out, or at once when the checklist is
   * opened.
   */
  setMenuVisible: (isVisible: boolean) => void;
  /**
   * Opens the checklist, which is the parent's to show; the menu just asks for it.
   */
  showRegisterChecklist: () => void;
  /**
   * Handed on to the row at the top, which also copes with a user who is not signed in.
   */
  user: User;
};

/** Slides in from the left: the rider, the ways to all that is not riding, and how the plan stands. */
export function Menu({ type, visible, setMenuVisible, showRegisterChecklist, user }: Props) {
  // The content is rendered outside the navigation: whatever moves the rider is taken here.
  const { replace } = useAppNavigation();
  // The page's name goes into the tracked button's id, while the press itself is left to
  // `goToMemberInfo`.
  const { getRedirectPageName, goToMemberInfo } = useGoToMemberInfo();
  const { needShowRegisterChecklist } = useRegisterChecklist();
  // Its line is worked out with the current time at each render, so a plan nearing its end changes
  // the text at the next render, not by a timer.
  const plan = useRidePlanStoreWithEffectContract();
  const passportShortName = usePassportShortName();
  const { offset, slideOut } = useSlide(visible, () => setMenuVisible(false));

  return (
    <Modal type={type} label="選單" visible={visible} maskClosable onClose={slideOut}>
      <Animated.View style={[styles.panel, { transform: [{ translateX: offset }] }]}>
        <TrackedButton
          id={BUTTON_ID.MAIN.GO_TO(getRedirectPageName())}
          hitSlop={0}
          style={styles.user}
          onPress={goToMemberInfo}
        >
          <UserInfo user={user} passportShortName={passportShortName} />
        </TrackedButton>
        <ScrollView style={styles.items}>
          {ITEMS.map(({ route, title, subtitle, icon, isNew }) => (
            <TrackedButton
              key={route.name}
              id={BUTTON_ID.MODAL(type).GO_TO(route.name)}
              hitSlop={0}
              style={styles.item}
              onPress={() => {
                // The move is requested before the slide starts, and the panel leaves on top of
                // it. A route without params passes an empty object.
                replace(route.name, route.params ?? {});
                slideOut();
              }}
            >
              <Image source={icon} style={styles.icon} />
              <View style={styles.texts}>
                <View style={styles.titleRow}>
                  <Text style={styles.title}>{title}</Text>
                  {isNew && <Text style={styles.tag}>New</Text>}
                </View>
                {subtitle !== undefined && <Text style={styles.subtitle}>{subtitle}</Text>}
              </View>
            </TrackedButton>
          ))}
        </ScrollView>
        {needShowRegisterChecklist ? (
          <TrackedButton
            id={BUTTON_ID.MAIN.OPEN('register_checklist')}
            hitSlop={0}
            style={styles.bottom}
            onPress={() => {
              // Hides the menu in the same step, without the slide that the close button and the
              // list items use.
              showRegisterChecklist();
              setMenuVisible(false);
            }}
          >
            <Text style={styles.bottomText}>立即完成騎乘設定吧！</Text>
          </TrackedButton>
        ) : (
          <View style={styles.bottom}>
            {/* Riders who pay for a plan aren't told to buy one while it is still to come. */}
            {plan.isAlreadyTakenRidePlanInfo && <Text style={styles.bottomText}>{planLineOf(plan, Date.now())}</Text>}
          </View>
        )}
      </Animated.View>
    </Modal>
  );
}

/**
 * `items` takes the height left between the rider's row and the strip, which keeps the strip at
 * the bottom and lets a long list scroll. Both forms of the strip share `bottom`, so switching
 * between them doesn't shift the layout. `overflow: 'hidden'` on the tag makes its background
 * follow the rounded corners on iOS.
 */
const styles = StyleSheet.create({
  panel: { width: MENU_WIDTH, height: '100%', paddingTop: 50, backgroundColor: Colors.WHITE },
  user: {
    marginHorizontal: 16,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  items: { flex: 1 },
  item: {
    minHeight: 58,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  icon: { width: 42, height: 42 },
  texts: { flex: 1 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
  tag: {
    ...Typography.caption2,
    paddingHorizontal: 8,
    borderRadius: 5,
    overflow: 'hidden',
    backgroundColor: Colors.PRIMARY_1,
    color: Colors.PRIMARY_2,
    fontWeight: '500',
  },
  subtitle: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
  bottom: {
    height: 60,
    marginBottom: HOME_BAR_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.LIGHT_GREEN_6,
  },
  bottomText: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '500' },
});
