import { fireEvent, screen } from '@testing-library/react-native';
import { JobFilter } from '@/models/jobFilter';
import { openAddress } from '@/platform/links';
import { takePosition } from '@/platform/position';
import { useApplyPassportFormStore } from '@/stores/useApplyPassportFormStore';
import { useEnterFromJobsScreenStore } from '@/stores/useEnterFromJobsScreenStore';
import { useJobBrowseCountStore } from '@/stores/useJobBrowseCountStore';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { type Answers, refusal } from '@/testing/fakeService';
import { testMap } from '@/testing/mapStandIn';
import { openScreen, press } from '@/testing/openScreen';
import { testSheet } from '@/testing/sheetStandIn';
import { pass } from '@/testing/time';
import { JobsScreen } from './JobsScreen';

jest.mock('@/platform/map', () => require('@/testing/mapStandIn'));
jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));
jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));
// The default position is the point at which the twelve offers lie and on which openJobs lets the
// map rest. Tests that need a late or failing answer replace it for one call.
jest.mock('@/platform/position', () => ({
  takePosition: jest.fn(async () => ({ coords: { latitude: 24.8, longitude: 121 } })),
}));

/**
 * The link has no scheme, as the service's links may come; the test of the offer's page expects
 * https in front of it.
 */
const offer = (jobNo: number, lat: number) => ({
  jobNo: String(jobNo),
  jobName: `職缺${jobNo}`,
  custName: `店家${jobNo}`,
  lat,
  lon: 121,
  link: { job: `//jobs.example.com/${jobNo}` },
});
/** Two that stand alone, and twelve in one house. */
const OFFERS = [
  offer(100, 24.804),
  offer(200, 24.796),
  ...Array.from({ length: 12 }, (_, index) => offer(index, 24.8)),
];

/**
 * Gives "0" up to count - 1. numbers(12) thus names exactly the twelve offers in one house, and
 * numbers(9) all but the last three of them.
 */
const numbers = (count: number) => Array.from({ length: count }, (_, index) => String(index));
/**
 * The form is JSON within the answer, so school and department have to be parsed out of a string.
 */
const campusPass = (department: string) => ({
  id: 1,
  approved: true,
  selected: true,
  applicationForm: JSON.stringify({ school: 'lake', dep: department }),
});
const PASS = 'GET account-apply/self-apply';
const OF_DEPARTMENT = 'GET one-o-four/school-dep-hot-jobs/lake';

/**
 * A test's own answers are spread last and win over the defaults. By default there is no pass, and
 * all 14 offers come on a single page.
 */
async function openJobs(params: { entryMethod?: string; defaultFilterJobType?: string } = {}, answers: Answers = {}) {
  const opened = await openScreen(<JobsScreen route={{ name: 'JOBS_SCREEN', params }} />, {
    answers: {
      'POST token': { access_token: 'token' },
      'GET jobs': { data: { list: OFFERS, totalPage: 1 } },
      [PASS]: null,
      'GET one-o-four/school-hot-jobs/': numbers(12),
      [`${OF_DEPARTMENT}/many`]: numbers(12),
      [`${OF_DEPARTMENT}/few`]: numbers(9),
      ...answers,
    },
  });
  await pass(100);
  // Markers are drawn for a view, and the screen has none until the map first reports a rest.
  await testMap.rest({ latitude: 24.8, longitude: 121 });
  const callsOf = (call: string) => opened.requests.filter((request) => request.call === call);
  return { ...opened, callsOf };
}

/**
 * Several pins may bear the same text: of the two with 1筆, index 0 is offer 100 and index 1 is
 * offer 200.
 */
async function pressPin(text: string, index = 0) {
  fireEvent.press(screen.getAllByText(text)[index] as never);
  await pass();
}

beforeEach(() => {
  useJobFilterStore.getState().setJobFilter(new JobFilter());
  useJobBrowseCountStore.getState().reset();
});

test('a cluster opens its list, a single offer its details, and an offer picked from a list leads back to it', async () => {
  const { writes } = await openJobs();
  // The list's header has a space before 筆 and the pins have none, so "14 筆" and "12筆" can't be
  // taken for each other. The 14 are the two single offers and the twelve in one house.
  expect(screen.getByText('14 筆')).toBeOnTheScreen();
  await pressPin('12筆');
  expect(screen.getByText('12 筆')).toBeOnTheScreen();

  // The list is left at point 2, the offer opens at point 1, and going back must bring the list to
  // 2 again. A list left at the lowest point would not tell this apart from a plain reset.
  await testSheet.drag(2);
  fireEvent.press(screen.getByText('職缺3'));
  await pass();
  expect(screen.getByText('查看更多內容')).toBeOnTheScreen();
  expect(testSheet.index).toBe(1);
  await press('返回列表');
  expect(screen.queryByText('查看更多內容')).toBeNull();
  expect(screen.getByText('12 筆')).toBeOnTheScreen();
  expect(testSheet.index).toBe(2);

  await pressPin('1筆');
  expect(screen.getByText('查看更多內容')).toBeOnTheScreen();
  // An offer opened from its own pin has no list behind it, so there is no way back to one.
  expect(screen.queryByRole('button', { name: '返回列表' })).toBeNull();
  // What riders without a school look at is nobody's business.
  expect(writes()).not.toContain('POST one-o-four/self/click-job');
});

