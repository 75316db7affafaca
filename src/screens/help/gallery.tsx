/*
 * Supplies the component gallery with help screen parts that are drawn from fixed props, with no
 * report sent and no announcement read.
 */
import { ScrollView } from 'react-native';
import type { Sample } from '@/components/gallery/sample';
import { type AnnouncementType, announcementTypeNameMap } from '@/constants/announcementTypes';
import { AnnouncementBannerImage } from './announcements/AnnouncementBannerImage';
import { QuestionReportSuccessContent } from './report/QuestionReportSuccessContent';

/**
 * Taken from the name map, so a type added there gets its banner here too. Object.keys yields
 * plain strings, hence the cast.
 */
const ANNOUNCEMENT_TYPES = Object.keys(announcementTypeNameMap) as AnnouncementType[];

/** Parts of these screens in states that are hard to reach. */
export const helpSamples: Sample[] = [
  {
    name: 'Announcement banners',
    group: 'help',
    render: () => (
      <ScrollView>
        {ANNOUNCEMENT_TYPES.map((type) => (
          <AnnouncementBannerImage
            key={type}
            announcementType={type}
            announcementTitle="一個比兩行還要長很多很多的公告標題"
          />
        ))}
      </ScrollView>
    ),
  },
  {
    name: 'Question report, sent',
    group: 'help',
    // Closing does nothing here, so the sample stays in view.
    render: () => <QuestionReportSuccessContent onClose={() => {}} />,
  },
];
