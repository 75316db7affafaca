/*
 * Runs useJobs.fetch against a faked service for tokens and lists of popular jobs, and against a
 * replaced axios adapter that records each search. The tests check which query the stored filter
 * leads to, when a token is asked for and what unusable answers become. A token outlives the test
 * that fetched it, so two tests move the clock forward, and their order matters.
 */
import type { InternalAxiosRequestConfig } from 'axios';
import { jobInstance } from '@/api/clients';
import type { FilteredCondition } from '@/models/jobConditions';
import { JobFilter } from '@/models/jobFilter';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { fakeService } from '@/testing/fakeService';
import { pass } from '@/testing/time';
import { useJobs } from './jobs';

/**
 * Ten numbers, 7000 to 7009. Inside a template string the array joins itself with commas, so the
 * expected query reads jobNos=7000,7001 and so on.
 */
const HOT = Array.from({ length: 10 }, (_, index) => String(7000 + index));
const AROUND: FilteredCondition[] = [{ conditionKey: 'around', optionKeys: 1 }];
const POPULAR: FilteredCondition[] = [{ conditionKey: 'popular', optionKeys: 1 }];

/**
 * The part of the query that no filter changes. The latitude must arrive with all its digits.
 */
const PLACE = '/jobs?lat=24.786910883028696&lon=121&pageSize=500&page=2&ro=2&asc=0&order=6';
const REQUEST = { lat: 24.786910883028696, lon: 121, page: 2 };

function openJobService(token = 'secret') {
  const { answers, requests } = fakeService({
    'POST token': { access_token: token },
    // Their names are part of a path.
    [`GET one-o-four/school-hot-jobs/${encodeURIComponent('湖畔/大學')}`]: HOT,
    [`GET one-o-four/school-dep-hot-jobs/${encodeURIComponent('湖畔/大學')}/few`]: [],
    [`GET one-o-four/school-dep-hot-jobs/${encodeURIComponent('湖畔/大學')}/many`]: HOT,
  });
  const searches: [query: string | undefined, authorization: unknown][] = [];
  // Stands in for the network, so the recorded header is the one the client has set by then. The
  // reply names pages but no list, which is why the tests expect empty jobs with a totalPage of 3.
  jobInstance.defaults.adapter = async (config: InternalAxiosRequestConfig) => {
    searches.push([config.url, config.headers.get('Authorization')]);
    return { data: { data: { totalPage: 3 } }, status: 200, statusText: '', headers: {}, config };
  };
  return { answers, requests, searches };
}

// An empty department list leaves out both dist and jobNos, while a missing department falls back
// to the school's list.
test.each<[name: string, filter: JobFilter, query: string]>([
  ['the default', new JobFilter(), '&dist=1'],
  ['a keyword, which the service does not know', new JobFilter('門市'), '&dist=1'],
  ["the school's list", new JobFilter('', AROUND, '湖畔/大學'), `&jobNos=${HOT}`],
  ["the department's list", new JobFilter('', POPULAR, '湖畔/大學', 'many'), `&jobNos=${HOT}`],
  ["a department's list that is empty", new JobFilter('', POPULAR, '湖畔/大學', 'few'), ''],
  ["the department's list without a department", new JobFilter('', POPULAR, '湖畔/大學'), `&jobNos=${HOT}`],
  ["the school's list without a school", new JobFilter('', AROUND), '&dist=1&jobcat=2006001000'],
])('%s', async (_, filter, query) => {
  // The filter reaches the query through the store and not as an argument, so it must be set
  // before the fetch.
  useJobFilterStore.getState().setJobFilter(filter);
  const { searches } = openJobService();
  await expect(useJobs.fetch(REQUEST)).resolves.toMatchObject({ jobs: [], totalPage: 3 });
  expect(searches).toEqual([[`${PLACE}${query}`, 'Bearer secret']]);
});

test('a token serves for a minute; without one nothing is searched, and the next page asks again', async () => {
  // 61 seconds on, a token from the tests before has expired. The clock then stands still, so the
  // last two fetches share one token: three fetches, two token requests, two searches.
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000);
  const { answers, requests, searches } = openJobService('');
  await expect(useJobs.fetch(REQUEST)).resolves.toMatchObject({ jobs: [], totalPage: 0 });
  expect(searches).toEqual([]);
  answers['POST token'] = { access_token: 'secret' };
  await useJobs.fetch(REQUEST);
  await useJobs.fetch({ ...REQUEST, page: 3 });
  expect(requests.filter(({ call }) => call === 'POST token')).toHaveLength(2);
  expect(searches).toHaveLength(2);
  now.mockRestore();
});

// The test before took its token at about 61 seconds ahead, so it lasts until about 121; 122 is
// just past that.
test('a page in place of the token is a failure, not a search without offers', async () => {
  // The token from before has run out.
  jest.useFakeTimers({ now: Date.now() + 122_000 });
  const { answers, searches } = openJobService();
  answers['POST token'] = '<html>Welcome to our hotel</html>';
  // The expectation is attached before the time passes, so a rejection that comes meanwhile
  // already has its handler.
  const failure = expect(useJobs.fetch(REQUEST)).rejects.toThrow('can not be read');
  await pass(5000);
  await failure;
  expect(searches).toEqual([]);
  jest.useRealTimers();
});

test('an answer that names no pages has none', async () => {
  openJobService();
  // Must follow openJobService, which installs an adapter of its own.
  jobInstance.defaults.adapter = async (config) => ({
    data: { data: {} },
    status: 200,
    statusText: '',
    headers: {},
    config,
  });
  await expect(useJobs.fetch(REQUEST)).resolves.toMatchObject({ jobs: [], totalPage: 0 });
});
