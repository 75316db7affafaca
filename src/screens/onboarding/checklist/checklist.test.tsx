/*
 * Plays the first visits of a new member to the map: checklist, campus pass, gift and the question
 * about notifications. openMap puts MapPart before a fake service that remembers the saved record,
 * so a test can read back what was stored, which events were tracked and where the rider was
 * moved. Faults are given as answers that replace the healthy ones, and mend brings those back.
 * Time is moved on by hand with pass, as much of the behaviour hangs on what has been answered by
 * when.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { setInternalErrorOpener, setNetworkTimeoutOpener } from '@/api/errorChain';
import { writeEntry } from '@/api/queryClient';
import { NoviceChecklistProcess } from '@/hooks/coreInfo/noviceChecklist';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import { endSession } from '@/hooks/queries/session';
import type { CoreInfoMeta, RegisterProcess } from '@/models/records/meta';
import type { UserInput } from '@/models/user';
import { getAuthorisation, requestAuthorisation } from '@/platform/reminders';
import { useLoadingStore } from '@/stores/loadingStore';
import { useUserActionRecorderStore } from '@/stores/userActionRecorderStore';
import { type Answers, doneButUnanswered, lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { testSheet } from '@/testing/sheetStandIn';
import { ACCOUNT_ID, signIn } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { nextSafetyInstruction, nextTutorial } from './checklistCards';
import { RegisterTodoBottomSheet } from './RegisterTodoBottomSheet';
import { useRegisterChecklist } from './useRegisterChecklist';

jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));
jest.mock('@/platform/reminders', () => ({ getAuthorisation: jest.fn(), requestAuthorisation: jest.fn() }));

const META = 'GET user-meta/get-self';
const SAVE = 'POST user-meta/save-self';
const RIDES = 'GET rental-logs/get-last-rental-log-by-account';
const CARDS = 'GET transaction-logs/get-card';
const PROFILE = 'GET accounts/get-user-profile';
const PASSPORT = 'GET account-apply/self-apply';
const HELD = 'GET user-coupons/self';
/**
 * The end of this path is the couponCode that openMap puts into the options; if one changes,
 * claims no longer find their answer.
 */
const CODE = 'POST coupons/acquire-by-code/GIFT';

/** The map, as far as it concerns new members. */
function MapPart() {
  // The same hook is read again inside the sheet. Here it decides whether the sheet comes up, and
  // isNewMember has to be exactly false for the announcement: undecided is not enough.
  const { isLoading, needShowRegisterChecklist, isNewMember } = useRegisterChecklist();
  const [isClosed, setIsClosed] = useState(false);
  return (
    <>
      {isNewMember === false && <Text>公告</Text>}
      <RegisterTodoBottomSheet
        isVisible={!isLoading && needShowRegisterChecklist && !isClosed}
        isLoading={isLoading}
        needShowRegisterChecklist={needShowRegisterChecklist}
        onClose={() => setIsClosed(true)}
      />
    </>
  );
}

/**
 * registration is spread last, so a test can override the finished steps as well as add to them.
 * The second argument marks the lessons as done or open.
 */
const registered = (registration: Partial<RegisterProcess> = {}, areLessonsDone = false): CoreInfoMeta => ({
  REGISTER_PROCESS: { permission: true, usage: true, usageSurvey: null, ...registration },
  NOVICE_CHECK_LIST_PROCESS: NoviceChecklistProcess.getProcesses(areLessonsDone),
});
const STUDENT = { usageSurvey: { userType: 'STUDENT_OR_STAFF' } } as const;
const TOURIST = { usageSurvey: { userType: 'TOURIST' } } as const;
/**
 * Neither claimed nor given up: the one state in which the gift is brought up.
 */
const OFFERED = { REGISTER_COUPON: { claimedCoupon: false, cancelClaimCoupon: false } };

const RIDER = { id: ACCOUNT_ID, selectedCreditCardId: 1 };

