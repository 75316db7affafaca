import { EnvConfig } from '@/constants/environment';
import type { JobBrowseCounts, JobSearchReply, JobTokenReply } from '@/models/records/job';
import { jobAuthInstance, jobInstance } from './clients';
import { at, get, post } from './endpoint';
import { ApiQueryCacheProxy } from './timedCache';

const TOKEN_MS = 60_000;

/** They change over weeks: one run of the app asks for each list once. */
const askedOnce = <Args extends unknown[], Result>(call: (...args: Args) => Promise<Result>) =>
  new ApiQueryCacheProxy(call, { cacheTime: Number.POSITIVE_INFINITY }).cachedApiQuery;

/** The outside job service, and what the rider's own service knows of its offers. */
export const jobApi = {
  /** A failure carries the client's secret in its request: it must not reach a log or a report. */
  getAccessJobToken: new ApiQueryCacheProxy(
    post<JobTokenReply>('/token', {
      client: jobAuthInstance,
      body: () =>
        `grant_type=client_credentials&scope=c_job&client_id=${EnvConfig.JOB_CLIENT_ID}&client_secret=${EnvConfig.JOB_CLIENT_SECRET}`,
    }),
    { cacheTime: TOKEN_MS, isUsable: ({ data }) => Boolean(data.access_token) },
  ).cachedApiQuery,
  getJobs: (query: string, token: string) =>
    jobInstance.get<JobSearchReply>(`/jobs?${query}`, { headers: { Authorization: `Bearer ${token}` } }),

  recordClickJob: post<unknown, [school: string | null, dep: string | null, jobNo: string]>(
    '/one-o-four/self/click-job',
    { body: (school, dep, jobNo) => ({ school, dep, jobNo }) },
  ),
  getJobBrowseCount: get<JobBrowseCounts, [ids: readonly string[]]>(
    (ids) => `/one-o-four/unique-clicks/${ids.map(encodeURIComponent).join(',')}`,
  ),
  getAroundJobNos: askedOnce(get<string[], [school: string]>((school) => at`one-o-four/school-hot-jobs/${school}`)),
  getPopularJobNos: askedOnce(
    get<string[], [school: string, department: string]>(
      (school, department) => at`one-o-four/school-dep-hot-jobs/${school}/${department}`,
    ),
  ),
};
