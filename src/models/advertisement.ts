/*
 * Narrows the advertisements in two separate ways, by display window and by audience. Neither
 * getter uses the other's result, so whoever needs both conditions has to combine them. The
 * audience getter asks `checkIsMatchForAudience` about each entry, and the carousel overrides just
 * that step.
 */
import type { AccountPassportApply } from './accountPassportApply';
import { periodContains } from './period';
import type { AdvertisementRecord } from './records/option';

type AudienceEntry = Record<string, unknown>;

type Given = {
  advertisements?: readonly AdvertisementRecord[] | null;
  nearestLocation?: string | null;
  selfPassportApply?: Pick<AccountPassportApply, 'isExistAccountPassport'> | null;
};

const AUDIENCE_TYPES = { location: 'location', appliedPassport: 'appliedPassport' } as const;
const REDIRECT_TYPES = { LINK: 'link', SCREEN: 'screen' } as const;

/**
 * An empty group passes, since `every` is true for an empty array. Null needs its own test because
 * its `typeof` is 'object' too.
 */
const isGroup = (group: unknown): group is AudienceEntry[] =>
  Array.isArray(group) && group.every((entry) => typeof entry === 'object' && entry !== null);

/** Which of the operator's advertisements are due, and for whom. */
export class AdvertisementManager {
  readonly advertisements: readonly AdvertisementRecord[];
  readonly nearestLocation: string | null;
  readonly selfPassportApply: Given['selfPassportApply'];

  constructor({ advertisements, nearestLocation, selfPassportApply }: Given = {}) {
    this.advertisements = advertisements ?? [];
    this.nearestLocation = nearestLocation ?? null;
    this.selfPassportApply = selfPassportApply ?? null;
  }

  static getAdvertisementRedirectTypes() {
    return REDIRECT_TYPES;
  }

  get audienceTypes() {
    return AUDIENCE_TYPES;
  }

  /**
   * With one of the dates missing there is no limit at all: an advertisement that starts tomorrow
   * and has no end is shown today.
   */
  get advertisementBetweenDisplayTime() {
    const now = new Date();
    // Nobody knows when one with an unreadable date is due: it never is.
    return this.advertisements.filter(
      ({ startAt, endAt }) => !startAt || !endAt || periodContains([startAt, endAt], now),
    );
  }

  get advertisementsByAudiences() {
    // '2' counts as 2; a missing or unreadable number becomes 0, since NaN would leave `sort`
    // without a usable order.
    const orderOf = ({ sortNumber }: AdvertisementRecord) => Number(sortNumber) || 0;
    return this.advertisements
      .filter(
        ({ audiences }) =>
          !audiences ||
          // One that is written wrongly is for nobody.
          (Array.isArray(audiences) &&
            audiences.some((group) => isGroup(group) && group.every((entry) => this.checkIsMatchForAudience(entry)))),
      )
      .sort((one, other) => orderOf(one) - orderOf(other));
  }

  checkIsMatchForAudience(entry: AudienceEntry): boolean {
    // Only the first key of an entry counts. An empty entry has no type and, like an unknown type,
    // excludes nobody.
    const [type, value] = Object.entries(entry)[0] ?? [];
    // While the place is unknown no location entry matches, not even one whose value is null.
    if (type === AUDIENCE_TYPES.location) return this.nearestLocation !== null && value === this.nearestLocation;
    if (type === AUDIENCE_TYPES.appliedPassport)
      return value === (this.selfPassportApply?.isExistAccountPassport ?? false);
    return true;
  }
}

/** On the map only the place counts. */
export class CarouselAdvertisementManager extends AdvertisementManager {
  override checkIsMatchForAudience(entry: AudienceEntry) {
    return Object.keys(entry)[0] !== AUDIENCE_TYPES.location || super.checkIsMatchForAudience(entry);
  }
}
