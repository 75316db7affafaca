/*
 * Runs the screens for leaving a plan against a fake service and checks what they send, show and
 * navigate to. A test opens a screen with a table of answers, moves the time on, presses buttons
 * by their visible text, and then reads the log of writes and the list of moves. Many tests change
 * the table halfway, which is how the service recovers, or a contract turns out to have ended,
 * while the page stays open. The recurring concern is that nothing is sent twice or ended unasked
 * when an answer is refused or lost.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { ScreenNames as S } from '@/constants/screenNames';
import { refundsLeft } from '@/hooks/mutations/refundLeft';
import { useMachinesStore } from '@/stores/machinesStore';
import { type Answers, lostConnection, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { PauseContractScreen } from '../next/PauseContractScreen';
import { UnfinishedPlanChanges } from '../UnfinishedPlanChanges';
import { ApplyContractRefundScreen } from './ApplyContractRefundScreen';
import { LiquidatedDamagesCheckoutScreen } from './LiquidatedDamagesCheckoutScreen';
import { TerminationContractScreen } from './TerminationContractScreen';
import { TerminationContractSurveyScreen } from './TerminationContractSurveyScreen';

const DAY_MS = 86_400_000;
/**
 * A moment relative to now as an ISO string: days(-5) is five days ago, days(25) is in 25 days.
 * Fixed dates would let the plan run out as the calendar moves on.
 */
const days = (count: number) => new Date(Date.now() + count * DAY_MS).toISOString();

const SURVEY = 'POST user-contracts/survey';
const END = 'POST user-contracts/terminate/41';
const CANCEL = 'POST user-contracts/cancel-auto-renew';
const DAMAGES = 'GET user-contracts/breach/41';
const SELF = 'GET user-contracts/self';

const CARD = { id: 1, accountId: ACCOUNT_ID, cardType: 1, lastFour: '4242', isValid: true };

/**
 * The plan of today and, below it, the old one. The deprecated flag sits inside the details text,
 * and the tests on closing the survey and on damages depend on it.
 */
const monthly = { id: 12, planMinutes: 300, isActive: true, isVisible: true, details: '{}' };
const oldRent = { id: 31, actualPayPrice: 299, details: '{"deprecated":true}' };

/**
 * Builds the answers for a rider whose contract 41 is active and running on the given plan. The
 * keys are method and path; others is spread last, so a test replaces a whole answer and not a
 * part of it.
 */
function service(plan: typeof monthly | typeof oldRent, others: Answers = {}): Answers {
  // A period of 30 days with five of them gone. The contract and its only activation share these
  // bounds, so the plan is current on whichever day the tests run.
  const ridePlanDuration = [days(-5), days(25)];
  const owned = {
    id: 41,
    contractId: 112,
    isActive: true,
    createdAt: days(-1),
    details: JSON.stringify({
      startTime: days(-5),
      endTime: days(25),
      activateDatas: [{ idx: 0, isPaid: true, isActivated: true, date: days(-5), ridePlanDuration, amount: 299 }],
    }),
    activateLogs: '[]',
  };
  // The terminate key below carries no contract id, while the log of writes shows the full path
  // with it. Tests therefore override the answer by the short key and count the calls by END.
  return {
    'GET user-contracts/take-self-effect': {
      activeUserContract: [owned],
      runningUserContract: [owned],
      activatedUserRidePlan: { id: 100, userContractId: 41, startDate: days(-5), endDate: days(25), ridePlan: plan },
    },
    [SELF]: [owned],
    'GET contracts': [{ id: 112, itemId: plan.id, paymentType: 'Monthly', details: '{}' }],
    'GET ride-plans': [plan],
    'GET rental-logs/get-rental-logs-by-account': [],
    'GET ravo-options': [
      {
        name: 'termination_contract_survey',
        value: JSON.stringify([
          { id: 1, key: 'wantToPause', text: '想暫停' },
          { id: 2, key: 'ridePlanMinutesIsNotSuitableForMe', text: '時數不適合' },
        ]),
      },
      { name: 'area_contract_mapping', value: '{"default":[112]}' },
    ],
    'POST user-contracts/terminate/': { terminatedUserContract: { id: 41 } },
    ...others,
  };
}

