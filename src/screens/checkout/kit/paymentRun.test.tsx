/*
 * Plays whole payments on rendered checkouts against a fake service and checks where the rider
 * ends up and how often money was taken. Each table row runs for the subjects and the payment
 * method it allows: `visit` opens the checkout, `play` presses, leaves, pays or breaks the
 * connection, and `endOf` reads the last move. The mutable `service` object links the two sides,
 * since the answers read it on request and the tests change it between steps. It goes back to
 * `IDLE` before each test. A row that doesn't end in success is played on, to show that paying
 * still works and charges once.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { queryClient, writeEntry } from '@/api/queryClient';
import { EnvConfig } from '@/constants/environment';
import { ScreenNames as S } from '@/constants/screenNames';
import { STATIONS } from '@/hooks/fleet/machinePatches';
import { routeTo } from '@/navigation/screenParams';
import { openAddress } from '@/platform/links';
import { WebPage } from '@/platform/webPage';
import { giveBackLinePayTrade } from '@/services/linePayTrades';
import { useCheckoutContextStore } from '@/stores/checkoutContextStore';
import { useLoadingStore } from '@/stores/loadingStore';
import { fakeService, lostConnection, noAnswer } from '@/testing/fakeService';
import { openScreen } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { webPageAddress } from '@/utils/webHost';
import { SuspendedImposeFineCheckoutScreen } from '../fine/SuspendedImposeFineCheckoutScreen';
import { usePurchaseContractCheckoutAction } from '../kinds/planActions';
import { RideCheckoutScreen } from '../ride/RideCheckoutScreen';
import { CheckoutEntrance } from './CheckoutEntrance';
import { CheckoutFrame } from './CheckoutFrame';
import type { CheckoutAction } from './checkout';
import { pay } from './paymentRun';

jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));
/**
 * Jest lifts mock factories above the imports and accepts outer variables in them if their names
 * begin with "mock". The set is touched when `onAppActive` is called, not when the factory runs,
 * so a call made while modules load would come too early.
 */
const mockBackInApp = new Set<() => void>();
jest.mock('@/platform/appState', () => ({
  onAppActive: (listener: () => void) => {
    mockBackInApp.add(listener);
    return () => mockBackInApp.delete(listener);
  },
}));

const DAY = '2026-12-01T08:00:00Z';
const CARD = { id: 1, accountId: ACCOUNT_ID, cardType: 1, lastFour: '4242', isValid: true };
const TRADE = { rec_trade_id: 'T1', payment_url: 'https://pay' };

/** A service that counts what it charges. It may do its work and still not be heard. */
const IDLE = {
  charges: 0,
  /** Charged, and not in any list yet. */
  isBookedLate: false,
  isPaidElsewhere: false,
  isTradePaid: false,
  isOffline: false,
  rideCost: 30,
  /** The rider's coins. */
  points: 0,
  mode: 'answers',
};
/**
 * A copy, so that changing it leaves `IDLE` intact for the reset. The answers keep hold of this
 * one object, which is why the reset assigns into it and why a change reaches requests that are
 * already under way.
 */
const service = { ...IDLE };
/**
 * A payment made elsewhere leaves `charges` at 0, so a test can tell it from one that this app has
 * caused.
 */
const isPaid = () => service.charges > 0 || service.isPaidElsewhere;

const heard = (answer: () => unknown) => () => (service.isOffline ? lostConnection() : answer());

/**
 * The order of the steps decides what each mode means: what returns before `charges++` has taken
 * nothing, what returns after it has taken the money whatever the app hears. `isPaidOnce` is for
 * the ride and the fine, which turn down a second payment. A contract can be bought again, so a
 * request sent twice by mistake shows as 2 charges.
 */