test('only an offer with a place shows the way there', async () => {
  const list = [offer(100, 24.8), { ...offer(200, 24.8), lat: null, lon: null }];
  await openJobs({}, { 'GET jobs': { data: { list, totalPage: 1 } } });
  // Each round ends on the list, where the next offer can be pressed. The button to the place
  // bears the customer's name, and without coordinates there must be none.
  for (const { jobName, custName, lat } of list) {
    fireEvent.press(screen.getByText(jobName));
    await pass();
    expect(screen.queryAllByRole('button', { name: custName })).toHaveLength(lat === null ? 0 : 1);
    await press('返回列表');
  }
});

test('the map begins where the rider is, and waits until that is known', async () => {
  // A placeholder until the promise below is made: its executor runs at once and puts resolve
  // here, so the test decides when the position is known.
  let answer = (_: Awaited<ReturnType<typeof takePosition>>) => {};
  jest.mocked(takePosition).mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const { callsOf } = await openJobs();
  expect(screen.queryByTestId('map')).toBeNull();
  // Without a position not even the search goes out, since offers are looked for around it.
  expect(callsOf('GET jobs')).toEqual([]);
  answer({ coords: { latitude: 24.8, longitude: 121, accuracy: 5 }, timestamp: 0 });
  await pass();
  expect(screen.getByTestId('map')).toBeOnTheScreen();
  expect(callsOf('GET jobs')).toHaveLength(1);
});

test('an unanswered question for the position holds nobody up for long', async () => {
  const timeOut = { code: 3, message: 'time-out' };
  // setTimeout hands its third argument to reject, so the question fails after 15 seconds with a
  // time-out error.
  jest.mocked(takePosition).mockReturnValueOnce(new Promise((_, reject) => setTimeout(reject, 15_000, timeOut)));
  const { unmount } = await openJobs();
  expect(screen.queryByText(/^12/)).toBeNull();
  await pass(15_000);
  await pass(1000);
  expect(screen.getByTestId('map')).toBeOnTheScreen();
  unmount();

  // Not so long a second time.
  jest.mocked(takePosition).mockReturnValueOnce(new Promise(() => {}));
  const { callsOf } = await openJobs();
  expect(callsOf('GET jobs')).toEqual([]);
  await pass(5000);
  expect(screen.getByTestId('map')).toBeOnTheScreen();
  expect(callsOf('GET jobs')).toHaveLength(1);
});

test('the greeting comes once on each phone', async () => {
  const { unmount } = await openJobs();
  expect(screen.getByText('立即探索')).toBeOnTheScreen();
  unmount();
  // Opened a second time within the same test, so what the first visit stored is still there.
  await openJobs();
  expect(screen.queryByText('立即探索')).toBeNull();
});

test("the offer's page learns how the rider came, also after a way round", async () => {
  // Returns the address opened last, after a whole visit from opening the screen to pressing the
  // button.
  const openPage = async (entryMethod?: string) => {
    const { unmount } = await openJobs({ entryMethod });
    await pressPin('1筆');
    await press('查看更多內容');
    unmount();
    return jest.mocked(openAddress).mock.lastCall?.[0];
  };
  const page = 'https://jobs.example.com/100?jobsource=ravo&utm_source=ravo';
  // A link may carry anything.
  expect(await openPage('x&utm_source=y')).toBe(page);
  expect(await openPage('menu')).toBe(`${page}&utm_medium=menu`);
  // The third visit names no entry method and still carries menu, remembered from the second.
  expect(await openPage()).toBe(`${page}&utm_medium=menu`);
});

test('the way to the page is out of reach while the sheet lies low', async () => {
  await openJobs();
  await pressPin('1筆');
  await testSheet.drag(0);
  // At the lowest point the footer is hidden from screen readers, and the query would not find it
  // without includeHiddenElements. The press then has to fail because of pointerEvents.
  fireEvent.press(screen.getByText('查看更多內容', { includeHiddenElements: true }));
  expect(openAddress).not.toHaveBeenCalled();
});

// A pass that could not be read shows no chips, whereas having none shows both. For a rider with a
// pass the department's list decides: 12 offers bring the second chip and 9 don't.
test.each<[rider: string, answers: Answers, chips: string[]]>([
  ['without a pass', {}, ['附近最熱門', '同學最關注']],
  ['whose pass could not be read', { [PASS]: refusal('BROKEN') }, []],
  ['of a small department', { [PASS]: campusPass('few') }, ['附近最熱門']],
  ['of a large department', { [PASS]: campusPass('many') }, ['附近最熱門', '同學最關注']],
])('a rider %s', async (_, answers, chips) => {
  await openJobs({}, answers);
  // Filtering a fixed list keeps its order, so this checks which chips are there and not how they
  // are arranged.
  expect(['附近最熱門', '同學最關注'].filter((chip) => screen.queryByText(chip))).toEqual(chips);
});