/**
 * Opens the survey with a request to end the plan. The answers given here override those of the
 * service.
 */
const openSurvey = (plan: typeof monthly | typeof oldRent, answers: Answers = {}) => {
  const route = {
    name: S.TERMINATION_CONTRACT_SURVEY_SCREEN,
    params: { terminationUserContract: true },
  } as const;
  return openScreen(<TerminationContractSurveyScreen route={route} />, { answers: service(plan, answers) });
};
/**
 * Finds the reason as a radio button by its text, so it also relies on the role that the row
 * declares.
 */
const choose = (text: string) => fireEvent.press(screen.getByRole('radio', { name: text }));

test('the answer is posted once, however often its consequence has to be tried', async () => {
  // The cancelling is refused at first, so the survey gets through but its consequence does not.
  const { writes, answers, bodyOf, moves } = await openSurvey(monthly, { [CANCEL]: { error: 'BUSY' } });
  await pass(3000);
  choose('時數不適合');
  await press('繼續');
  // The rider stays on the survey after the refusal, which is what makes a second press possible.
  expect(moves).toEqual([]);
  // The page reads the same table, so from here on the service accepts the cancelling without the
  // screen being opened anew.
  answers[CANCEL] = {};
  await press('繼續');
  // Two presses with an unchanged answer leave one post. The id in its body is that of the
  // activated plan's contract, as the request asks for an end.
  expect(writes().filter((call) => call === SURVEY)).toHaveLength(1);
  expect(bodyOf(SURVEY)).toEqual({
    id: 41,
    survey: { questions: { ridePlanMinutesIsNotSuitableForMe: true }, description: null },
  });
  expect(moves).toMatchObject([[S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { terminationUserContract: true }]]);
});

test('an end without an answer shows as unfinished, and goes on once the service has carried it out', async () => {
  // A lost connection is not a refusal: the service may or may not have cancelled the renewal, and
  // the page has to find out.
  const { answers, moves } = await openSurvey(monthly, { [CANCEL]: lostConnection() });
  await pass(3000);
  choose('時數不適合');
  await press('繼續');
  await pass(12_000);
  // Both facts are compared in one array, so a failure shows the notice and the moves together.
  expect([screen.queryByText('終止尚未完成，請再按一次。') !== null, moves]).toEqual([true, []]);
  // The contract now reads as cancelled although its call was never answered. No button is pressed
  // after this; the page moves on by asking again within five seconds.
  answers[SELF] = [{ id: 41, contractId: 112, isActive: true, details: '{"autoRenewCanceled":true}' }];
  await pass(5000);
  expect(moves).toMatchObject([[S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { terminationUserContract: true }]]);
});

test.each([
  ['an old plan', oldRent, S.MANAGE_PLAN_QUALIFICATION_SCREEN],
  ['a plan of today', monthly, S.ALTER_NEXT_RIDE_PLAN_SCREEN],
])('the close of the survey leads riders on %s back', async (_, plan, target) => {
  // The first column only fills the title of the test; the plan alone decides the target.
  const { moves } = await openSurvey(plan);
  await pass(3000);
  await press('關閉');
  expect(moves).toEqual([[target]]);
});

test('damages are agreed to as they are at the press', async () => {
  const route = { name: S.LIQUIDATED_DAMAGES_CHECKOUT_SCREEN, params: { userContractId: 41 } } as const;
  // The damages can't be read at first, so the page must not offer a payment, not even one of
  // nothing.
  const { answers, moves } = await openScreen(<LiquidatedDamagesCheckoutScreen route={route} />, {
    rider: { id: ACCOUNT_ID, selectedCreditCardId: 1, userCards: [CARD] },
    answers: service(oldRent, { 'GET transaction-logs/get-card': [CARD], [DAMAGES]: refusal('X') }),
  });
  await pass(3000);
  // Not read is not for free.
  expect(screen.queryByRole('button', { name: /付款/ })).toBeNull();
  answers[DAMAGES] = { liquidatedDamages: 300 };
  await press('再試一次');
  // The amount rises to 400 while the button still says 300. Pressing it must not count as
  // agreement to 400, so no move follows.
  answers[DAMAGES] = { liquidatedDamages: 400 };
  await press('付款 300 元');
  expect(moves).toEqual([]);
  await pass(1000);
  // The button has taken over the new amount, and only this press, made with 400 in sight, leads
  // on to the ending.
  await press('付款 400 元');
  expect(moves).toMatchObject([[S.TERMINATION_CONTRACT_SCREEN, { userContractId: 41 }]]);
});