function charging(isPaidOnce: boolean, receipt: () => object) {
  return async () => {
    // Long enough for a second press, or for the app to be closed.
    await new Promise((resolve) => setTimeout(resolve, service.mode === 'is slow' ? 8000 : 200));
    // Read after the delay: a request that was sent in time is still lost, uncharged, if the
    // connection has gone by then.
    if (service.isOffline) return lostConnection();
    if (service.mode === 'refuses')
      return { success: false, error: 'CARD_NOT_FOUND', result: { error: 'CARD_NOT_FOUND' } };
    if (service.mode === 'is deaf') return noAnswer();
    if (service.mode === 'is late') {
      // The app hears of a lost connection after 0.2 s, the charge follows at about 30.2 s. A look
      // before that finds nothing, though the money is still going to be taken.
      setTimeout(() => service.charges++, 30_000);
      return lostConnection();
    }
    if (isPaidOnce && isPaid()) return { success: false, error: 'ALREADY_PAID', result: { error: 'ALREADY_PAID' } };
    service.charges++;
    if (service.mode === 'is dumb') return noAnswer();
    if (service.mode === 'breaks off') {
      // Stays so until the test sets it back, so the looks that follow the lost answer fail as
      // well.
      service.isOffline = true;
      return lostConnection();
    }
    return { success: true, ...receipt() };
  };
}

const ride = () => ({
  id: 57,
  scootersInfoId: 3,
  lastRentalStartedAt: DAY,
  lastRentalEndedAt: DAY,
  cost: service.rideCost,
  isPaid: isPaid(),
  bill: JSON.stringify({ scooterRentalLogId: 57, imei: 'a', deviceType: '103pg', rentalCost: service.rideCost }),
});
const contract = (id: number) => ({
  id,
  contractId: 112,
  createdAt: `2026-12-0${id}T08:00:00Z`,
  details: '{}',
  activateLogs: '[]',
});
/**
 * One contract was there before the test: without a charge the list has id 1, after one charge ids
 * 1 and 2, the new one last. A payment must not take contract 1 for its own receipt, which is why
 * `pay` notes what was booked before. `isBookedLate` holds the list at id 1 although the charge is
 * made.
 */
const bought = () =>
  Array.from({ length: service.isBookedLate ? 1 : service.charges + 1 }, (_, index) => contract(index + 1));
const fine = () => ({
  id: 9,
  type: 'suspended',
  fine: 500,
  isRevoked: false,
  isSatisfied: isPaid(),
  startingTime: DAY,
  endTime: '2126-12-01T08:00:00Z',
});

/**
 * Opening a trade takes no money, except in the mode "breaks off"; otherwise the charge comes with
 * `payOnPage`. Each trade has the same id and address, so tests tell a second trade from a
 * reopened page by counting requests with `tradesOf`.
 */
const openTrade = heard(() => {
  if (service.mode === 'is deaf') return noAnswer();
  if (service.mode === 'refuses') return { success: false, error: 'BUSY', result: { error: 'BUSY' } };
  if (service.mode !== 'breaks off') return { success: true, ...TRADE, result: TRADE };
  // What costs nothing is done at once, and needs no page.
  service.charges++;
  service.isOffline = true;
  return lostConnection();
});
/**
 * Entries wrapped in `heard` fail while the service is offline, and `charging` looks at that
 * itself. The cards, contracts and coupons go on answering, so an offline case is about what was
 * paid.
 */
const answers = {
  'GET transaction-logs/get-card': [CARD],
  'GET rental-logs/get-rental-logs-by-account': heard(() => [ride()]),
  'GET user-contracts/self': heard(bought),
  'GET contracts': [],
  'GET coupons': [],
  'GET user-coupons/self': [],
  'GET account-penalty/self': heard(() => [fine()]),
  'GET payment-records/self/T1': heard(() => ({
    id: 1,
    tradeType: 'Ride',
    details: '{}',
    isSuccess: service.isTradePaid,
  })),
  'POST scooters-infos/checkout-with-creditcard': charging(true, () => ({ result: { amount: 30 } })),
  'POST scooters-infos/checkout-with-line-pay': openTrade,
  'POST contracts/purchase-with-creditcard/112': charging(false, () => ({ createdUserContract: bought().at(-1) })),
  'POST contracts/purchase-with-line-pay/112': openTrade,
  'POST account-penalty/impose-fine/9': charging(true, () => ({})),
};

const FAILED = S.FAILED_CHECKOUT_SCREEN;

/**
 * Stands in for a purchase screen with nothing but the frame and the two ways out that `endOf`
 * recognises. The comma after `Receipt` is needed in a TSX file, where the type parameter would
 * otherwise be read as a tag.
 */
