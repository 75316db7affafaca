/*
 * Tests the report, the chat and the help centre as whole screens, with prepared answers in place
 * of the service. No real page takes part: the tests read the props of WebPage and call its
 * handlers themselves, as the native view would on load, on failure or on a message. What they
 * check is the page's address, the loading cover, the moves between screens and the texts shown.
 */
import { act, screen } from '@testing-library/react-native';
import { Keyboard, type KeyboardEvent, Platform, StyleSheet } from 'react-native';
import { readEntry } from '@/api/queryClient';
import { ScreenNames as S } from '@/constants/screenNames';
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { endSession } from '@/hooks/queries/session';
import { Scooter } from '@/models/machine';
import { openAddress } from '@/platform/links';
import { WebPage } from '@/platform/webPage';
import { useLoadingStore } from '@/stores/loadingStore';
import { useMachinesStore } from '@/stores/machinesStore';
import { routeStore } from '@/stores/routeStore';
import { lostConnection, noAnswer, refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { ACCOUNT_ID } from '@/testing/signIn';
import { pass } from '@/testing/time';
import { HelpCenterScreenContainer } from './centre/HelpCenterScreenContainer';
import { CustomerServiceChatBotScreen } from './chat/CustomerServiceChatBotScreen';
import { HelpPage } from './HelpPage';
import { QuestionReport } from './report/QuestionReport';
import { requestFormPage } from './report/requestForm';

// Jest lifts these calls above the imports, so the factory has to fetch its module by itself.
jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));
// Has to return a promise, because the help centre calls catch on the result.
jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));
beforeEach(() => jest.spyOn(console, 'info').mockImplementation(() => {}));

const route = { name: S.QUESTION_REPORT_SCREEN, params: undefined };
const rider = { id: ACCOUNT_ID, email: 'a@example.com' };
/**
 * Looks the props up anew at each call, since a render may have replaced them. It throws while
 * there is no page, so absence is tested with the query instead.
 */
const page = () => screen.UNSAFE_getByType(WebPage).props;
/**
 * True while at least one entry is left in the loading store.
 */
const isCovered = () => useLoadingStore.getState().loadingState.length > 0;
/**
 * The registration is JSON inside a string value, so it is encoded here before the answer as a
 * whole is.
 */
const progress = (registration: object) => [
  { metaKey: 'core_info', metaValue: JSON.stringify({ REGISTER_PROCESS: registration }) },
];
const META = 'GET user-meta/get-self';

describe('the report', () => {
  test('waits for the profile, and keeps its page whatever comes later', async () => {
    // Replaced by the promise's resolve once the profile is requested. Until the test calls it,
    // the read stays open.
    let answer = (_: unknown) => {};
    const answers = { 'GET accounts/get-user-profile': () => new Promise((resolve) => (answer = resolve)) };
    await openScreen(<QuestionReport route={route} />, { rider, answers });
    expect(screen.UNSAFE_queryByType(WebPage)).toBeNull();
    expect(isCovered()).toBe(true);

    // The email differs from the signed-in rider's, which proves that the address was built from
    // this answer.
    answer({ ...rider, email: 'new@example.com' });
    await pass();
    const { uri } = page().source;
    // The @ is percent-encoded in the address.
    expect(uri).toContain('new%40example.com');
    act(() => page().onLoad());
    expect(isCovered()).toBe(false);

    // The end of the session takes the profile away. An address built anew would differ and reload
    // the form, and what was typed would be lost.
    await act(endSession);
    await pass();
    expect(page().source.uri).toBe(uri);
    // A further page that fails doesn't take the rider's words away.
    act(() => page().onHttpError());
    expect(page().source.uri).toBe(uri);
  });

  test.each([
    ['a refusal', refusal('NO')],
    ['a time-out', noAnswer()],
    ['a lost connection', lostConnection()],
  ])('does without a profile after %s', async (_, failure) => {
    await openScreen(<QuestionReport route={route} />, {
      rider,
      answers: { 'GET accounts/get-user-profile': failure },
    });
    // The failures may take time to be final, so the page is looked for only after ten seconds. It
    // then carries the account's id, which is known without a profile.
    await pass(10_000);
    expect(page().source.uri).toContain(`ID-${ACCOUNT_ID}`);
  });

  test('a form that fails to load says so, and the same one is tried again', async () => {
    await openScreen(<QuestionReport route={route} />, { rider });
    // Kept to show that the retry doesn't build another address.
    const { uri } = page().source;
    act(() => page().onError());
    // An error lifts the cover, or the retry button couldn't be reached. Pressing it brings the
    // cover back.
    expect(isCovered()).toBe(false);
    await press('再試一次');
    expect(page().source.uri).toBe(uri);
    expect(isCovered()).toBe(true);
    // No onLoad has come by now, so it is the time alone that lifts the cover.
    await pass(15_000);
    // The way back is free, and the page still says that it comes.
    expect(isCovered()).toBe(false);
    expect(screen.getByLabelText('載入中')).toBeOnTheScreen();
    act(() => page().onLoad());
    expect(screen.queryByLabelText('載入中')).toBeNull();
  });

  test('names the ride that the screen before showed', async () => {
    const rideScreen = (rentalLogId: number) => ({ name: S.RENTAL_LOG_DETAILS_SCREEN, params: { rentalLogId } });
    // Two rides, of which the later one, 8, must be named. The $ in the pattern below also rules
    // out a longer number that merely starts with 8.
    routeStore.previousRoutes = [rideScreen(5), rideScreen(8)];
    await openScreen(<QuestionReport route={{ ...route, params: { aboutRentalLog: true } }} />, { rider });
    expect(page().source.uri).toMatch(new RegExp(`tf_${ZENDESK_CONFIG.FIELDS.RENTAL_LOG_ID}=8$`));
  });

  // Each row holds the name, the answer for the user's meta data, the expected move and,
  // optionally, who is signed in. Leaving out the last means the rider; null means a visitor,
  // because a default only replaces undefined.
  test.each([
    ['back', [], ['HELP_CENTER_SCREEN', { isByGoBack: true }]],
    ['a visitor back, who has no record', refusal('NO'), ['HELP_CENTER_SCREEN', { isByGoBack: true }], null],
    ['on to the permissions', progress({ permission: false, usage: false }), [S.REQUEST_PERMISSIONS_SCREEN]],
    ['on to the survey', progress({ permission: true, usage: false }), [S.ONBOARD_INVESTIGATION_SCREEN]],
    ['nowhere while nobody knows the way', refusal('NO'), undefined],
  ])('the thanks lead %s', async (_, meta, move, who: typeof rider | null = rider) => {
    // Gives the way back a target: the rows that lead back expect this screen.
    routeStore.addPreviousRoute({ name: S.HELP_CENTER_SCREEN });
    const { moves } = await openScreen(<QuestionReport route={route} />, { rider: who, answers: { [META]: meta } });
    // A loaded form isn't yet a sent one: the thanks must wait for the page's message.
    act(() => page().onLoad());
    expect(screen.queryByText('已收到你的回報')).toBeNull();
    act(() => page().onMessage({ nativeEvent: { data: 'sent', url: '' } }));
    await press('關閉');
    await pass(1000);
    // Compares the full list, so a second move would fail the test as well.
    expect(moves).toEqual(move ? [move] : []);
    expect(isCovered()).toBe(false);
    // Even without a way onward, the thanks must close.
    if (!move) expect(screen.queryByText('已收到你的回報')).toBeNull();
  });
});

