/*
 * Runs the card binding screen against a faked service, with the app's return and the bank's page
 * played by hand. `open` renders the page with the cards from before and only then adds those
 * bound since; `comeBack` makes the screen look again, and `say` speaks for the web page. The
 * tests then compare the order of the card writes, save before delete, and the screen to which the
 * rider is led.
 */
import { act, renderHook, screen } from '@testing-library/react-native';
import { EnvConfig } from '@/constants/environment';
import { ScreenNames as S } from '@/constants/screenNames';
import { showAlert } from '@/platform/alert';
import { openAddress } from '@/platform/links';
import { WebPage } from '@/platform/webPage';
import { doneButUnanswered, noAnswer } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { RavoCardBindingScreen } from './RavoCardBindingScreen';
import { useNewCard } from './useNewCard';

jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }));
jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));
/**
 * Whoever listens for the app's return, kept so that `comeBack` can call them. The name must begin
 * with "mock": Jest lifts jest.mock above the other code and refuses a factory that refers to
 * ordinary outer variables.
 */
const mockBackInApp = new Set<() => void>();
jest.mock('@/platform/appState', () => ({
  onAppActive: (listener: () => void) => {
    mockBackInApp.add(listener);
    return () => mockBackInApp.delete(listener);
  },
}));

// The same host as in the address that `say` gives by default, so its messages count as the
// service's own.
beforeAll(() => {
  EnvConfig.WEB_HOST = 'https://web.example';
});
beforeEach(() => jest.spyOn(console, 'info').mockImplementation(() => {}));

const card = (id: number, isValid = true) => ({ id, accountId: ACCOUNT_ID, cardType: 1, lastFour: '4242', isValid });
const SAVE = 'POST accounts/update-user-profile';
const DELETE = 'POST accounts/delete-card';
const CARDS = 'GET transaction-logs/get-card';

type Options = {
  name?: 'RAVO_CARD_BINDING_SCREEN' | 'RAVO_CARD_EDITING_SCREEN';
  params?: object;
  /** null: none. */
  selected?: number | null;
  /**
   * What the account has stored as its payment_method; left out, there is no such record.
   */
  method?: string;
  /** What the rider binds once the page is open. */
  bound?: object[];
};

/** The service holds `cards`; card 12 was selected before. */
async function open(
  cards: object[],
  { name = S.RAVO_CARD_EDITING_SCREEN, params = {}, selected = 12, method, bound = [] }: Options = {},
) {
  const rider = { id: ACCOUNT_ID, email: 'a@example.com', selectedCreditCardId: selected };
  const page = await openScreen(<RavoCardBindingScreen route={{ name, params }} />, {
    rider,
    answers: {
      [CARDS]: cards,
      'GET user-meta/get-self': method ? [{ metaKey: 'payment_method', metaValue: method, createdAt: '' }] : [],
      'GET accounts/get-user-profile': () => rider,
      [SAVE]: (body: object) => {
        // The profile answer returns this same object, so once card 15 is saved, the next read of
        // the profile has it selected.
        Object.assign(rider, body);
        return { success: true };
      },
    },
  });
  // The page must finish its first look at the old cards before the list grows. Otherwise card 15
  // would count as one from before, and nothing would be selected.
  await pass(100);
  page.answers[CARDS] = [...cards, ...bound];
  return page;
}
async function comeBack() {
  act(() => {
    for (const tell of mockBackInApp) tell();
  });
  await pass(1000);
}
/**
 * Hands over JSON text together with the address it came from, as the web view does. Another `url`
 * plays a foreign page.
 */
const say = (message: object, url = 'https://web.example/cardBinding') =>
  act(() => screen.UNSAFE_getByType(WebPage).props.onMessage({ nativeEvent: { data: JSON.stringify(message), url } }));
/**
 * Leaves out other writes, such as those to the meta record, and keeps the order of the two that
 * touch cards.
 */
const cardWrites = ({ writes }: Awaited<ReturnType<typeof open>>) =>
  writes().filter((call) => [SAVE, DELETE].includes(call));

test.each([
  ['RAVO_CARD_EDITING_SCREEN', 'PAY_SETTING_SCREEN'],
  ['RAVO_CARD_BINDING_SCREEN', 'DETECT_DEVICE_BIND_SCREEN'],
] as const)('%s: the new card is selected before the old one goes, then %s', async (name, next) => {
  // Card 12 is selected and 15 is bound later, so 15 is saved first and 12 deleted after it. The
  // other way round, a failed save would leave the rider without a card.
  const page = await open([card(12)], { name, bound: [card(15)] });
  await comeBack();
  expect(cardWrites(page)).toEqual([SAVE, DELETE]);
  expect(page.bodyOf(SAVE)).toEqual({ selectedCreditCardId: 15 });
  expect(page.bodyOf(DELETE)).toEqual({ cardId: 12 });
  expect(page.moves).toEqual([[next]]);
});

// In the last case card 15 is listed from the start: newer than the selected 12, but not bound
// since the page opened, so it isn't taken.
test.each([
  ['no card', [], []],
  ['the selected card alone', [card(12)], []],
  ['a newer one that the bank has refused', [card(12)], [card(15, false)]],
  ['a newer one from before', [card(12), card(15)], []],
])('back in the app with %s, nothing changes', async (_, cards, bound) => {
  const page = await open(cards, { bound });
  await comeBack();
  expect(cardWrites(page)).toEqual([]);
  expect(page.moves).toEqual([]);
});

