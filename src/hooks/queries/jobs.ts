import { jobApi } from '@/api/jobApi';
import { Job } from '@/models/job';
import type { JobFilter } from '@/models/jobFilter';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { defineQuery } from './defineQuery';

const PAGE_SIZE = 500;

export type JobsPage = {
  jobs: Job[];
  totalPage: number;
  /** In demand at the rider's school, and among those who study the same there. */
  aroundJobNos: string[];
  popularJobNos: string[];
};

function filterQueryOf(filter: JobFilter, { aroundJobNos, popularJobNos }: JobsPage) {
  const isPopular = filter.isFilteredPopularJobs;
  if (filter.isFilteredAroundJobs || (isPopular && !filter.department))
    return filter.getAroundJobsQueryString(aroundJobNos);
  return isPopular ? filter.getPopularJobsQueryString(popularJobNos) : filter.fetchMethodQueryString;
}

type PageRequest = { lat: number; lon: number; page: number };

/**
 * One page of the offers for the filter of the moment. The entry is named by the page's number alone: whoever wants it
 * for another filter cancels the load that runs.
 */
export const useJobs = defineQuery({
  key: ({ page }: PageRequest) => ['jobs', page],
  read: async ({ lat, lon, page }): Promise<JobsPage> => {
    const filter = useJobFilterStore.getState().jobFilter;
    const { school, department } = filter;
    const found: JobsPage = {
      jobs: [],
      totalPage: 0,
      aroundJobNos: school ? (await jobApi.getAroundJobNos(school)).data : [],
      popularJobNos: school && department ? (await jobApi.getPopularJobNos(school, department)).data : [],
    };
    const reply = (await jobApi.getAccessJobToken()).data;
    // A hotel's network or a proxy answers with a page of its own, which says nothing about offers.
    if (typeof reply !== 'object') throw new Error('The answer can not be read.');
    const { access_token: token } = reply;
    if (!token) return found;

    const place = `lat=${lat}&lon=${lon}&pageSize=${PAGE_SIZE}&page=${page}&ro=2&asc=0&order=6`;
    const query = [place, filterQueryOf(filter, found)].filter(Boolean).join('&');
    const { list = [], totalPage = 0 } = (await jobApi.getJobs(query, token)).data.data;
    // The service knows no keywords.
    return { ...found, totalPage, jobs: filter.filterByKeyword(list.map((record) => new Job(record))) };
  },
  load: 'onRefetch',
  structuralSharing: false,
});

/** How many riders have shown interest in each of these offers. */
export const useJobsMapBrowseCount = defineQuery({
  key: (ids: readonly string[]) => ['jobs', 'browse', 'count', JSON.stringify(ids)],
  read: async (ids) => (await jobApi.getJobBrowseCount(ids)).data,
  load: 'once',
  when: (ids) => ids.length > 0,
  placeholder: {},
});