async function openMap(coreInfo: CoreInfoMeta, answers: Answers = {}, rider: UserInput = RIDER) {
  // Stands for the stored record. A save replaces the row and the next read returns it, whoever is
  // signed in, so a write that comes too late for one rider would show up for the next.
  const state = { rows: [{ metaKey: 'core_info', metaValue: JSON.stringify(coreInfo) }] };
  const healthy: Answers = {
    [META]: () => state.rows,
    [SAVE]: (row: (typeof state.rows)[0]) => {
      state.rows = [row];
      return {};
    },
    [RIDES]: [],
    [CARDS]: [{ id: 1, isValid: true }],
    [PASSPORT]: null,
    [CODE]: {},
    [PROFILE]: RIDER,
    'GET ravo-options': ['new_student_or_staff_coupon_gift', 'new_tourist_coupon_gift'].map((name) => ({
      name,
      value: JSON.stringify({ couponId: 5, couponCode: 'GIFT' }),
    })),
  };
  const events: unknown[] = [];
  // Keeps the payloads alone, in the order in which they were tracked.
  useUserActionRecorderStore.getState().setRecordAmplitudeEvent(({ data }) => events.push(data.payload));
  // Rides wait for the stations.
  writeEntry(STATIONS, { scooterStations: [{ id: 1 }], vehicleStations: [] } as never);
  // The answers of the test are spread last and win over the healthy ones.
  const opened = await openScreen(<MapPart />, { rider, answers: { ...healthy, ...answers } });
  await pass(1000);
  return {
    ...opened,
    events,
    // Writes the healthy answers over the faulty ones in the object that the service is using. The
    // record survives, since the handlers still read the same state.
    mend: () => Object.assign(opened.answers, healthy),
    stored: () => JSON.parse(state.rows[0]?.metaValue ?? '{}') as CoreInfoMeta,
  };
}

const isCovered = () => useLoadingStore.getState().loadingState.length > 0;
const LIST = '完成設定，領取騎乘優惠';

const openFailure = jest.fn();
setInternalErrorOpener(openFailure);
setNetworkTimeoutOpener(openFailure);

// At -1 the sheet is closed. With 'denied' the system counts as answered, so the question about
// notifications stays away unless a test sets 'undetermined'.
beforeEach(() => {
  testSheet.index = -1;
  jest.mocked(getAuthorisation).mockResolvedValue('denied');
});

describe('what can’t be read', () => {
  const FAULTS = {
    refused: refusal('FORBIDDEN', 403),
    'without an answer': () => noAnswer(),
    offline: () => lostConnection(),
  };
  // Four calls with three faults each make 12 cases.
  const cases = [META, RIDES, CARDS, PROFILE].flatMap((call) =>
    Object.entries(FAULTS).map(([fault, answer]) => [call, fault, answer] as const),
  );
  test.each(cases)('%s %s: neither lessons nor the ride, but another try', async (call, _, answer) => {
    // With the lessons done, the card is the one task that is in doubt. Once it can be read,
    // nothing is left to do, hence the 0 lessons expected at the end.
    const rider = call === CARDS ? registered({}, true) : registered();
    // A start by a link can find the account without its profile.
    const { mend } = await openMap(rider, { [call]: answer }, call === PROFILE ? {} : RIDER);
    // What follows has to hold after 20 s, also for the service that gives no answer: no loading
    // cover may be left hanging by then.
    for (let seconds = 0; seconds < 20; seconds++) await pass(1000);
    expect(isCovered()).toBe(false);
    expect(screen.getByText(LIST)).toBeOnTheScreen();
    expect(screen.queryByText('騎乘教學')).toBeNull();

    mend();
    await press('再試一次');
    expect(screen.queryByText('再試一次')).toBeNull();
    expect(isCovered()).toBe(false);
    // Whoever turns out to be ready is let go.
    expect(screen.queryAllByText('騎乘教學')).toHaveLength(call === CARDS ? 0 : 1);
  });

  test('a campus pass that can’t be read is not offered', async () => {
    // Unlike the four calls above, this one does not spoil the list: the lessons are shown, and
    // just the campus card is missing.
    await openMap(registered(STUDENT), { [PASSPORT]: refusal('FORBIDDEN', 403) });
    expect(screen.getByText('騎乘教學')).toBeOnTheScreen();
    expect(screen.queryByText('校園認證')).toBeNull();
  });
});

