/**
 * Holds the texts and delays of the ride notices as plain data, listed by type; useNotification
 * schedules or cancels the whole list of a type. The delays count from the moment given at set-up,
 * or else from when the batch runs.
 */
const MINUTE_MS = 60_000;

export type NotificationType = 'FORGET_RETURN' | 'FORGET_RESERVATION' | 'FORGET_START';

export type RideReminder = {
  /**
   * Held ids are matched by inclusion, so no id may be part of another: a FORGET_RETURN_300 would
   * also pass for FORGET_RETURN_30.
   */
  id: string;
  delayMs: number;
  title: string;
  body: string;
  /** Where a notice can come late, this one is planned so much sooner: after the deadline it is worth nothing. */
  earlyMs?: number;
};

const TITLE = '來自 ravo 的關懷';

const ridingFor = (minutes: number): RideReminder => ({
  id: `FORGET_RETURN_${minutes}`,
  delayMs: minutes * MINUTE_MS,
  title: TITLE,
  body: `您已騎乘了 ${minutes} 分鐘，ravo 豆豆提醒騎乘小心。`,
});

export const RIDE_REMINDERS: Record<NotificationType, RideReminder[]> = {
  FORGET_RETURN: [30, 60, 90].map(ridingFor),
  FORGET_RESERVATION: [
    {
      id: 'FORGET_RESERVATION_ALMOST_FORGET_RESERVATION',
      delayMs: 4 * MINUTE_MS,
      earlyMs: MINUTE_MS,
      title: TITLE,
      body: '你預約的車輛剩 1 分鐘的取車時間，超過時間就要重新預約了，快點來喔',
    },
    {
      id: 'FORGET_RESERVATION_FORGET_RESERVATION',
      delayMs: 5 * MINUTE_MS,
      title: TITLE,
      body: '很抱歉，你預約的車輛已經超過取車時間，請重新借車',
    },
  ],
  FORGET_START: [
    {
      id: 'FORGET_START',
      delayMs: MINUTE_MS,
      title: TITLE,
      body: '您請按下【啟動車子】的按鈕，並開始騎乘。',
    },
  ],
};