const Paying = <Receipt,>({ action }: { action: CheckoutAction<Receipt> }) => (
  <CheckoutFrame
    action={action}
    header={{ title: '購買', faq: 'CONTRACT' }}
    fields={[]}
    confirm={{ text: '付款', payload: {} }}
    next={{
      paid: (receipt) => routeTo(S.SUCCESSFUL_PURCHASE_CONTRACT_SCREEN, { userContract: receipt as never }),
      refused: () => routeTo(FAILED),
    }}
  />
);

function Purchase() {
  return <Paying action={usePurchaseContractCheckoutAction({ contractId: 112 })} />;
}

/**
 * The ids here have to agree with the answers above: ride 57, contract 112 and fine 9.
 */
const SUBJECTS = {
  ride: () => (
    <RideCheckoutScreen
      route={{
        name: S.RAVO_CHECKOUT_SCREEN,
        params: { rentalLogId: 57, machineType: 'SCOOTER', isIgnorableToTakePhoto: true },
      }}
    />
  ),
  purchase: () => (
    <CheckoutEntrance subject="contract/112">
      <Purchase />
    </CheckoutEntrance>
  ),
  fine: () => (
    <SuspendedImposeFineCheckoutScreen
      route={{ name: S.SUSPENDED_IMPOSE_FINE_CHECKOUT_SCREEN, params: { suspendedId: 9 } }}
    />
  ),
};

type Subject = keyof typeof SUBJECTS;

/**
 * Also serves as `reopen`, so it must not reset `service` or the stores: what an earlier visit
 * left there is what many cases are about. The answers are spread into a new object, so a case
 * that overwrites one for its visit leaves the shared table alone.
 */
async function visit(subject: Subject, method: string) {
  const rider = { id: ACCOUNT_ID, selectedCreditCardId: 1, userCards: [CARD], points: service.points };
  // Rides don't wait for the map.
  writeEntry(STATIONS, { scooterStations: [{ id: 1 }] } as never);
  const meta = [{ metaKey: 'payment_method', metaValue: method, createdAt: DAY }];
  const opened = await openScreen(SUBJECTS[subject](), {
    rider,
    answers: { ...answers, 'GET user-meta/get-self': meta },
  });
  await wait(4000);
  givePrime();
  return opened;
}

/** LINE Pay's page answers. */
function givePrime() {
  // Without a web page on the screen the list is empty and nothing is sent, so card payments can
  // go through the same helper.
  const [page] = screen.UNSAFE_queryAllByType(WebPage);
  const data = JSON.stringify({ messageType: 'PRIME_RESULT', data: { prime: 'P' } });
  act(() => page?.props.onMessage({ nativeEvent: { data, url: webPageAddress('getLinePayPrime') } }));
}

/**
 * Matches the bare label as well as one with an amount, such as "付款 30 元", but not the button that
 * asks for the result again, which begins differently.
 */
const payButton = () => screen.getByRole('button', { name: /^付款/ });

beforeEach(() => {
  EnvConfig.WEB_HOST = 'https://web.example';
  Object.assign(service, IDLE);
  giveBackLinePayTrade('T1');
  jest.spyOn(console, 'info').mockImplementation(() => {});
});

/** A press while the service behaves so. */
function during(mode: string, ms?: number) {
  // The mode outlasts the press, so later requests in the same case meet it too until something
  // sets another one.
  return async () => {
    service.mode = mode;
    await press(ms);
  };
}

type Visit = Awaited<ReturnType<typeof visit>>;
/** 'told': of an earlier purchase. */
type End = 'success' | 'failure' | 'told';
/**
 * No move means that the rider is still at the checkout: either told of an earlier purchase or, as
 * undefined, with nothing decided. A screen that the pattern doesn't know counts as failure, so an
 * unexpected move can't pass for a success.
 */
const endOf = ({ moves }: Visit): End | undefined => {
  const name = moves.at(-1)?.[0];
  if (!name) return screen.queryByText(/你已購買過此方案/) ? 'told' : undefined;
  // A fine that is paid already is told of with its record.
  return /^SUCCESS|^LINE_PAY|_DETAILS_/.test(name) ? 'success' : 'failure';
};