test.each([
  ['lessons', registered(), false],
  ['a gift', { ...registered({}, true), ...OFFERED }, false],
  ['nothing', registered({}, true), true],
])('announcements come up only where nothing else does: %s', async (_, coreInfo, mayComeUp) => {
  // The rider of the last row has finished the lessons and has no gift on offer, so neither
  // checklist nor gift stands in the way.
  await openMap(coreInfo);
  expect(screen.queryByText('公告') !== null).toBe(mayComeUp);
});

test('either answer to the campus pass settles it, and keeps what was stored meanwhile', async () => {
  const { stored } = await openMap({ ...registered(STUDENT, true), askedForNotificationPermission: true });
  await press('先不用');
  expect(screen.queryByText('校園認證')).toBeNull();
  // Compares the whole record: the new flag lies inside REGISTER_PROCESS, and the answer about
  // notifications beside it must survive the save.
  expect(stored()).toEqual({
    ...registered({ ...STUDENT, canceledApplyPassport: true }, true),
    askedForNotificationPermission: true,
  });
});

test('a press whose answer is not kept is told so', async () => {
  await openMap(registered(STUDENT, true), { [SAVE]: refusal('DOWN', 500) });
  // Opening the map has to stay silent, so that the one call counted below belongs to the press.
  expect(openFailure).not.toHaveBeenCalled();
  await press('先不用');
  expect(openFailure).toHaveBeenCalledTimes(1);
  expect(screen.getByText('校園認證')).toBeOnTheScreen();
});

test('riders from before the lessons have none to do, and get no record of them', async () => {
  // An empty record and no card: the list comes up, but with both lesson cards marked as done, and
  // nothing is written for them.
  const { stored } = await openMap({}, { [CARDS]: [] });
  expect(screen.getAllByText('已完成')).toHaveLength(2);
  expect(stored()).toEqual({});
});

test('the cards lead to the first open lesson, and from the end to the beginning', () => {
  // Takes the lessons in the order in which they are taught. The first one that is false is the
  // target, even if later ones are done; if none is false, it starts over with the first.
  const tutorial = (howToRide: boolean, advice: boolean, inspect: boolean) =>
    nextTutorial({ howToRide, advice, inspect });
  expect(tutorial(false, true, true)).toBe('NOVICE_TUTORIAL_MANIPULATE_DEMO_SCREEN');
  expect(tutorial(true, false, false)).toBe('NOVICE_TUTORIAL_RIDE_ADVICE_SCREEN');
  expect(tutorial(true, true, false)).toBe('NOVICE_TUTORIAL_VEHICLE_INSPECTION_SCREEN');
  expect(tutorial(true, true, true)).toBe('NOVICE_TUTORIAL_MANIPULATE_DEMO_SCREEN');
  expect(nextSafetyInstruction({ eFence: true, warningSection: false })).toBe('NOVICE_TUTORIAL_WARNING_SECTION_SCREEN');
  expect(nextSafetyInstruction({ eFence: true, warningSection: true })).toBe(
    'NOVICE_TUTORIAL_FORBID_RIDE_OUT_E_FENCE_SCREEN',
  );
});

describe('notifications', () => {
  test.each([
    ['authorised', 'granted'],
    ['denied', 'not_granted'],
  ] as const)('the phone is asked once for each account: %s', async (authorisation, answer) => {
    // With any other state the prompt ends before it tracks or asks something.
    jest.mocked(getAuthorisation).mockResolvedValue('undetermined');
    jest.mocked(requestAuthorisation).mockResolvedValue(authorisation);
    const { events, stored, unmount } = await openMap(registered({}, true));
    expect(events).toEqual([
      { event: 'push_notification_popup_show' },
      { event: 'push_notification_popup_pressed', answer },
    ]);
    unmount();
    // Starts again from the record that the first visit left behind. What it holds about the
    // question must be enough to keep the phone from being asked twice.
    const again = await openMap(stored());
    expect(again.events).toEqual([]);
    expect(requestAuthorisation).toHaveBeenCalledTimes(1);
  });

  test.each([
    ['refused', refusal('FORBIDDEN', 403)],
    ['down', refusal('DOWN', 500)],
    ['silent', noAnswer()],
  ])('nobody is asked before the answer can be kept, nor told of a service that is %s', async (_, answer) => {
    jest.mocked(getAuthorisation).mockResolvedValue('undetermined');
    const { events, writes } = await openMap(registered({}, true), { [SAVE]: answer });
    // Shows that the prompt got as far as its claim. Without this, the empty list of events would
    // also fit a prompt that had not begun.
    expect(writes()).toContain(SAVE);
    expect(events).toEqual([]);
    expect(openFailure).not.toHaveBeenCalled();
  });
});

