/** Who rides, in the order in which the survey asks. */
export const USER_TYPES = {
  STUDENT_OR_STAFF: { key: 'STUDENT_OR_STAFF', value: '校園師生' },
  TOURIST: { key: 'TOURIST', value: '觀光遊客' },
  SURROUNDING_RESIDENT: { key: 'SURROUNDING_RESIDENT', value: '周遭居民/工作者' },
} as const;
export type UserType = keyof typeof USER_TYPES;

/** The record may come from a later version, with a type that this one has nothing for. */
export const isUserType = (key: string | null): key is UserType => key !== null && Object.hasOwn(USER_TYPES, key);
