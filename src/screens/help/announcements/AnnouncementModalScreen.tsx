/*
 * Shows a card with the banner of the newest announcement, the rows that modalRowsOf picks, a row
 * that leads to the full list if some were left out, and a checkbox to be spared for today. The
 * caller decides when it is seen, through visible, and learns through onClose that it should go.
 * The tick is stored at once but closes nothing, and it isn't read back here: the box starts
 * unticked.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { Modal } from '@/components/Modal';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import type { Announcement as AnnouncementOfType } from '@/hooks/queries/notices';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import ticked from '@/styles/images/Checkbox/selected.png';
import unticked from '@/styles/images/Checkbox/unselected.png';
import { Typography } from '@/styles/typography';
import { Announcement, Chevron } from './Announcement';
import { AnnouncementBannerImage, BANNER_IMAGE_SCALE } from './AnnouncementBannerImage';
import { AnnouncementShowStatus } from './AnnouncementShowStatus';
import { modalRowsOf } from './localAnnouncements';

export const ANNOUNCEMENT_MODAL = 'ANNOUNCEMENT_MODAL';
/**
 * Used for the style of the rows and for the height of the card, which must agree.
 */
const ROW_HEIGHT = 55;
const ids = BUTTON_ID.MODAL(ANNOUNCEMENT_MODAL);

type Props = {
  onClose?: () => void;
  /** Newest first. */
  announcements?: readonly AnnouncementOfType[];
  visible?: boolean;
};

/** The news that riders are shown once, before they look for them. */
export function AnnouncementModalScreen({ onClose = () => {}, announcements = [], visible = false }: Props) {
  const { push } = useAppNavigation();
  const { width, height } = useWindowDimensions();
  const [isNoShow, setIsNoShow] = useState(false);
  const { rows, hasMore } = modalRowsOf(announcements);
  // The first row feeds the banner and bears the NEW mark, so both rely on the caller's order.
  const [newest] = rows;
  // Stands after the hooks, which have to run in the same order in each render. With an empty list
  // nothing is shown, even if visible is true.
  if (!visible || !newest) return null;

  // The 0.9 is the 90% of the card's style; if one changes, the other must too. A window 400 wide
  // gives a banner of 360, and so a height of about 203.
  const bannerHeight = computeImageScaleHeight(BANNER_IMAGE_SCALE, width * 0.9).height;
  // The checkbox takes one row and the way to the full list another: three announcements with more
  // behind them make 5 * 55 = 275 below the banner.
  const cardHeight = bannerHeight + ROW_HEIGHT * (rows.length + (hasMore ? 2 : 1));

  const openAll = () => {
    onClose();
    push(ScreenNames.NOTIFICATION_SCREEN);
  };
  // Setting the state doesn't change isNoShow within this call, so both uses of !isNoShow give the
  // same new value.
  const flipNoShow = () => {
    setIsNoShow(!isNoShow);
    // Not kept, it only means that the announcements come once more.
    new AnnouncementShowStatus().updateTodayNoShowAgainStatus(!isNoShow).catch(console.warn);
  };

  // The tick belongs to this component and not to what it returns, so it isn't lost when visible
  // goes off and on again.
  return (
    <Modal type={ANNOUNCEMENT_MODAL} label="最新消息" visible maskClosable isBelowOthers onClose={onClose}>
      <View style={[styles.card, { top: (height - cardHeight) / 2, height: cardHeight }]}>
        <AnnouncementBannerImage
          height={bannerHeight}
          borderRadius={7}
          announcementType={newest.announcementType}
          announcementTitle={newest.title}
          announcementImage={newest.coverResource?.link}
          onClose={onClose}
        />
        {rows.map(({ id, title }) => (
          <Announcement
            key={id}
            id={id}
            text={title}
            height={ROW_HEIGHT}
            isNewest={id === newest.id}
            onClose={onClose}
            push={push}
          />
        ))}
        {hasMore && (
          <TrackedButton
            id={ids.GO_TO(ScreenNames.NOTIFICATION_SCREEN)}
            hitSlop={0}
            style={[styles.row, styles.divided]}
            onPress={openAll}
          >
            <Text numberOfLines={1} style={styles.text}>
              查看更多
            </Text>
            <Chevron />
          </TrackedButton>
        )}
        <TrackedButton
          id={ids.CONFIRM}
          accessibilityRole="checkbox"
          aria-checked={isNoShow}
          hitSlop={0}
          style={styles.row}
          onPress={flipNoShow}
        >
          <Image source={isNoShow ? ticked : unticked} style={styles.box} />
          <Text style={styles.text}>今日不再顯示</Text>
        </TrackedButton>
      </View>
    </Modal>
  );
}

/**
 * The card is centred by its computed top: 478 high in a window of 800, it starts at 161. That
 * holds only while its content adds up to the computed height.
 */
const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    width: '90%',
    alignSelf: 'center',
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
    boxShadow: `0px 4px 24px ${Colors.PRIMARY_2_OPACITY40}`,
  },
  row: {
    height: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 10,
    paddingHorizontal: 12,
  },
  divided: { borderBottomWidth: 1, borderBottomColor: Colors.LIGHT_GRAY },
  text: { ...Typography.text, color: Colors.TEXT_BLACK, fontWeight: '700' },
  box: { width: 24, height: 24 },
});
