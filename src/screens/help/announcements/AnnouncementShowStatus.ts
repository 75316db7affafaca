import { storage } from '@/platform/storage';
import { DateClass } from '@/utils/date';

/** Whether the rider has had enough of the announcements for today. It is the phone's, so it outlives a logout. */
export class AnnouncementShowStatus {
  readonly todayShowAgainKey = 'TODAY_NO_SHOW_AGAIN';

  async updateTodayNoShowAgainStatus(isNoShow: boolean) {
    if (isNoShow) await storage.setItem(this.todayShowAgainKey, new DateClass().YMD);
    else await storage.removeItem(this.todayShowAgainKey);
  }

  readTodayNoShowAgainStatus() {
    return storage.getItem(this.todayShowAgainKey);
  }

  async getIsTodayNoShowAgain() {
    return (await this.readTodayNoShowAgainStatus()) === new DateClass().YMD;
  }
}
