/*
 * Presses options as a rider would and compares the query and the summary that come out. It also
 * covers what a reset keeps, the limit on kinds of work, the substitute for a short school list,
 * and how keywords match names.
 */
import { Job } from './job';
import { conditions, specificConditions } from './jobConditions';
import { JobFilter } from './jobFilter';

/**
 * Exactly the fewest offers that a school's list needs; one less brings the substitute.
 */
const HOT = Array.from({ length: 10 }, (_, index) => String(7000 + index));

/** "餐飲" presses that option, as the rider does. */
function press(filter: JobFilter, ...texts: string[]) {
  for (const text of texts) {
    // Options are found by their text alone, so a text used here must be unique over all tables.
    for (const condition of [...specificConditions, ...conditions]) {
      const option = condition.options.find((candidate) => candidate.text === text);
      if (option) filter.setFilteredConditions(condition, option.key);
    }
  }
  return filter;
}

// The query follows the order of pressing, the summary that of the tables. A second press takes an
// option back, except for a distance or a school's list, which stay.
test.each<[pressed: string[], query: string, summary: string]>([
  [[], 'dist=1', '距離 1 公里'],
  [['2 公里', '2 公里'], 'dist=2', '距離 2 公里'],
  [['餐飲', '行政總務'], 'dist=1&jobcat=2006001000,2002001000', '行政總務、餐飲、距離 1 公里'],
  [
    ['財會/金融', '日班', '假日班', '餐飲', '5 公里'],
    'dist=5&jobcat=2003000000,2006001000&workingHours=1,8',
    '餐飲、財會/金融、日班、假日班、距離 5 公里',
  ],
  [['依公司規定', '日班', '依公司規定'], 'dist=1&workingHours=1', '日班、距離 1 公里'],
  [['餐飲', '附近最熱門', '附近最熱門'], '', '附近最熱門'],
  [['附近最熱門', '餐飲'], 'jobcat=2006001000', '餐飲'],
])('pressing %j', (pressed, query, summary) => {
  const filter = press(new JobFilter(), ...pressed);
  expect(filter.fetchMethodQueryString).toBe(query);
  expect(filter.filteredConditionsString).toBe(summary);
});

test("a school's list takes the keyword's place, and a reset leaves only the school", () => {
  const filter = press(new JobFilter('助理', null, 'lake', 'history'), '同學最關注');
  expect(filter).toMatchObject({ keyword: '', isFilteredPopularJobs: true, isFilteredAroundJobs: false });
  expect(filter.hasFilteredWithoutSpecificCondition()).toBe(false);
  filter.resetFilteredConditions();
  // Keyword and options are as in a new filter, while school and department remain.
  expect(filter).toEqual(new JobFilter('', null, 'lake', 'history'));
});

test('one filter never changes what the next one begins with', () => {
  // The press changes the default entry in place, which would show in the next filter if they
  // shared it.
  press(new JobFilter(), '5 公里');
  expect(new JobFilter().fetchMethodQueryString).toBe('dist=1');
});

test('ten kinds of work are the limit for both conditions together', () => {
  const [jobs, internships] = conditions;
  // Nine from the first list and one from the second make ten, as both feed jobcat.
  const filter = press(new JobFilter(), ...(jobs?.options ?? []).map(({ text }) => text), '研發');
  const before = filter.fetchMethodQueryString;
  expect(() => press(filter, '經營/人資')).toThrow('OVER_THE_OPTIONS_LIMIT');
  expect(filter.fetchMethodQueryString).toBe(before);
  expect(filter.isOverOptionsKeysLimitByColumnAfterAddedOption(internships?.column)).toBe(true);
  // Taking one back makes room: ten, nine, then ten again.
  press(filter, '餐飲', '經營/人資');
  expect(filter.getConditionOptionsCount('jobcat')).toBe(10);
});

test('a short list of a school gives way to catering nearby', () => {
  const filter = new JobFilter();
  expect(filter.getAroundJobsQueryString(HOT)).toBe(`jobNos=${HOT.join(',')}`);
  expect(filter.getAroundJobsQueryString(HOT.slice(1))).toBe('dist=1&jobcat=2006001000');
  expect(filter.getPopularJobsQueryString([])).toBe('');
});

// A space inside the keyword is dropped, and a keyword of spaces alone filters nothing.
test.each<[keyword: string, names: string[]]>([
  ['門 市', ['門市人員']],
  ['  ', ['門市人員', '店員']],
])('the keyword "%s"', (keyword, names) => {
  const jobs = ['門市人員', '店員'].map((jobName) => new Job({ jobName, link: {} } as never));
  expect(new JobFilter(keyword).filterByKeyword(jobs).map(({ name }) => name)).toEqual(names);
});
