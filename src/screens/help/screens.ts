/*
 * Ties the names of the help screens to functions that import their modules, so a screen's code is
 * asked for when its loader is called, not when this map is read. `satisfies` checks the entries
 * yet keeps the exact keys in the type.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** Help centre, announcements and notifications. */
export const helpScreens = {
  [S.HELP_CENTER_SCREEN]: () =>
    import('./centre/HelpCenterScreenContainer').then((module) => module.HelpCenterScreenContainer),
  [S.QUESTION_REPORT_SCREEN]: () => import('./report/QuestionReport').then((module) => module.QuestionReport),
  [S.CUSTOMER_SERVICE_CHAT_BOT]: () =>
    import('./chat/CustomerServiceChatBotScreen').then((module) => module.CustomerServiceChatBotScreen),
  [S.ANNOUNCEMENT_SCREEN]: () =>
    import('./announcements/AnnouncementScreen').then((module) => module.AnnouncementScreen),
  [S.NOTIFICATION_SCREEN]: () =>
    import('./notifications/NotificationScreen').then((module) => module.NotificationScreen),
} satisfies ScreenLoaders;
