/*
 * Loads what the rider is told: announcements, penalties, personal notices, terms and help
 * articles. Where the time matters, the cached entry keeps all records and `selecting` picks those
 * that run now, so a record that starts later is already there when its time comes.
 */
import { accountApi } from '@/api/accountApi';
import { nestApi } from '@/api/nestApi';
import { type AnnouncementType, announcementTypeNameMap } from '@/constants/announcementTypes';
import { instantOf, newestFirst, periodContains } from '@/models/period';
import { PersonalPushNotification } from '@/models/personalPushNotification';
import type { PenaltyRecord } from '@/models/records/account';
import type { AnnouncementRecord } from '@/models/records/announcement';
import { defineQuery } from './defineQuery';
import { rowsOf, rowsOrNone } from './rowsOf';

export type Announcement = Omit<AnnouncementRecord, 'announcementType'> & { announcementType: AnnouncementType };

/**
 * `hasOwn` rather than `in`, which would also accept inherited names such as `toString`.
 */
const isKnownType = (type: string): type is AnnouncementType => Object.hasOwn(announcementTypeNameMap, type);

async function fetchAnnouncement(): Promise<Announcement[]> {
  // A type the app doesn't know becomes `temporary`, so the announcement isn't lost.
  return (await rowsOf(nestApi.getAnnouncements())).map(({ announcementType: type, ...announcement }) => ({
    ...announcement,
    announcementType: isKnownType(type) ? type : 'temporary',
  }));
}

/** Those that are up now, newest first; the service's order within a second. */
export function getFinalAnnouncement(announcements: Announcement[] | null | undefined, now = new Date()) {
  // In whole seconds: starts at 5.1 s and 5.9 s both give 5, their difference is 0, and the stable
  // sort leaves them in order.
  const second = ({ startAt }: Announcement) => Math.floor(instantOf(startAt) / 1000);
  // `filter` makes a new array, so sorting doesn't reorder the cached one.
  return (announcements ?? [])
    .filter(({ startAt, endAt }) => periodContains([startAt, endAt], now))
    .sort((a, b) => second(b) - second(a));
}

export const useAnnouncements = defineQuery({
  key: ['announcement'],
  read: fetchAnnouncement,
  isQuiet: true,
}).selecting((announcements) => getFinalAnnouncement(announcements), { changesWithTime: true });

/** Suspensions that run now and can be lifted by paying, those already paid included. */
export function getRunningFines(penalties: PenaltyRecord[], now = new Date()) {
  // A suspension without a fine is left out, since paying can't end it.
  return penalties
    .filter(
      ({ type, fine, isRevoked, startingTime, endTime }) =>
        type === 'suspended' && fine > 0 && !isRevoked && periodContains([startingTime, endTime], now),
    )
    .map((penalty) => ({ ...penalty, isPaid: penalty.isSatisfied }));
}

/** All of them, also those that have ended or were lifted. */
export const useSelfPenalties = defineQuery({
  key: ['self', 'suspend', 'penalties'],
  read: () => rowsOf(accountApi.getSelfPenalties()),
  placeholder: [],
});

/**
 * Reads the same entry as `useSelfPenalties`. `now` is left out, so each run takes the current
 * time.
 */
export const useSelfSuspendPenalties = useSelfPenalties.selecting((penalties) => getRunningFines(penalties), {
  changesWithTime: true,
});

const { E_FENCE_OUTSIDE, E_FENCE_RETURN, E_FENCE_ALMOST } = PersonalPushNotification.getTags();
/**
 * `unknown[]` lets `includes` take a tag of any type.
 */
const E_FENCE_TAGS: unknown[] = [E_FENCE_OUTSIDE, E_FENCE_RETURN, E_FENCE_ALMOST];

/** Newest first, without the notices of areas left and entered. */
export const usePersonalPushNotifications = defineQuery({
  key: ['personalPushNotifications'],
  read: async () => {
    const notifications = await rowsOrNone(accountApi.getSelfPersonalPushNotifications());
    return newestFirst(notifications.filter(({ tag }) => !E_FENCE_TAGS.includes(tag)));
  },
  placeholder: [],
});

export const usePrivacyPolicy = defineQuery({
  key: ['contract'],
  // Both or nothing: if either request fails, there is no entry with half of the texts.
  read: async function fetchPrivaciesAndTerms() {
    const { data: privacies } = await accountApi.getPrivacies();
    const { data: terms } = await accountApi.getTerms();
    return { privacies, terms };
  },
});

/** Help-desk articles. */
export const useZendeskFAQByLabel = defineQuery({
  // A label of `undefined` and one of `null` share an entry.
  key: (label?: string | null) => ['zendesk', 'articles', label ?? null],
  read: async (label?) => {
    // Without a label no request is sent.
    if (!label) return [];
    const { results } = (await accountApi.getZendeskArticlesByLabel(label)).data;
    return (results ?? []).map((article) => ({ ...article, labelNames: article.label_names }));
  },
});
