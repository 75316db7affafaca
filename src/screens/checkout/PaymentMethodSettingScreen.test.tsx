/*
 * Opens the registration's payment screen against a faked service, and follows what it writes to
 * the account's meta record and where it leads.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { CoreInfoMeta } from '@/models/records/meta';
import { lostConnection } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { PaymentMethodSettingScreen } from './PaymentMethodSettingScreen';

test('whoever opens the page has begun his registration, and waits for nothing to go on', async () => {
  let coreInfo: CoreInfoMeta = { askedForNotificationPermission: true };
  const metas = jest.fn(() => [{ metaKey: 'core_info', metaValue: JSON.stringify(coreInfo) }]);
  const { answers, moves } = await openScreen(<PaymentMethodSettingScreen />, {
    rider: { id: 7 },
    answers: {
      'GET user-meta/get-self': metas,
      'POST user-meta/save-self': ({ metaValue }: { metaValue: string }) => {
        // A save replaces what the next read returns, so the check below sees the merged record:
        // the flag from before must survive beside REGISTER_PROCESS.
        coreInfo = JSON.parse(metaValue);
        return {};
      },
    },
  });
  await pass(100);
  const REGISTER_PROCESS = { permission: false, usage: false, usageSurvey: null };
  expect(coreInfo).toEqual({ askedForNotificationPermission: true, REGISTER_PROCESS });
  // From here on reading fails, so the move to the device shows that skipping doesn't depend on
  // it.
  answers['GET user-meta/get-self'] = lostConnection();
  await press('略過');
  expect(moves).toEqual([[S.DETECT_DEVICE_BIND_SCREEN]]);
});
