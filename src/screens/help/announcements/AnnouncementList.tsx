/*
 * Lists the announcements, and tells apart why a list may be empty: still being read, failed, or
 * really none. Rows that are already there are shown whatever the state of the read.
 */
import { FlatList } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { NoNotification } from '../notifications/NoNotification';
import { AnnouncementListItem } from './AnnouncementListItem';
import { useLocalAnnouncements } from './useLocalAnnouncements';

/** The running announcements for where the rider is. */
export function AnnouncementList() {
  const { data: announcements, isLoading, isSuccess, isError, refetch } = useLocalAnnouncements();
  const isEmpty = announcements.length === 0;
  const isKnown = isSuccess && !isLoading;
  // An error ends the waiting, so that the rider gets to the retry.
  useLoadingWhile(isEmpty && !isKnown && !isError);

  if (isEmpty) {
    if (isError) return <LoadFailed what="公告" onRetry={refetch} />;
    return isKnown ? <NoNotification currentTab="公告" /> : null;
  }
  return (
    <FlatList
      data={announcements}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => <AnnouncementListItem announcement={item} />}
    />
  );
}
