/** Where an old plan was ended for a new one that isn't bought yet. */
export const OLD_PLAN_HAS_ENDED = '您的舊方案已終止，新方案尚未購買，請重新付款以完成購買。';