test('a card that could not be selected leaves the old one, and the next return tries again', async () => {
  const page = await open([card(12)], { bound: [card(15)] });
  const save = page.answers[SAVE];
  // The return finds card 15, but its save stays unanswered. Card 12 may go only when 15 is known
  // to be selected, so there is one SAVE, no DELETE and no move yet.
  page.answers[SAVE] = noAnswer();
  await comeBack();
  expect(cardWrites(page)).toEqual([SAVE]);
  expect(page.moves).toEqual([]);
  page.answers[SAVE] = save;
  await comeBack();
  expect(page.moves).toEqual([[S.PAY_SETTING_SCREEN]]);
});

test('two returns at once select the card once', async () => {
  const page = await open([card(12)], { bound: [card(15)] });
  const save = page.answers[SAVE] as (body: object) => object;
  page.answers[SAVE] = async (body: object) => {
    // Half a second keeps the first save under way while the other look starts, so that the two
    // really overlap.
    await new Promise((resolve) => setTimeout(resolve, 500));
    return save(body);
  };
  // The link back from the bank opens the page anew.
  const { selectNewCard } = renderHook(useNewCard).result.current;
  // Not awaited, so it runs beside the screen's own look. It must still end with 'NEW', while both
  // together send one save and one deletion.
  const second = selectNewCard();
  await comeBack();
  await pass(1000);
  expect(await second).toBe('NEW');
  expect(cardWrites(page)).toEqual([SAVE, DELETE]);
});

describe('opened by a link that reports a success', () => {
  const params = { rec_trade_id: 'T', status: '0' };
  const LINE_PAY = [{ metaKey: 'payment_method', metaValue: 'linePay', createdAt: '' }];

  test('of a card bound on this phone, before the app was closed, the rider goes on with it', async () => {
    // This page sees card 12 alone and is closed without another look. The second one finds 12 and
    // 15 at once, and only what the first has left on the phone shows that 15 is new.
    const first = await open([card(12)], { bound: [card(15)] });
    first.unmount();
    const page = await open([card(12), card(15)], { params });
    await pass(1000);
    expect(cardWrites(page)).toEqual([SAVE, DELETE]);
    expect(page.moves).toEqual([[S.PAY_SETTING_SCREEN]]);
  });

  test('an older card stays where it is, and so does the way to pay', async () => {
    const page = await open([card(12), card(15)], { params });
    // A card from before is no reason to switch a rider from LINE Pay to the credit card, so no
    // save of the meta record may follow.
    page.answers['GET user-meta/get-self'] = LINE_PAY;
    await pass(1000);
    await comeBack();
    expect(cardWrites(page)).toEqual([]);
    expect(page.writes()).not.toContain('POST user-meta/save-self');
    expect(page.moves).toEqual([]);
  });

  test('whoever has no card selected gets the newest, and pays on as before', async () => {
    const page = await open([card(15)], { params, selected: null, method: 'linePay' });
    await pass(1000);
    // There is no old card to take away, hence the lone SAVE. The card is selected without
    // counting as new, so `finish` leaves linePay as it is.
    expect(cardWrites(page)).toEqual([SAVE]);
    expect(page.writes()).not.toContain('POST user-meta/save-self');
  });
});

test('a save that was done without an answer still takes the old card away', async () => {
  const page = await open([card(12)], { bound: [card(15)] });
  const save = page.answers[SAVE] as (body: object) => object;
  // The service now has 15 selected, but the phone never hears of it. The next look has to notice
  // that and go on to delete 12 without saving again, which is why just one SAVE is expected.
  page.answers[SAVE] = doneButUnanswered(save);
  await comeBack();
  page.answers[SAVE] = save;
  await comeBack();
  expect(cardWrites(page)).toEqual([SAVE, DELETE]);
  expect(page.moves).toEqual([[S.PAY_SETTING_SCREEN]]);
});

test('failures are told, by the link and by the page', async () => {
  // A trade id with a status other than "0" is told as the page opens; the message from the page
  // then brings the second alert.
  await open([], { params: { rec_trade_id: 'T', status: '1' } });
  expect(showAlert).toHaveBeenCalledTimes(1);
  say({ messageType: 'BIND_CARD_RESULT_FAILED' });
  expect(showAlert).toHaveBeenCalledTimes(2);
});

test('only the service’s own page opens the bank’s, and nothing but a page', async () => {
  await open([]);
  const verify = (data: string) => ({ messageType: 'REDIRECT_TO_3D_VERIFY', data });
  // First a proper address from a foreign sender, then the right sender with an address that is no
  // web page: each condition has to stop the message by itself.
  say(verify('https://evil.example'), 'https://evil.example');
  say(verify('tel:0900'));
  expect(openAddress).not.toHaveBeenCalled();
  say(verify('https://bank.example'));
  expect(openAddress).toHaveBeenCalledWith('https://bank.example');
});

test('a card page that the service could not make is loaded again', async () => {
  await open([]);
  // Looked up at each call, because the retry mounts a new web view and the old one's props would
  // no longer speak for what is shown.
  const page = () => screen.UNSAFE_getByType(WebPage).props;
  // A browser reports the failure's own page as loaded.
  act(() => {
    // The order matters: the state is 'failed' by the time onLoad comes, and `end` changes it only
    // while it is 'loading'. Were the late onLoad to count, there would be no retry button to
    // press.
    page().onHttpError();
    page().onLoad();
  });
  await press('再試一次');
  act(() => page().onLoad());
  expect(screen.queryByText('無法讀取綁卡頁面')).toBeNull();
});