describe('the gift', () => {
  const CLAIM = { STUDENT: '領取 5 分鐘折價券', TOURIST: '領取 9 折價券' };
  // A campus pass that is still open would keep the checklist up, and the gift waits behind it. So
  // the pass is settled here and the lessons are done.
  const openGift = (registration: Partial<RegisterProcess>, answers?: Answers) =>
    openMap({ ...registered({ ...registration, canceledApplyPassport: true }, true), ...OFFERED }, answers);

  test('a student keeps the map, a tourist goes on to the day pass', async () => {
    const student = await openGift(STUDENT);
    // The 5 is the couponId from the options in openMap.
    expect(student.events).toEqual([{ userType: 'STUDENT_OR_STAFF', couponId: 5, show: true }]);
    await press(CLAIM.STUDENT);
    await pass(500);
    expect(student.moves).toEqual([]);
    expect(screen.queryByText('單次散租')).toBeNull();
    expect(student.stored().REGISTER_COUPON).toEqual({ claimedCoupon: true, cancelClaimCoupon: false });
    // That question has time until the next visit.
    expect(student.stored().askedForNotificationPermission).toBeUndefined();
    // Taken down before the tourist's map opens, so that the searches below find one gift and not
    // two.
    student.unmount();

    const tourist = await openGift(TOURIST);
    await press(CLAIM.TOURIST);
    await pass(500);
    expect(tourist.moves).toEqual([['INTRO_HOURLY_RIDE_PLAN_SCREEN']]);
    expect(tourist.stored().REGISTER_COUPON?.claimedCoupon).toBe(true);
  });

  test('whoever has left the map by then is not moved', async () => {
    const { moves, stored, unmount } = await openGift(TOURIST);
    fireEvent.press(screen.getByText(CLAIM.TOURIST));
    // The map goes away half a second after the press. The 2 s after that give a late move the
    // time to show itself, while the claim must still be stored.
    await pass(500);
    unmount();
    await pass(2000);
    expect(moves).toEqual([]);
    expect(stored().REGISTER_COUPON?.claimedCoupon).toBe(true);
  });

  test('a claim that is answered after a change of rider leaves the next rider’s gift open', async () => {
    let answer = () => {};
    const { stored, unmount } = await openGift(TOURIST, {
      [CODE]: () =>
        new Promise((resolve) => {
          // Keeps the claim open until the test answers it, after the old rider has gone and the
          // next has signed in.
          answer = () => resolve({});
        }),
    });
    fireEvent.press(screen.getByText(CLAIM.TOURIST));
    await pass(500);
    await act(endSession);
    unmount();
    await act(() => signIn({ id: ACCOUNT_ID + 1 }));
    answer();
    await pass(2000);
    // Had the late answer been stored, claimedCoupon would be true here, as both riders share the
    // fake record.
    expect(stored().REGISTER_COUPON).toEqual(OFFERED.REGISTER_COUPON);
  });

  test('a claim that is done counts, also when its answer is lost', async () => {
    // Filled when the claim arrives, although its answer is lost. HELD is a function and so
    // returns the list as it is at the time of the call; couponId 5 is what ties the entry to the
    // gift.
    const held: object[] = [];
    const { moves, stored } = await openGift(TOURIST, {
      [CODE]: doneButUnanswered(() => held.push({ id: 1, couponId: 5 })),
      'GET coupons': [{ id: 5, name: '', discount: '{}' }],
      [HELD]: () => held,
    });
    fireEvent.press(screen.getByText(CLAIM.TOURIST));
    await pass(500);
    expect(screen.getByText('已領取')).toBeOnTheScreen();
    await pass(1500);
    expect(stored().REGISTER_COUPON?.claimedCoupon).toBe(true);
    expect(moves).toEqual([['INTRO_HOURLY_RIDE_PLAN_SCREEN']]);
  });

  test('it is claimed once, however often the rider presses', async () => {
    const { writes } = await openGift(TOURIST, {
      [CODE]: () => new Promise((resolve) => setTimeout(() => resolve({}), 3000)),
    });
    // The presses fall at 0, 900 and 1800 ms and the loop ends at 2700, before the first claim is
    // answered at 3000. So the later two meet a claim that is still under way.
    for (let presses = 0; presses < 3; presses++) {
      fireEvent.press(screen.getByTestId('main_confirm'));
      await pass(900);
    }
    await pass(3000);
    expect(writes().filter((call) => call === CODE)).toHaveLength(1);
  });

  test.each([
    ['COUPON_NOT_FOUND', '此優惠碼無效！'],
    ['NOT_AVAILABLE_DURATION', '此優惠碼不符合領取時間！'],
    ['NOT_MATCH_CONDITIONS', '您不符合優惠碼領取資格！'],
    ['OVER_OVERALL_COUNT', '慢了一步～優惠券已被領取完畢！'],
    ['ACQUIRED_BY_OTHERS', '慢了一步～優惠券已被領取完畢！'],
    ['OVER_PERUSER_COUNT', '此手機號碼已領取超過優惠券上限！'],
  ])('%s ends the offer', async (error, text) => {
    // The error comes inside an ordinary answer, not as a refusal. These six are final: the offer
    // is stored as given up, whereas the faults in the next test leave it open.
    const { stored } = await openGift(TOURIST, { [CODE]: { error } });
    await press(CLAIM.TOURIST);
    expect(screen.getByText(text)).toBeOnTheScreen();
    await press('知道了');
    expect(stored().REGISTER_COUPON).toEqual({ claimedCoupon: false, cancelClaimCoupon: true });
    // The record is closed, yet the gift is still on the screen after the message.
    expect(screen.getByText(CLAIM.TOURIST)).toBeOnTheScreen();
  });

  test.each<[string, Answers, number]>([
    ['no answer', { [CODE]: () => noAnswer() }, 1],
    ['another refusal', { [CODE]: refusal('FORBIDDEN', 403) }, 1],
    ['a gift without a code', { 'GET ravo-options': [] }, 0],
  ])('%s leaves it open, and a repeat works', async (_, answers, sent) => {
    // sent is the number of claims that may go out: 0 without a code, as there is nothing to send,
    // otherwise 1, so a claim without an answer is not sent a second time by itself.
    const { mend, moves, stored, writes } = await openGift(TOURIST, answers);
    await press(CLAIM.TOURIST);
    // For so long a claim without an answer is looked for.
    await pass(12_000);
    expect(writes().filter((call) => call === CODE)).toHaveLength(sent);
    expect(stored().REGISTER_COUPON).toEqual(OFFERED.REGISTER_COUPON);
    // The repeat has to read the options anew, or the gift without a code would still have none.
    mend();
    await press(CLAIM.TOURIST);
    await pass(1000);
    expect(moves).toEqual([['INTRO_HOURLY_RIDE_PLAN_SCREEN']]);
  });

  test('it is given up only after a question', async () => {
    const { stored } = await openGift(STUDENT);
    // Closing brings up a question first. Going back to the offer leaves the record as it was;
    // giving it up writes cancelClaimCoupon.
    await press('關閉');
    await press('查看優惠');
    expect(stored().REGISTER_COUPON).toEqual(OFFERED.REGISTER_COUPON);
    await press('關閉');
    await press('放棄');
    expect(stored().REGISTER_COUPON?.cancelClaimCoupon).toBe(true);
    expect(screen.queryByText('單次散租')).toBeNull();
  });
});
