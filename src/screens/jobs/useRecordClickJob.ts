import { jobApi } from '@/api/jobApi';
import { defineMutation } from '@/hooks/mutations/defineMutation';

type Click = { school?: string | null; department?: string | null; jobId: string };

/** Tells the service which offers students look at. Of other riders it wants to know nothing. */
export const useRecordClickJob = defineMutation({
  isQuiet: true,
  call: async ({ school = null, department = null, jobId }: Click) => {
    if (school === null && department === null) return true;
    return (await jobApi.recordClickJob(school, department, jobId)).data;
  },
});