test("a student's chip searches anew, and each offer that is shown counts as a click", async () => {
  const { callsOf } = await openJobs({}, { [PASS]: campusPass('many') });
  expect(callsOf('GET jobs')).toHaveLength(1);
  await press('同學最關注');
  expect(screen.getByText(/篩選/)).toHaveTextContent('篩選：同學最關注');
  expect(callsOf('GET jobs')).toHaveLength(2);

  // Pressing a second pin while the first offer is open changes the offer without passing through
  // a list, and that must count as a click of its own.
  await pressPin('1筆');
  await pressPin('1筆', 1);
  expect(callsOf('POST one-o-four/self/click-job').map(({ body }) => body)).toEqual([
    { school: 'lake', dep: 'many', jobNo: '100' },
    { school: 'lake', dep: 'many', jobNo: '200' },
  ]);
});

// The chip is remembered in a store while the rider is away at the application. The second opening
// gets it as a route parameter, and that alone selects the filter.
test('without a pass a chip leads to the application, which leads back to that chip', async () => {
  const { moves } = await openJobs();
  await press('附近最熱門');
  await press('解鎖優惠');
  expect(moves).toEqual([['APPLY_PASSPORT_FORM_SCREEN']]);
  expect(useApplyPassportFormStore.getState().applyPassportForm.passportType).toBe('Student');
  expect(useEnterFromJobsScreenStore.getState()).toMatchObject({
    isEnterFromJobsScreen: true,
    filterJobType: 'around',
  });

  await openJobs({ defaultFilterJobType: 'around' });
  expect(screen.getByText(/篩選/)).toHaveTextContent('篩選：附近最熱門');
});

// With 9 offers the department's list isn't offered, so the wish for it falls back to the filter
// by distance; with 12 it is granted.
test.each([
  ['few', '距離 1 公里'],
  ['many', '同學最關注'],
])("a rider led to the department's list, which has %s offers, begins with %s", async (department, summary) => {
  const { moves } = await openJobs({ defaultFilterJobType: 'popular' }, { [PASS]: campusPass(department) });
  expect(screen.getByText(/篩選/)).toHaveTextContent(`篩選：${summary}`);
  await press('返回');
  expect(moves).toEqual([['DASHBOARD_SCREEN']]);
  // The next visit begins afresh.
  expect(useJobFilterStore.getState().jobFilter.filteredConditionsString).toBe('距離 1 公里');
});

// The first press brings the same offers again, and the open one stays. The second brings 14 as
// well, with 300 in place of 100, so comparing the numbers of offers would miss the change.
test('an offer picked from the list of all stays until there are other offers', async () => {
  const { answers } = await openJobs({}, { [PASS]: campusPass('few') });
  fireEvent.press(screen.getByText('職缺200'));
  await press('附近最熱門');
  expect(screen.getByText('查看更多內容')).toBeOnTheScreen();
  // As many as before.
  answers['GET jobs'] = { data: { list: [offer(300, 24.79), ...OFFERS.slice(1)], totalPage: 1 } };
  await press('附近最熱門');
  expect(screen.queryByText('查看更多內容')).toBeNull();
  expect(screen.getByText('職缺300')).toBeOnTheScreen();
});

test('offers that could not be read are asked for again where they are missing', async () => {
  const { answers } = await openJobs({}, { 'GET jobs': refusal('BROKEN') });
  expect(screen.getByText('無法讀取職缺')).toBeOnTheScreen();
  // The answers can be changed while the screen is open, and the next request gets the new one. An
  // empty list with no pages is a complete result, not a failure.
  answers['GET jobs'] = { data: { list: [], totalPage: 0 } };
  await press('再試一次');
  expect(screen.getByText('沒有適合的結果，試試其他篩選條件')).toBeOnTheScreen();
});

test('riders who follow an offer are counted for all that have been shown at once', async () => {
  const counts = 'GET one-o-four/unique-clicks/';
  const { requests } = await openJobs({}, { [counts]: { 100: 0, 200: 7 } });
  const asked = () => requests.filter(({ call }) => call.startsWith(counts)).map(({ call }) => call.split('/').at(-1));
  await pass(2500);
  expect(asked()).toEqual([]);
  await pass(1000);
  expect(asked()).toEqual(['100,200,0,1,2,3,4,5,6,7']);
  expect(screen.getByText('有 0 人關注')).toBeOnTheScreen();
  expect(screen.getAllByText('關注度載入中...')).toHaveLength(8);

  // Those without a count go along with the next ones.
  await press('滑動查看更多');
  await pass(3100);
  expect(asked().slice(1)).toEqual(['0,1,2,3,4,5,6,7,8,9,10,11']);
});
