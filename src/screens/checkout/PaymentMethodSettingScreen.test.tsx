import { ScreenNames as S } from '@/constants/screenNames';
import type { CoreInfoMeta } from '@/models/records/meta';
import { useUserStore } from '@/stores/userStore';
import { lostConnection, noAnswer } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { PaymentMethodSettingScreen } from './PaymentMethodSettingScreen';

const META = 'GET user-meta/get-self';
const SAVE = 'POST user-meta/save-self';
const BEGUN = { permission: false, usage: false, usageSurvey: null };

/** A service that loses the first write, or only its answer. */
async function open(isTaken: boolean) {
  const service: { coreInfo: CoreInfoMeta; writes: number } = { coreInfo: {}, writes: 0 };
  const opened = await openScreen(<PaymentMethodSettingScreen />, {
    rider: { id: 7 },
    answers: {
      [META]: () => [{ metaKey: 'core_info', metaValue: JSON.stringify(service.coreInfo) }],
      [SAVE]: ({ metaValue }: { metaValue: string }) => {
        const isFirst = ++service.writes === 1;
        if (!isFirst || isTaken) service.coreInfo = JSON.parse(metaValue);
        return isFirst ? (isTaken ? noAnswer() : lostConnection()) : {};
      },
    },
  });
  return { ...opened, service };
}

test('the record of the registration is written until the service has it, and waited for', async () => {
  const { service, moves } = await open(false);
  await press('略過');
  await pass(1000);
  expect(service.coreInfo).toEqual({ REGISTER_PROCESS: BEGUN });
  expect(moves).toEqual([[S.DETECT_DEVICE_BIND_SCREEN]]);
});

test('a record whose answer was lost is not begun again over finished steps', async () => {
  const { service } = await open(true);
  const finished = { REGISTER_PROCESS: { ...BEGUN, permission: true } };
  service.coreInfo = finished;
  await pass(60_000);
  expect([service.writes, service.coreInfo]).toEqual([1, finished]);
});

test('nobody waits longer than some seconds, and the next rider gets no record', async () => {
  const { answers, service, moves } = await open(false);
  answers[META] = lostConnection();
  await press('略過');
  expect(moves).toEqual([]);
  await pass(5000);
  expect(moves).toEqual([[S.DETECT_DEVICE_BIND_SCREEN]]);

  useUserStore.getState().reset();
  answers[META] = [];
  await pass(60_000);
  expect(service.writes).toBe(1);
});
