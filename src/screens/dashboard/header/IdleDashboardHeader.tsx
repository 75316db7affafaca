import { useEffect, useState } from 'react';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { useIsLate } from '@/hooks/useIsLate';
import type { MachineType } from '@/models/records/machine';
import type { EFenceType } from '@/models/specificEFence';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useIsAlertOpen } from '@/platform/openAlerts';
import { useAcquireCouponModalStore } from '@/stores/useAcquireCouponModalStore';
import { useUserStore } from '@/stores/userStore';
import { AnnouncementModalScreen } from '../../help/announcements/AnnouncementModalScreen';
import { AnnouncementShowStatus } from '../../help/announcements/AnnouncementShowStatus';
import { TopAnnouncement } from '../../help/announcements/TopAnnouncement';
import { useLocalAnnouncements } from '../../help/announcements/useLocalAnnouncements';
import { MapTopLayer } from '../MapTopLayer';
import { SearchStationComponentContainer } from '../search/SearchStationComponentContainer';
import { SpecificEFencesDescription } from './SpecificEFencesDescription';

/** News that takes longer must not keep anybody from renting: it comes up when it is there. */
const PATIENCE_MS = 3000;

type News = { hasAnnouncements: boolean; isLoading: boolean; isNewMember: boolean | null };

/** Announcements come up by themselves once in each run of the app, unless the rider has had enough for today. */
function useAnnouncementModal({ hasAnnouncements, isLoading, isNewMember }: News) {
  const [isVisible, setIsVisible] = useState(false);
  const isAlreadyShown = useUserStore((state) => state.isAlreadyShowAnnouncementModal);
  const isCouponOffered = useAcquireCouponModalStore(({ acquireCoupon }) => acquireCoupon !== null);
  const isAlertOpen = useIsAlertOpen();
  /** Read from the phone; null until then. */
  const [isWantedToday, setIsWantedToday] = useState<boolean | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these changes is a reason to ask again
  useEffect(() => {
    let isLatest = true;
    const answer = (isRefused: boolean) => isLatest && setIsWantedToday(!isRefused);
    new AnnouncementShowStatus().getIsTodayNoShowAgain().then(answer, () => answer(false));
    return () => {
      isLatest = false;
    };
  }, [hasAnnouncements, isLoading, isAlreadyShown]);

  useEffect(() => {
    // Those for the rider's place come last.
    if (isLoading || !hasAnnouncements || !isWantedToday || isAlreadyShown || isNewMember === null) return;
    // They would hide it, and lead away from here.
    if (isCouponOffered || isAlertOpen) return;
    // The news would lie over the checklist or the gift.
    setIsVisible(!isNewMember);
    useUserStore.setState({ isAlreadyShowAnnouncementModal: true });
  }, [isLoading, hasAnnouncements, isWantedToday, isAlreadyShown, isNewMember, isCouponOffered, isAlertOpen]);

  const { isLate } = useIsLate(isLoading, PATIENCE_MS);
  useLoadingWhile(isLoading && !isLate && !isAlreadyShown && isWantedToday === true);
  return { isVisible: hasAnnouncements && isVisible, close: () => setIsVisible(false) };
}

type Props = {
  /** Of the areas that the rider has just pressed on the map. */
  specificEFenceTypes?: EFenceType[];
  /** Checklist or gift come up by themselves; null until that is known, and that the rider holds no machine. */
  isNewMember?: boolean | null;
  onSelectStation?: (type: MachineType, id: number) => void;
  onShowMenu?: () => void;
};

/** For riders without a machine: finding one, and what is new. */
export function IdleDashboardHeader({
  specificEFenceTypes = [],
  isNewMember = false,
  onSelectStation = () => {},
  onShowMenu = () => {},
}: Props) {
  const navigation = useAppNavigation();
  const [isSearching, setIsSearching] = useState(false);
  const { data: announcements, isLoading } = useLocalAnnouncements();
  const hasAnnouncements = announcements.length > 0;
  const modal = useAnnouncementModal({ hasAnnouncements, isLoading, isNewMember });

  return (
    <>
      <MapTopLayer isInFront={isSearching}>
        <SearchStationComponentContainer
          onShowMenu={onShowMenu}
          onSelectStation={onSelectStation}
          onSearchStation={(keyword) => setIsSearching(keyword !== '')}
        />
        {specificEFenceTypes.length > 0 ? (
          <SpecificEFencesDescription specificEFenceTypes={specificEFenceTypes} />
        ) : (
          hasAnnouncements && !isSearching && <TopAnnouncement announcements={announcements} navigation={navigation} />
        )}
      </MapTopLayer>
      <AnnouncementModalScreen visible={modal.isVisible} announcements={announcements} onClose={modal.close} />
    </>
  );
}
