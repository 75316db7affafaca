/*
 * Shows one mission's title, caption, last valid day and Markdown description in a sheet. The
 * sheet itself is rendered at all times; without a mission it merely gets no content.
 */
import { LabelValue } from '@/components/LabelValue';
import { Markdown } from '@/components/Markdown';
import type { UserFlexibleMission } from '@/models/userFlexibleMission';
import { DetailsSheet, SheetDivider, SheetHeading, SheetText, SheetTitle } from '../DetailsSheet';

/**
 * An `endDate` of "2030-01-31" is shown as "2030/01/31".
 */
function Details({ mission }: { mission: UserFlexibleMission }) {
  // The defaults cover attributes that are undefined; null would pass through.
  const { title = '', caption = '', description = '' } = mission.flexibleMission.descAttrs;
  return (
    <>
      <SheetTitle text={title} />
      <SheetText text={caption} />
      <SheetDivider />
      <SheetHeading text="挑戰說明" />
      <LabelValue label="有效期限" value={mission.endDate.replaceAll('-', '/')} />
      <SheetHeading text="詳細資訊" />
      <Markdown text={description} />
    </>
  );
}

type Props = { mission?: UserFlexibleMission | null; onClose: () => void };

/** The rules of a mission, for as long as there is one. */
export const MissionDetailsBottomSheet = ({ mission, onClose }: Props) => (
  <DetailsSheet onClose={onClose}>{mission && <Details mission={mission} />}</DetailsSheet>
);