test('the chat hands the request form to the app and opens all other pages itself', async () => {
  const { moves } = await openScreen(<CustomerServiceChatBotScreen />, { rider });
  expect(isCovered()).toBe(false);
  const { source, onShouldStartLoadWithRequest: mayLoad } = page();
  // The chat's own address, and the form's address cut short. The second shows that a shared
  // beginning isn't enough to count as the form.
  expect([source.uri, requestFormPage().replace('/requests/new', '')].map((url) => mayLoad({ url }))).toEqual([
    true,
    true,
  ]);
  expect(moves).toEqual([]);

  // The query behind the address must not hide the form. False means that the web view leaves it
  // alone, and the move below shows that the app took over.
  expect(mayLoad({ url: `${requestFormPage()}?ticket_form_id=1` })).toBe(false);
  await pass();
  expect(moves).toEqual([[S.QUESTION_REPORT_SCREEN, { questionParams: {} }]]);
  expect(routeStore.previousRoutes).toHaveLength(1);
});

test('on Android the chat makes room for the keyboard', async () => {
  // Set before the screen opens, because the effect that adds the listeners reads the platform
  // when it runs. Once they are added, it can be restored.
  const system = jest.replaceProperty(Platform, 'OS', 'android');
  // Records the handlers, so that the test can call them in place of a real keyboard.
  const listen = jest.spyOn(Keyboard, 'addListener');
  await openScreen(<CustomerServiceChatBotScreen />, { rider });
  system.restore();
  // The height sits on the view around HelpPage, whose style is an array and has to be flattened
  // first.
  const height = () => StyleSheet.flatten(screen.UNSAFE_getByType(HelpPage).parent?.props.style).height;
  // Calls the first handler registered for the event, inside act so that the new height is
  // rendered before it is read.
  const say = (name: string, height: number) =>
    act(() =>
      listen.mock.calls.find(([event]) => event === name)?.[1]({ endCoordinates: { height } } as KeyboardEvent),
    );

  const whole = height();
  say('keyboardDidShow', 300);
  expect(height()).toBe(whole - 300);
  say('keyboardDidHide', 0);
  expect(height()).toBe(whole);
});

// Each row holds the name, who is signed in, the scooter's data, the expected titles and the label
// of the questions. Only the last scooter bears the rider's account id, which makes it the rented
// one.
test.each([
  ['a visitor', null, {}, ['問題回報', '騎乘教學', '圍籬介紹'], 'common-among-users'],
  ['a rider', rider, {}, ['傳送訊息', '問題回報', '騎乘教學', '圍籬介紹'], 'common-among-users'],
  [
    'a rider on the way',
    rider,
    { accountId: ACCOUNT_ID },
    ['傳送訊息', '問題回報', '騎乘教學', '圍籬介紹'],
    'common-while-ride',
  ],
])('what the help centre shows %s', async (_, who, machine, titles, label) => {
  // Marked as already taken, with one scooter in the list, so the ride is known when the screen
  // opens.
  useMachinesStore.setState({ scooters: [new Scooter(machine)], isAlreadyTakenMachines: true });
  const answers = { 'GET help_center/articles/search.json': { results: [{ title: 'Q', body: '<p>A</p>' }] } };
  await openScreen(<HelpCenterScreenContainer />, { rider: who, answers });
  const entries = screen.getAllByText(/^(傳送訊息|問題回報|騎乘教學|圍籬介紹)$/);
  // Compares the order as well as the choice of entries.
  expect(entries.map(({ props }) => props.children)).toEqual(titles);
  // An entry under this label in the query cache shows which set of questions was read.
  expect(readEntry(['zendesk', 'articles', label])).toHaveLength(1);

  await press('Q');
  expect(screen.getByText('A')).toBeOnTheScreen();
  await press('查看所有 FAQ');
  expect(openAddress).toHaveBeenCalledWith(expect.stringMatching(/\/hc\/zh-tw$/));
});
