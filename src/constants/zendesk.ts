/** Fixed ids of the help desk's account: statuses, request forms, fields and article labels. */
export const ZENDESK_CONFIG = {
  STATUSES: {
    NEW: 'new',
  },
  CUSTOM_STATUSES: {
    NEW: 6526701527695,
  },
  FORMS: {
    QUESTION_REPORT: 7791967683087,
    UNAUTHORIZED: 7040301979791,
  },
  FIELDS: {
    SUBJECT: 'subject',
    ANONYMOUS_REQUESTER_EMAIL: 'anonymous_requester_email',
    APP_VERSION: 6865749153807,
    CODE_PUSH_VERSION: 7792018747023,
    ENGINE_LICENSE_NUMBER: 6865749645967,
    RENTAL_LOG_ID: 6851020290319,
    ERROR_STATUS_CODE: 7039857481359,
    MOBILE_NUMBER: 10998058390799,
    EMAIL_FOR_CONTACT: 7039877951119,
  },
  FAQ_LABELS: {
    MONTHLY: 'common-about-monthly-ride-plan',
    HOURLY: 'common-about-hourly-ride-plan',
    COMMON_WHILE_RIDE: 'common-while-ride',
    COMMON_AMONG_USERS: 'common-among-users',
  },
} as const;

/** What a screen fills into the request form: field → value. */
export type QuestionParams = Record<string, string | number | null | undefined>;