/** Screens are rendered when time stands still: once for the outcome, once for the move that follows it. */
const wait = async (ms = 20_000) => {
  await pass(ms);
  await pass(100);
};
const press = async (ms?: number) => {
  givePrime();
  fireEvent.press(payButton());
  await wait(ms);
};

/** LINE Pay asks for another amount then, on another page. */
const chooseCoupon = () => useCheckoutContextStore.getState().noteCouponChosen();
/**
 * Counts the trades asked for in one visit. An earlier visit's requests don't count, so 0 after a
 * press means that the page from before was used again.
 */
const tradesOf = ({ writes }: Visit) => writes().filter((call) => /line-pay/.test(call)).length;

const comeBack = async () => {
  for (const listener of mockBackInApp) listener();
  await wait();
};
/** The phone keeps what it has stored, and nothing else. */
const closeApp = async ({ unmount }: Visit) => {
  // The wait lets a request under way come to its end before storage is read. The copy is taken
  // before the memory is cleared, and the returned function writes it back. Resetting the store
  // also ends the visit that `look` compares tries with, which is why a purchase is "told"
  // afterwards and not shown as a receipt.
  unmount();
  await wait();
  const stored = await AsyncStorage.multiGet(await AsyncStorage.getAllKeys());
  queryClient.clear();
  useCheckoutContextStore.getState().reset();
  return () => AsyncStorage.multiSet(stored as [string, string][]);
};
const payOnPage = () => {
  // Charge and trade record change together, as `lookFor` asks for both. A case that needs them
  // apart sets them itself.
  service.charges++;
  service.isTradePaid = true;
};

async function payElsewhere() {
  service.isPaidElsewhere = true;
  await press();
}

const lookAgain = async () => {
  fireEvent.press(screen.getByRole('button', { name: '重新查詢付款結果' }));
  await wait();
};
/** So long an unanswered request may still be carried out. */
const waitAMinute = async () => {
  // By now the usual 20 s have passed since the press. With the 60 s below the request is more
  // than a minute old, and the page may decide.
  expect(screen.getByText(/尚未確認付款結果/)).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^付款/ })).toBeNull();
  await wait(60_000);
};

/**
 * Without `subjects` a row runs for all that the method offers. `play` returns the visit whose end
 * counts, or nothing if that is the first one. An `end` of undefined expects the rider to be still
 * at the checkout.
 */
type Case = {
  happens: string;
  subjects?: Subject[];
  /** From the press on: `reopen` shows the checkout again. */
  play: (first: Visit, reopen: () => Promise<Visit>) => Promise<unknown>;
  end: End | undefined;
  charges: number;
};

/** What can be bought again is no receipt on a later visit. */
const PAID_ONCE_OR_TOLD: Pick<Case, 'subjects' | 'end'>[] = [
  { subjects: ['ride', 'fine'], end: 'success' },
  { subjects: ['purchase'], end: 'told' },
];

