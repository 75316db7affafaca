/*
 * Checks how the records of registration, coupon and novice checklist are read and changed when
 * they all live in one core info that is written whole. records builds a slow service in memory
 * and gives each of the three its own access to it, so that overlapping changes could overwrite
 * each other unless they are made in turn. The last cases pick the special offer nearest to the
 * rider.
 */
import type { CoreInfoReader, CoreInfoWriter } from '@/hooks/coreInfo/coreInfo';
import { NoviceChecklistProcess } from '@/hooks/coreInfo/noviceChecklist';
import { SentRegisterCoupon } from '@/hooks/coreInfo/registerCoupon';
import { FinishedRegisterProcess, stepAfterDeviceCheck } from '@/hooks/coreInfo/registerProcess';
import type { CoreInfoMeta } from '@/models/records/meta';
import { nearestSpecialOffer } from './useNearestLocationKeySpecialOffer';

/** The service: it takes the core info whole, and takes its time. */
function records(stored: CoreInfoMeta = {}) {
  const service = { stored };
  // Each access remembers the core info as it last read it, and a write builds on that memory. Had
  // two of them read {} at the same moment, the later write would drop the key that the earlier
  // one had added.
  const access = () => {
    let known: CoreInfoMeta = {};
    const read: CoreInfoReader = async (key) => {
      await Promise.resolve();
      known = service.stored;
      return known[key];
    };
    const write: CoreInfoWriter = async (key, value) => {
      // Put together before the wait, so anything stored during those 5 ms is overwritten.
      const whole = { ...known, [key]: value };
      await new Promise((resolve) => setTimeout(resolve, 5));
      service.stored = whole;
    };
    return { read, write };
  };
  const [one, two, three] = [access(), access(), access()];
  return {
    service,
    register: new FinishedRegisterProcess({
      readFinishedRegisterProcess: one.read,
      writeFinishedRegisterProcess: one.write,
    }),
    coupon: new SentRegisterCoupon({ readRegisterCoupon: two.read, writeRegisterCoupon: two.write }),
    checklist: new NoviceChecklistProcess(three.read, three.write),
  };
}

test('riders without records have nothing left to do', async () => {
  const { register, coupon, checklist, service } = records();
  await register.loadPreviousProcess();
  expect(stepAfterDeviceCheck(register)).toBe('DASHBOARD_SCREEN');
  expect(await coupon.getRegisterCoupon()).toEqual({ cancelClaimCoupon: true });
  // Without a checklist there is nothing to tick off, and finishing a lesson must not create one.
  await checklist.finishHowToRide();
  expect(service.stored).toEqual({});
});

// Permission comes before usage: as long as it is missing or false, that screen is next, even if
// usage is done.
test.each([
  [{ canceledApplyPassport: true }, 'REQUEST_PERMISSIONS_SCREEN'],
  [{ permission: false, usage: true }, 'REQUEST_PERMISSIONS_SCREEN'],
  [{ permission: true }, 'ONBOARD_INVESTIGATION_SCREEN'],
  [{ permission: true, usage: true }, 'DASHBOARD_SCREEN'],
])('%j leads to %s', async (REGISTER_PROCESS, step) => {
  const { register } = records({ REGISTER_PROCESS: REGISTER_PROCESS as never });
  await register.loadPreviousProcess();
  expect(stepAfterDeviceCheck(register)).toBe(step);
});

test('a new registration keeps what other parts of the app have noted', async () => {
  const before = { canceledApplyPassport: true, usageSurvey: { userType: 'TOURIST' } };
  const { register, service } = records({
    askedForNotificationPermission: true,
    REGISTER_PROCESS: before as never,
  });
  // Starting anew resets the steps and the survey, but canceledApplyPassport and the keys beside
  // the process stay.
  await register.initRegisterProcess();
  expect(service.stored).toEqual({
    askedForNotificationPermission: true,
    REGISTER_PROCESS: { canceledApplyPassport: true, permission: false, usage: false, usageSurvey: null },
  });
});

test('changes that meet do not undo each other, and whoever reads waits for them', async () => {
  const { register, coupon, checklist, service } = records();
  const started = register.initRegisterProcess();
  // None of these is awaited, so all of them are under way before the first write has landed.
  const others = [coupon.setClaimedCoupon(), checklist.initNoviceChecklistProcess(), checklist.finishEFence()];
  // The rider skips a page while the record is still being written.
  await register.loadPreviousProcess();
  // False and not undefined: the load has waited for the record that was still being written.
  expect(register.permission).toBe(false);
  await Promise.all([started, ...others]);
  expect(service.stored).toEqual({
    REGISTER_PROCESS: { permission: false, usage: false, usageSurvey: null },
    REGISTER_COUPON: { cancelClaimCoupon: true, claimedCoupon: true },
    NOVICE_CHECK_LIST_PROCESS: {
      tutorial: { howToRide: false, advice: false, inspect: false },
      safetyInstruction: { eFence: true, warningSection: false },
    },
  });
  const record = service.stored.NOVICE_CHECK_LIST_PROCESS as never;
  // One of the two safety lessons is done, hence 0.5.
  expect(NoviceChecklistProcess.getSafetyInstructionChecklistFinishStatus(record)).toEqual({
    isFinished: false,
    percent: 0.5,
  });
});

test('a failed change does not hold up the next', async () => {
  const { coupon, service } = records();
  const broken = new SentRegisterCoupon({
    readRegisterCoupon: () => Promise.reject(new Error('offline')),
    writeRegisterCoupon: async () => {},
  });
  const failure = broken.setClaimedCoupon();
  // Asked for before the failure has come out. If changes wait for one another, a rejected one
  // must still let the next begin.
  const next = coupon.initRegisterCoupon();
  await expect(failure).rejects.toThrow('offline');
  await next;
  expect(service.stored.REGISTER_COUPON).toEqual({ claimedCoupon: false, cancelClaimCoupon: false });
});

const HERE = { latitude: 24.8, longitude: 121 };
/**
 * A place so many kilometres north of the rider, at 111.2 km to a degree of latitude: at(5) lies
 * about 0.045 degrees away.
 */
const at = (km: number, localSpecialOfferEffectiveRadius?: number) => ({
  lat: HERE.latitude + km / 111.2,
  lng: HERE.longitude,
  effectiveRadius: 100,
  localSpecialOfferEffectiveRadius,
});
// In the first case the place 3 km away reaches only 2 km; those at 5 and 9 km both reach 10, and
// the nearer wins. The last case gives null although effectiveRadius is 100, so only the offer's
// own radius counts.
test.each([
  ['the nearest that reaches the rider', { far: at(9, 10), near: at(5, 10), nearest: at(3, 2) }, 'near'],
  ['one without a radius reaches everywhere', { unlimited: at(50), near: at(5, 2) }, 'unlimited'],
  ['the first of two at the same distance', { one: at(3, 5), other: at(3, 5) }, 'one'],
  ['none', { near: at(5, 2) }, null],
])('%s', (_, settings, key) => expect(nearestSpecialOffer(HERE, settings)).toBe(key));