test('damages that could not be read are not taken for none', async () => {
  const { answers, moves, writes } = await openSurvey(oldRent, { [DAMAGES]: refusal('X') });
  await pass(3000);
  // A reason is chosen first, so that the button below is disabled for the unread damages and not
  // for a missing answer. Its name also shows that the page is no longer waiting, as it would read
  // differently then.
  choose('想暫停');
  expect(screen.getByText('無法讀取違約金')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: '繼續' })).toBeDisabled();

  // Once the damages of 300 are known, the same button leads to the page that shows them. The
  // contract is still not ended at that point.
  answers[DAMAGES] = { liquidatedDamages: 300 };
  await press('再試一次');
  await press('繼續');
  expect(moves).toEqual([[S.LIQUIDATED_DAMAGES_CHECK_SCREEN, { userContractId: 41 }]]);
  expect(writes()).not.toContain(END);
});

test('a page without a word about damages doesn’t end the plan before they are known either', async () => {
  const route = { name: S.PAUSE_CONTRACT_SCREEN, params: { terminationUserContract: true } } as const;
  const { answers, moves } = await openScreen(<PauseContractScreen route={route} />, {
    answers: service(oldRent, { [DAMAGES]: refusal('X') }),
  });
  // By now the damages have been refused, so declining the pause must leave the rider on the page.
  await pass(3000);
  await press('不用了');
  expect(moves).toEqual([]);
  answers[DAMAGES] = { liquidatedDamages: 300 };
});

describe('ending a contract', () => {
  // Inside this helper press is the number of the rider's press and hides the imported function of
  // that name. The cast lets a test open the screen without one.
  const open = (press: number | undefined, answers: Answers = {}) => {
    const params = { userContractId: 41, press: press as number };
    const route = { name: S.TERMINATION_CONTRACT_SCREEN, params } as const;
    return openScreen(<TerminationContractScreen route={route} />, { answers: service(oldRent, answers) });
  };

  test('once for each press, however often the screen opens', async () => {
    // The numbers differ from test to test, because what is known of a press outlasts the screen;
    // a reused number would count as already handled.
    const first = await open(1001);
    await pass(1000);
    expect(first.writes()).toEqual([END]);
    expect(first.moves).toMatchObject([[S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, { terminationUserContract: true }]]);
    first.unmount();
    // The same press on a newly mounted screen sends nothing, yet still leads to the success page:
    // the outcome is remembered outside the component.
    const second = await open(1001);
    await pass(1000);
    expect(second.writes()).toEqual([]);
    expect(second.moves[0]?.[0]).toBe(S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN);
  });

  test('a refused card leads to the failure; without a press nothing ends', async () => {
    // The refusal is handed on as the reason, so the failure page can tell what went wrong.
    const refused = await open(1002, { 'POST user-contracts/terminate/': { error: 'PAYMENT_FAILED' } });
    await pass(1000);
    expect(refused.moves).toMatchObject([[S.FAILED_CHECKOUT_SCREEN, { reason: { error: 'PAYMENT_FAILED' } }]]);
    refused.unmount();
    // Without a press number the screen sends no ending but does move the rider away, so they are
    // not stuck on it.
    const unasked = await open(undefined);
    await pass(1000);
    expect(unasked.writes()).toEqual([]);
    expect(unasked.moves).toHaveLength(1);
  });

  test.each([
    ['ended', S.SUCCESSFUL_HANDLED_CONTRACT_SCREEN, false],
    ['stands', S.FAILED_CHECKOUT_SCREEN, true],
  ])('without an answer nothing is sent twice, and the page finds by itself that the contract %s', async (...row) => {
    // The first entry is only for the title. The last one is what the service will say of the
    // contract: inactive leads to success, active to failure.
    const [, target, isActive] = row;
    const opened = await open(isActive ? 1003 : 1004, { 'POST user-contracts/terminate/': lostConnection() });
    await pass(12_000);
    expect(screen.getByText(/尚未確認方案是否已終止/)).toBeOnTheScreen();
    // The service has still not said what became of the contract, so trying again must neither
    // move the rider nor send a second ending.
    await press('再試一次');
    expect(opened.moves).toEqual([]);
    // Only the list of contracts changes; the ending itself stays without an answer. The page has
    // to draw its conclusion from isActive.
    opened.answers[SELF] = [{ id: 41, contractId: 112, isActive, details: '{}', activateLogs: '[]' }];
    await pass(60_000);
    // One ending for the whole course, including the retry and the minute of waiting.
    expect(opened.writes()).toEqual([END]);
    expect(opened.moves.map(([name]) => name)).toEqual([target]);
  });
});