const BY_CARD: Case[] = [
  { happens: 'is refused', play: during('refuses'), end: 'failure', charges: 0 },
  { happens: 'is charged without an answer', play: during('is dumb'), end: 'success', charges: 1 },
  {
    happens: 'is neither charged nor answered',
    play: async () => {
      await during('is deaf')();
      await waitAMinute();
    },
    end: 'failure',
    charges: 0,
  },
  {
    happens: 'is charged long after the connection broke',
    // At 20 s the payment is unconfirmed, at about 30 s it is charged, and by 80 s it has been
    // found. Giving up at the lost connection would invite a second payment.
    play: async () => {
      await during('is late')();
      await waitAMinute();
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is charged, and the connection is lost',
    play: async (first) => {
      await during('breaks off', 60_000)();
      expect(first.moves).toEqual([]);
      expect(screen.queryByRole('button', { name: /^付款/ })).toBeNull();
      service.isOffline = false;
      fireEvent.press(screen.getByRole('button', { name: '重新查詢付款結果' }));
      await wait();
    },
    end: 'success',
    charges: 1,
  },
  ...PAID_ONCE_OR_TOLD.map((row) => ({
    happens: 'is charged while the app is closed',
    // Closed about 150 ms after the press, while the service takes 200 ms: the charge falls into
    // the wait in `closeApp`, and no page hears the answer. The stored try has to lead to it.
    play: async (first: Visit, reopen: () => Promise<Visit>) => {
      await press(50);
      const turnOn = await closeApp(first);
      await turnOn();
      return reopen();
    },
    charges: 1,
    ...row,
  })),
  {
    happens: 'is pressed twice',
    // No time passes between the two presses, so the second one comes before the first has had any
    // effect on the service.
    play: async () => {
      fireEvent.press(payButton());
      await press();
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is booked only when the rider is on the same page again',
    subjects: ['purchase'],
    // The store isn't reset between the visits, so the try still belongs to the current one and
    // its receipt shows as a success. After `closeApp` the same purchase would be "told".
    play: async (first, reopen) => {
      service.isBookedLate = true;
      await during('is dumb')();
      first.unmount();
      const again = await reopen();
      expect(endOf(again)).toBeUndefined();
      service.isBookedLate = false;
      await lookAgain();
      return again;
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is tried again once it is sure that nothing was paid',
    // Being old is not enough to call a try undone: a look must have got through as well. Once it
    // does, `look` forgets the try and, since it is of the same visit, reports it as unanswered,
    // which leads to the failure page.
    play: async (first, reopen) => {
      await during('is deaf', 1000)();
      first.unmount();
      service.isOffline = true;
      const again = await reopen();
      await wait(80_000);
      // A minute is over, but nobody could ask.
      expect(endOf(again)).toBeUndefined();
      service.isOffline = false;
      await lookAgain();
      return again;
    },
    end: 'failure',
    charges: 0,
  },
  {
    happens: 'is left before anything was sent',
    // The press has only begun its reads when the page goes. `pay` asks `isHere` once more before
    // it notes and sends anything, so nothing reaches the service.
    play: async (first, reopen) => {
      fireEvent.press(payButton());
      first.unmount();
      await wait();
      return reopen();
    },
    end: undefined,
    charges: 0,
  },
  {
    happens: 'is still under way when the rider comes back and presses',
    // The second press comes some 4 s after the first, whose charge falls at 8 s. It has to find
    // the noted try and wait for it; for a purchase a second request would be charged as well.
    play: async (first, reopen) => {
      await during('is slow', 50)();
      first.unmount();
      const again = await reopen();
      await press();
      return again;
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'has been made elsewhere meanwhile',
    subjects: ['ride', 'fine'],
    play: payElsewhere,
    end: 'success',
    charges: 0,
  },
  {
    happens: 'would take another card, chosen since on another phone',
    subjects: ['purchase', 'fine'],
    // The page has shown card 1, and the profile names card 2 by the time of the press. Card 1 is
    // still in the list, yet that doesn't suffice for these subjects: the rider has to press
    // again.
    play: async ({ answers: now }) => {
      now['GET transaction-logs/get-card'] = [CARD, { ...CARD, id: 2 }];
      now['GET accounts/get-user-profile'] = { id: ACCOUNT_ID, selectedCreditCardId: 2 };
      await press();
    },
    end: undefined,
    charges: 0,
  },
];

const BY_LINE_PAY: Case[] = [
  { happens: 'is refused', play: during('refuses'), end: 'failure', charges: 0 },
  {
    happens: 'is made, and no link leads back',
    play: async () => {
      await press();
      payOnPage();
      await comeBack();
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is booked a little after the rider is back',
    play: async () => {
      await press();
      for (const listener of mockBackInApp) listener();
      await pass(4000);
      payOnPage();
      await wait();
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is booked long after its own link has led back',
    // More than a minute has gone by, and the page must still be asking: the payment is to show
    // within the 4 s after it is booked.
    play: async (first, reopen) => {
      await press();
      first.unmount();
      const again = await reopen();
      await wait(60_000);
      expect(screen.getByText(/請勿重複付款/)).toBeOnTheScreen();
      payOnPage();
      await wait(4000);
      return again;
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is booked long after the rider has pressed again, which opens the same page',
    play: async (first, reopen) => {
      await press();
      first.unmount();
      const again = await reopen();
      await press();
      expect(openAddress).toHaveBeenCalledTimes(2);
      expect(tradesOf(again)).toBe(0);
      payOnPage();
      await wait();
      return again;
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is made on its page after another try was refused',
    // The refused try forgets its own note and no other, so the first page, still open and then
    // paid, is found on the next visit.
    play: async (first, reopen) => {
      await press();
      first.unmount();
      chooseCoupon();
      const second = await reopen();
      await during('refuses')();
      expect(endOf(second)).toBe('failure');
      payOnPage();
      return reopen();
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'has its page blocked at first',
    // A page that failed to open keeps its address in the state, so the second press tries the
    // same one and asks for no new trade.
    play: async (first) => {
      jest.mocked(openAddress).mockRejectedValueOnce(new Error('blocked'));
      await press();
      await press();
      expect(jest.mocked(openAddress).mock.calls).toEqual([[TRADE.payment_url], [TRADE.payment_url]]);
      expect(tradesOf(first)).toBe(1);
    },
    end: undefined,
    charges: 0,
  },
  {
    happens: 'is given up on a page that then takes nothing more, and made on another one',
    // The first press asks for a trade, the second opens its page again and uses up the address,
    // and the third has to ask for another trade. Hence the count goes 1, 1, 2.
    play: async (first) => {
      await press();
      await comeBack();
      expect(screen.getByText('使用 LINE Pay 付款')).toBeOnTheScreen();
      await press();
      await comeBack();
      expect(tradesOf(first)).toBe(1);
      await press();
      expect(tradesOf(first)).toBe(2);
      payOnPage();
      await comeBack();
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is booked, but for its record, while its own link covers the page',
    subjects: ['purchase'],
    play: async (first, reopen) => {
      await press();
      first.cover();
      first.answers['GET payment-records/self/T1'] = '';
      service.charges++;
      await wait();
      first.unmount();
      service.isTradePaid = true;
      return reopen();
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is asked for without an answer',
    // By card this would take a minute to settle. Here no page has opened on which anybody could
    // have paid, so the first look that gets through frees the button.
    play: async () => {
      await during('is deaf')();
      expect(payButton()).toBeEnabled();
    },
    end: undefined,
    charges: 0,
  },
  {
    happens: 'costs nothing, and is done while the connection breaks off for some seconds',
    play: async () => {
      await during('breaks off', 5000)();
      service.isOffline = false;
      await wait();
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is given up twice after its own link has led back, and made on another page',
    play: async (first, reopen) => {
      await press();
      first.unmount();
      const again = await reopen();
      await press();
      await comeBack();
      await press();
      expect(tradesOf(again)).toBe(1);
      payOnPage();
      await comeBack();
      return again;
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is given up, and made by card',
    // The method in the store wins over the one that `visit` hands in with the rider's settings.
    // The unpaid page doesn't hold up the card, and the count of 1 shows that it wasn't opened
    // again.
    play: async (first, reopen) => {
      await press();
      first.unmount();
      useCheckoutContextStore.getState().setCheckoutPaymentMethod('creditCard');
      const again = await reopen();
      await press();
      expect(openAddress).toHaveBeenCalledTimes(1);
      return again;
    },
    end: 'success',
    charges: 1,
  },
  {
    happens: 'is left on a page that asks for the amount of then',
    subjects: ['ride'],
    // The ride costs 20 now, but the next press would open the page that was made for 30, so the
    // button has to go on naming 30.
    play: async (first, reopen) => {
      await press();
      first.unmount();
      service.rideCost = 20;
      const again = await reopen();
      expect(screen.getByRole('button', { name: '付款 30 元' })).toBeEnabled();
      return again;
    },
    end: undefined,
    charges: 0,
  },
  {
    happens: 'would be dearer, since coins were spent on another phone',
    subjects: ['ride'],
    play: async (first, reopen) => {
      first.unmount();
      service.points = 20;
      const again = await reopen();
      again.answers['GET accounts/get-user-profile'] = { id: ACCOUNT_ID, points: 0, selectedCreditCardId: 1 };
      await press();
      expect(tradesOf(again)).toBe(0);
      return again;
    },
    end: undefined,
    charges: 0,
  },
  {
    happens: 'is asked for without a connection',
    play: async (first) => {
      service.isOffline = true;
      await press(60_000);
      service.isOffline = false;
      // Nothing is sent before the service has told what stands until now.
      expect(first.writes()).toEqual([]);
    },
    end: undefined,
    charges: 0,
  },
  ...PAID_ONCE_OR_TOLD.map((row) => ({
    happens: 'is made while the app is closed',
    play: async (first: Visit, reopen: () => Promise<Visit>) => {
      await press();
      const turnOn = await closeApp(first);
      payOnPage();
      await turnOn();
      return reopen();
    },
    charges: 1,
    ...row,
  })),
  {
    happens: 'is pressed twice',
    play: async () => {
      fireEvent.press(payButton());
      await press();
      expect(openAddress).toHaveBeenCalledTimes(1);
    },
    end: undefined,
    charges: 0,
  },
  {
    happens: 'has been made elsewhere meanwhile',
    subjects: ['ride'],
    // The trade stays unpaid while the ride itself is marked as paid. `lookFor` accepts that for
    // what is paid once; for a repeatable purchase an unpaid trade ends the look, which is why the
    // row is for the ride alone.
    play: async () => {
      await press();
      service.isPaidElsewhere = true;
      await comeBack();
    },
    end: 'success',
    charges: 0,
  },
];

const TABLE = (
  [
    ['creditCard', ['ride', 'purchase', 'fine'], BY_CARD],
    ['linePay', ['ride', 'purchase'], BY_LINE_PAY],
  ] as const
).flatMap(([method, all, cases]) =>
  cases.flatMap((row) =>
    all.filter((subject) => row.subjects?.includes(subject) ?? true).map((subject) => ({ method, subject, ...row })),
  ),
);

test.each(TABLE)('$subject by $method: the payment $happens', async ({ method, subject, play, end, charges }) => {
  const reopen = () => visit(subject, method);
  const first = await reopen();
  const last = ((await play(first, reopen)) as Visit | undefined) ?? first;
  expect([endOf(last), service.charges]).toEqual([end, charges]);
  if (end === 'success') return;
  if (end === 'told') {
    // Who has read of it may buy once more.
    fireEvent.press(screen.getByRole('button', { name: '我知道了' }));
    expect(payButton()).toBeEnabled();
    return;
  }

  // There is always a way on, and it never leads to a second charge.
  service.mode = 'answers';
  last.unmount();
  const again = await reopen();
  if (!endOf(again)) await press();
  if (method === 'linePay') {
    payOnPage();
    await comeBack();
  }
  // The total covers both halves of the test: a payment that was charged unnoticed in the first
  // half and charged again here would give 2.
  expect([endOf(again), service.charges]).toEqual(['success', service.isPaidElsewhere ? 0 : 1]);
});

// The answer arrives at 8 s, while another screen lies over the checkout. Moving on then would
// pull the rider away from that screen, so the receipt waits for the next visit, where it counts
// as a success since the store was not reset.
test('a payment that a link has covered leaves no loading layer over it, and its receipt to the next look', async () => {
  const covered = await visit('purchase', 'creditCard');
  service.mode = 'is slow';
  await press(50);
  covered.cover();
  await wait();
  expect(useLoadingStore.getState().loadingState).toEqual([]);
  expect(covered.moves).toEqual([]);
  covered.unmount();
  expect([endOf(await visit('purchase', 'creditCard')), service.charges]).toEqual(['success', 1]);
});

// The rider changes inside `send`, between the request and its answer. The payment still counts as
// paid, but `afterwards` must not run. Without `lastBooked` no try is noted, and `paidBy: 'none'`
// skips the comparison of cards, so nothing else bears on the outcome.
test('what follows a payment does not run in the account of the next rider', async () => {
  fakeService({ 'GET accounts/get-user-profile': { id: ACCOUNT_ID } });
  let isSameRider = true;
  const send = async () => {
    isSameRider = false;
    return { kind: 'paid', receipt: 'receipt' } as const;
  };
  const afterwards = jest.fn(async () => {});
  const by = { accountId: ACCOUNT_ID, cardId: 1, isSameRider: () => isSameRider, isHere: () => isSameRider };
  const end = await pay({ subject: 'fine/9', paidBy: 'none', send, afterwards }, 'creditCard', by);
  expect([end.kind, afterwards.mock.calls]).toEqual(['paid', []]);
});
