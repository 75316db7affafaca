import type { JobsPage } from '@/hooks/queries/jobs';
import type { Job } from '@/models/job';

const PAUSE_MS = 500;

/** Page 1 at once, the others one by one into a buffer. */
export type JobSearch = {
  /** A new search. What the one before still brings is dropped. */
  start(): void;
  /** Shows the buffer: the map has come to rest. A page that failed is asked for again. */
  reveal(): void;
  stop(): void;
};

export type JobSearchState = {
  /** What the rider sees. The same list as long as nothing else is shown. */
  jobs: Job[];
  popularJobNosCount: number;
  /** The first page is on its way. */
  isLoading: boolean;
  /** The last page is there. */
  isComplete: boolean;
  /** A page could not be read, and is not being asked for. */
  isFailed: boolean;
};

export const BEFORE_SEARCH: JobSearchState = {
  jobs: [],
  popularJobNosCount: 0,
  isLoading: true,
  isComplete: false,
  isFailed: false,
};

type Options = {
  /** `isRepeated`: the rider has been told that it failed before. */
  fetchPage: (page: number, isRepeated: boolean) => Promise<JobsPage>;
  onChange: (state: JobSearchState) => void;
};

export function createJobSearch({ fetchPage, onChange }: Options): JobSearch {
  let state = BEFORE_SEARCH;
  let search = 0;
  let page = 1;
  let pageCount = 0;
  let buffer: Job[] = [];
  let timer: ReturnType<typeof setTimeout>;

  const change = (changes: Partial<JobSearchState>) => {
    state = { ...state, ...changes };
    onChange(state);
  };

  const take = ({ jobs, totalPage, popularJobNos }: JobsPage) => {
    const isFirst = page === 1;
    if (isFirst) pageCount = totalPage;
    if (isFirst || jobs.length > 0) buffer = isFirst ? jobs : [...buffer, ...jobs];
    page += 1;
    const isComplete = page > pageCount;
    if (!isComplete) timer = setTimeout(load, PAUSE_MS);
    change({
      // A rider who sees offers keeps them until the map rests; one who sees none waits for the first.
      jobs: isFirst || state.jobs.length === 0 ? buffer : state.jobs,
      popularJobNosCount: popularJobNos.length,
      isLoading: false,
      isComplete,
    });
  };

  const fail = () => {
    if (page === 1) buffer = [];
    change({ jobs: page === 1 ? buffer : state.jobs, isLoading: false, isFailed: true });
  };

  const load = async (isRepeated = false) => {
    const mine = search;
    // Whoever starts a search publishes its filter only afterwards, in the same turn.
    await null;
    if (mine !== search) return;
    const result = await fetchPage(page, isRepeated).catch(() => null);
    if (mine !== search) return;
    if (result) take(result);
    else fail();
  };

  const stop = () => {
    search += 1;
    clearTimeout(timer);
  };

  return {
    start: () => {
      stop();
      page = 1;
      change({ isLoading: true, isComplete: false, isFailed: false });
      load();
    },
    reveal: () => {
      // The buffer is still that of the search before.
      if (state.isLoading) return;
      if (state.jobs !== buffer) change({ jobs: buffer });
      if (!state.isFailed || page === 1) return;
      change({ isFailed: false });
      load(true);
    },
    stop,
  };
}
