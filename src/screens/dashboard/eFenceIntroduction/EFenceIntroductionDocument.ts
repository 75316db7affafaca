/*
 * Holds the fixed texts and pictures that explain electronic fences: a title, an introduction and
 * one entry for each of four kinds of area.
 */
import disableLock from '@/styles/images/EFenceIntroduction/disable_lock.png';
import noThrottle from '@/styles/images/EFenceIntroduction/no_throttle.png';
import outside from '@/styles/images/EFenceIntroduction/outside.png';
import slowDown from '@/styles/images/EFenceIntroduction/slow_down.png';

export class EFenceIntroductionDocument {
  /**
   * Builds a new object on each read. The screen uses the title of an entry as its React key, so
   * no two entries may share one.
   */
  get content() {
    return {
      title: '什麼是電子圍籬？',
      introduction: '電子圍籬是 ravo 與當地機關合作設立區域。當滑板車進入時，可能會被限速或禁止停車，以確保道路安全。',
      specificEFences: [
        {
          icon: disableLock,
          title: '禁止臨停區',
          introduction: '您的車輛可正常行駛，但無法在此區域內臨時停車或結束行程。',
        },
        {
          icon: noThrottle,
          title: '空檔區',
          introduction:
            '電門無法加速，車輛無法在此區域行駛。請下車牽行至其他圍籬內，並按下「臨停/開機」鍵，以恢復騎乘。',
        },
        {
          icon: slowDown,
          title: '減速區',
          introduction: '進入減速區時，車輛將自動減速。離開後，請手動點擊「臨停/開機」鍵，以恢復正常騎乘。',
        },
        {
          icon: outside,
          title: '非營運區',
          introduction: '此區域不允許騎乘與停車，車輛已暫停運作。請將車輛牽回營運區，即可啟動車輛。',
        },
      ],
    };
  }
}
