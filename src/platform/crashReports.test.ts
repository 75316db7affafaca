/*
 * Takes each hook out of the options that reach `Sentry.init` and calls it as the client would,
 * with the real `redact` behind it.
 */
import * as Sentry from '@sentry/react-native';
import { redact } from '@/utils/redact';
import { startCrashReports } from './crashReports';

test.each(['beforeSend', 'beforeBreadcrumb', 'beforeSendTransaction'] as const)(
  'what passes %s arrives, without its secrets',
  (hook) => {
    const init = jest.spyOn(Sentry, 'init');
    startCrashReports('https://key@reports.test/1', redact);
    const pass = init.mock.lastCall?.[0][hook] as (event: object, hint: object) => unknown;
    // Passed second, as the client does; the result must depend on the event alone.
    const hint = { originalException: new Error('x') };
    expect(pass({ message: 'GET x?access_token=sEcReT' }, hint)).toEqual({ message: 'GET x?access_token=[redacted]' });
  },
);
