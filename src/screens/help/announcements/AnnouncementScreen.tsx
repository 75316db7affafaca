/*
 * Shows one announcement in full: banner, text and, if it has a web address, a button that opens
 * it. The route brings only the id, and the announcement is looked up in the whole list. If it
 * isn't there, the state of the read decides between waiting, a retry and the notice that there is
 * none.
 */
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { Markdown } from '@/components/Markdown';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { useAnnouncements } from '@/hooks/queries/userQueryHooks';
import type { ScreenProps } from '@/navigation/screenParams';
import { openAddress } from '@/platform/links';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import { NoNotification } from '../notifications/NoNotification';
import { AnnouncementBannerImage } from './AnnouncementBannerImage';

/**
 * Merged into the interface of the navigation, which is what gives the route below its type. It is
 * checked at compile time only, so an id from outside may still be a text.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    ANNOUNCEMENT_SCREEN: { id: number };
  }
}

/**
 * Used for the padding and for the width of the text, which must match: a window of 400 leaves
 * 316.
 */
const SIDE = 42;

/**
 * A failed opening is told to the rider, and so doesn't end as an unhandled rejection.
 */
const DetailsButton = ({ url }: { url: string }) => (
  <View style={styles.footer}>
    <TrackedButton
      id={BUTTON_ID.MAIN.OPEN(url)}
      style={styles.button}
      onPress={() => void openAddress(url).catch(tellRider)}
    >
      <Text style={styles.buttonText}>詳細資訊</Text>
    </TrackedButton>
  </View>
);

/** One announcement in full. A notification may open one that is for another place than the rider's. */
export function AnnouncementScreen({ route }: ScreenProps<'ANNOUNCEMENT_SCREEN'>) {
  // isFetching is also true while a known list is read again, and that is when a newer
  // announcement can arrive.
  const { data: announcements, isFetching, isError, refetch } = useAnnouncements();
  const { width } = useWindowDimensions();

  // Links and notifications bring the id as a text.
  const announcement = announcements?.find(({ id }) => String(id) === String(route.params?.id));
  // It may be newer than the list that is known.
  const isAwaited = !announcement && isFetching;
  // Has to be called before the returns below, as a hook. The waiting ends when the announcement
  // is found or the read is over.
  useLoadingWhile(isAwaited);

  // A failed read matters only here: an announcement that is already known is shown in spite of
  // it.
  if (!announcement) {
    if (isAwaited) return null;
    return isError ? <LoadFailed what="公告" onRetry={refetch} /> : <NoNotification currentTab="公告" />;
  }
  // The url may hold words instead of an address, or nothing; only one that starts with http gets
  // a button.
  const { announcementType, title, coverResource, description, url } = announcement;
  return (
    <View style={styles.page}>
      <ScrollView style={styles.scroll}>
        <AnnouncementBannerImage
          announcementType={announcementType}
          announcementTitle={title}
          announcementImage={coverResource?.link}
        />
        <View style={styles.text}>
          <Markdown text={description ?? ''} bodyStyle={{ width: width - 2 * SIDE }} />
        </View>
      </ScrollView>
      {url?.startsWith('http') && <DetailsButton url={url} />}
    </View>
  );
}

/**
 * The footer stands below the scrolled part, not over it, so it hides none of the text.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  scroll: { flex: 1 },
  text: { paddingHorizontal: SIDE, paddingVertical: 16 },
  footer: {
    height: 120,
    paddingTop: 20,
    alignItems: 'center',
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
  button: {
    width: '90%',
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: Colors.PRIMARY_2,
  },
  buttonText: { ...Typography.text, color: Colors.TEXT_WHITE },
});
