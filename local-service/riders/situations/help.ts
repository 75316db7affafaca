/*
 * Gives one rider a list of notifications that covers the tags and the forms a link can take,
 * including a link to a screen that does not exist, a text that is not valid JSON and an empty
 * object. Short rows are turned into full records when the rider is prepared.
 */
import type { NotificationDeepLink, NotificationRecord } from '@/models/records/notification';
import { daysFromNow } from '../../catalogue/coupons';
import type { Situations } from '../seeding';

/**
 * Without params the key is undefined and drops out when the link is turned into JSON, leaving
 * only the name.
 */
const goTo = (name: string, params?: Record<string, unknown>): NotificationDeepLink => ({
  type: 'screen',
  destination: { name, params },
});

/**
 * The last two places are optional. To give rest without a link, undefined has to stand in the
 * place of to.
 */
type Row = [
  tag: string,
  subject: string,
  subtitle: string,
  to?: NotificationDeepLink,
  rest?: Partial<NotificationRecord>,
];

/** Newest first: one of each tag, and of each way that a destination can be given. */
const notifications: Row[] = [
  ['approve_vehicle_driving_licence', '租車資格審核通過', '現在可以租借電動機車了。', goTo('PLAN_LIST_SCREEN')],
  ['discount', '週末騎乘八折', '點擊查看活動內容。', goTo('ANNOUNCEMENT_SCREEN', { id: '3' })],
  [
    'passport_most_expired',
    '校園證即將到期',
    '到期後將無法使用校園優惠，請於期限前重新申請，審核約需 1 至 2 個工作天。',
    { type: 'link', destination: 'https://example.com/passport' },
  ],
  ['admission_passport_expired', '錄取通知已到期', '請改用學生證申請。', goTo('NO_SUCH_SCREEN')],
  ['card_passport_expired', '學生證已到期', '請重新申請校園證。'],
  ['monthly_contract_most_expired', '月租方案即將到期', '別忘了續約。', undefined, { deepLink: '{broken' }],
  ['hourly_contract_most_expired', '時數方案即將到期', '還有 30 分鐘可用。', undefined, { publishDate: null }],
  ['monthly_contract_expired', '月租方案已到期', '感謝您的騎乘。', {}, { haveRead: true }],
  ['hourly_contract_expired', '時數方案已到期', '感謝您的騎乘。', goTo('PLAN_LIST_SCREEN'), { haveRead: true }],
  ['reject_vehicle_driving_licence', '租車資格審核未通過', '駕照照片不清楚。', undefined, { haveRead: true }],
  ['vehicle_driving_licence', '申請租車資格', '上傳駕照，騎乘電動機車。', undefined, { haveRead: true }],
  ['efence_outside', '已離開營運範圍', '只作為推播，不列入清單。'],
  ['efence_return', '已回到營運範圍', '只作為推播，不列入清單。'],
  ['efence_almost', '即將離開營運範圍', '只作為推播，不列入清單。'],
];

/**
 * Numbers and dates follow from the place in the list: the first row gets id 1, notificationId 101
 * and a date one day back, the next id 2, 102 and two days. So moving a row changes its id. As
 * rest is spread last, it can replace the link with broken text or set publishDate to null; an
 * empty object as link still counts as given and becomes '{}'.
 */
const recordOf = ([tag, subject, subtitle, to, rest]: Row, index: number): NotificationRecord => ({
  id: index + 1,
  notificationId: 101 + index,
  tag,
  subject,
  subtitle,
  deepLink: to ? JSON.stringify(to) : null,
  haveRead: false,
  mobileNotified: true,
  publishDate: daysFromNow(-index - 1),
  createdAt: daysFromNow(-index - 1),
  ...rest,
});

/** Reports and notifications. */
export const helpRiders: Situations = {
  Help: [
    {
      name: 'notified',
      about: 'notifications of every kind, seven of them unread; a tapped one is named by its place in the list',
      // The records are made here and not at load, so their dates count from the seeding.
      prepare: (_, rider) => {
        rider.notifications = notifications.map(recordOf);
      },
    },
  ],
};
