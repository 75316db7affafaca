/** What riders read for the service's refusal codes. The card issuer's own words follow the text of `PAYMENT_FAILED`. */
export const apiErrorMessages: Readonly<Record<string, string | undefined>> = {
  NO_RENTAL_LOG: '查無此租借紀錄，請聯繫客服。',
  ALREADY_PAID: '此租借已完成付款，可至騎乘記錄確認付款資訊。',
  CARD_NOT_FOUND: '抱歉！我們遇到一些狀況...\n\n預設卡片出現錯誤，請嘗試重新綁卡或選擇其他預設卡。',
  REMAINING_MINUTES_ALREADY_UPDATED: '抱歉！我們遇到一些狀況...\n\n此帳單已成功付款。',
  PAYMENT_FAILED: 'oops ! 我們收到來自您發卡行的訊息：\n\n',
  INVALID_TOKEN: '登入逾期，請重新登入。',
  VALIDATION_FAILED: '手機驗證碼輸入錯誤，請重新輸入驗證碼。',
};

/** What riders read for a refusal, where the screen has no words of its own. */
export const refusalText = (code: string | null) => apiErrorMessages[code ?? ''] ?? '未知錯誤，請聯繫客服';
