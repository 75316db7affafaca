/** Where an old plan was ended for a new one that isn't bought yet. */
export const OLD_PLAN_HAS_ENDED = '您的舊方案已終止，新方案尚未購買，請重新付款以完成購買。';
/** Where nobody knows yet whether it was. */
export const OLD_PLAN_UNCONFIRMED = '尚未確認您的舊方案是否已終止，確認後才會購買新方案。';