describe('money back', () => {
  // Opens the refund page on a monthly plan and returns once it has settled, so the tests can
  // press at once.
  const open = async (answers: Answers = {}) => {
    useMachinesStore.setState({ isAlreadyTakenMachines: true });
    const route = { name: S.APPLY_CONTRACT_REFUND_SCREEN, params: undefined } as const;
    const opened = await openScreen(<ApplyContractRefundScreen route={route} />, {
      answers: service(monthly, answers),
    });
    // Rides wait for the names of their stations.
    await pass(4000);
    return opened;
  };
  // Counts the endings of contract 41 only; tickets and the ending of a next contract don't add to
  // it.
  const endings = (writes: string[]) => writes.filter((call) => call === END).length;

  test('a plan that was ridden on is not ended for a refund that would be refused', async () => {
    // The bill is JSON text inside the ride, and its userContractId is what ties the ride to this
    // plan.
    const bill = JSON.stringify({ userContractId: 41 });
    const ride = { id: 5, lastRentalStartedAt: days(-1), lastRentalEndedAt: days(-1), bill };
    await open({ 'GET rental-logs/get-rental-logs-by-account': [ride] });
    expect(screen.queryByRole('button', { name: '送出' })).toBeNull();
    expect(screen.getByText('目前的方案不符合退訂資格。')).toBeOnTheScreen();
  });

  test('a cancelled request sends nothing; the next one is sent once, 5 seconds after its own press', async () => {
    const { writes } = await open();
    await press('送出');
    await pass(3000);
    await press('取消申請');
    await press('送出');
    // At least 6.5 seconds after the first press but only 3.5 after the second. A first request
    // that had survived its cancelling would have been sent by now, and the second is not due yet.
    await pass(3500);
    expect(endings(writes())).toBe(0);
    // With these 6 seconds the second press is 9.5 seconds old and past its 5, so exactly one
    // ending has gone out.
    await pass(6000);
    expect(endings(writes())).toBe(1);
    expect(screen.getByText('審核通過')).toBeOnTheScreen();
  });

  test('a ride that has begun since keeps its plan', async () => {
    const { writes, answers } = await open();
    // The ride starts after the page has opened and has no end. The rides known at opening would
    // still allow the refund, so this one has to be noticed after the press.
    answers['GET rental-logs/get-rental-logs-by-account'] = [{ id: 5, lastRentalStartedAt: days(0) }];
    await press('送出');
    await pass(12_000);
    expect(endings(writes())).toBe(0);
    expect(screen.getByText('租借中無法申請退訂，請先還車。')).toBeOnTheScreen();
  });

  // The two failures differ in what has already happened: in the first the contract still stands,
  // in the second it has ended and only the ticket failed, so the rider is sent to the staff.
  test.each([
    ['a refusal is shown as one', { 'POST user-contracts/terminate/': { error: 'TOO_LATE' } }, '申請未完成'],
    ['the plan has ended, and nobody was told to pay', { 'POST tickets.json': refusal('X', 500) }, '請聯絡客服'],
  ])('%s', async (_, answers, title) => {
    await open(answers);
    await press('送出');
    await pass(12_000);
    expect(screen.getByText(title)).toBeOnTheScreen();
  });

  test('the next contract and the pause end with the plan', async () => {
    const answers = service(monthly);
    const [running] = answers[SELF] as object[];
    // Starts on day 25, where the running contract ends, and lasts another 30 days.
    const next = { ...running, id: 42, details: JSON.stringify({ startTime: days(25), endTime: days(55) }) };
    const { writes } = await open({
      'GET user-contracts/take-self-effect': {
        ...(answers['GET user-contracts/take-self-effect'] as object),
        activeUserContract: [running, next],
      },
      'GET user-meta/get-self': [{ metaKey: 'resume_contract', metaValue: '{"contractId":112}' }],
    });
    await press('送出');
    await pass(8000);
    // Checks that the three writes are among those sent, in whatever order and beside others. Left
    // out, the next contract or the resuming of a paused one would outlive the refunded plan.
    expect(writes()).toEqual(
      expect.arrayContaining([END, 'POST user-contracts/terminate/42', 'DELETE user-meta/delete-self-by-key']),
    );
  });

  test('an ending that nobody can confirm: the page asks on, then the money is asked for', async () => {
    const { answers, writes } = await open({ 'POST user-contracts/terminate/': lostConnection() });
    await press('送出');
    await pass(20_000);
    expect(screen.getByText('尚未確認')).toBeOnTheScreen();
    // Asking again while nothing is known changes nothing on the page and, as the last check
    // shows, sends no second ending.
    await press('再查詢一次');
    expect(screen.getByText('尚未確認')).toBeOnTheScreen();
    // The contract now reads as ended, which lets the page go on to the ticket without a press.
    answers[SELF] = [{ id: 41, contractId: 112, isActive: false, details: '{}', activateLogs: '[]' }];
    await pass(5000);
    expect(screen.getByText('審核通過')).toBeOnTheScreen();
    // Filtering keeps the order, so this proves both that each was sent once and that the money
    // was asked for after the ending.
    expect(writes().filter((call) => call === END || call === 'POST tickets.json')).toEqual([END, 'POST tickets.json']);
  });

  test('the member page finishes what was cut short, and names the staff once', async () => {
    const told = { ticket: { subject: '', description: '' }, notice: { id: 41, contractTitle: '' } };
    const gone = { id: 41, contractId: 112, isActive: false, details: '{}', activateLogs: '[]' };
    // Each visit mounts the page anew over a contract that has already ended. What is kept in
    // refundsLeft carries over from one visit to the next.
    const visit = async (answers: Answers) => {
      const opened = await openScreen(<UnfinishedPlanChanges accountId={ACCOUNT_ID} />, {
        answers: service(monthly, { [SELF]: [gone], ...answers }),
      });
      await pass(10_000);
      return opened;
    };
    // Nothing has been kept yet, so an ended contract alone is no reason to ask for money.
    const first = await visit({});
    expect(first.writes()).toEqual([]);
    first.unmount();
    // Stands for a refund that was cut short after the ending and before its ticket was accepted.
    await refundsLeft.keep({ id: '41', userContractIds: [41], ...told }, ACCOUNT_ID);
    const second = await visit({ 'POST tickets.json': refusal('X', 503) });
    expect(screen.getByText('請聯絡客服')).toBeOnTheScreen();
    await press('確定');
    second.unmount();
    // The ticket fails again, but the rider has already been pointed to the staff and is not told
    // twice.
    const third = await visit({ 'POST tickets.json': refusal('X', 503) });
    expect(screen.queryByText('請聯絡客服')).toBeNull();
    third.unmount();
    // Two failures have not dropped the kept refund. The ticket goes through now, and it is the
    // only write because the contract needs no further ending.
    const last = await visit({});
    expect(screen.getByText('審核通過')).toBeOnTheScreen();
    expect(last.writes()).toEqual(['POST tickets.json']);
  });

  test('nobody loses the plan of the ride under way', async () => {
    await open();
    // The store changes from outside the page, so act is needed for the new state to be rendered
    // before the checks.
    act(() => useMachinesStore.setState({ scooters: [{ id: 5, accountId: ACCOUNT_ID }] as never }));
    expect(screen.queryByRole('button', { name: '送出' })).toBeNull();
    expect(screen.getByText(/租借中/)).toBeOnTheScreen();
  });

  test('whoever leaves in time has asked for nothing', async () => {
    const { writes, unmount } = await open();
    await press('送出');
    // Leaving the page within the 5 seconds works like cancelling: the waiting request goes with
    // it, and 10 seconds later still nothing has been sent.
    unmount();
    await pass(10_000);
    expect(endings(writes())).toBe(0);
  });
});
