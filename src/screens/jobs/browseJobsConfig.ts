import type { Job } from '@/models/job';

/** What the sheet over the jobs map shows. It is never changed in place. */
export class BrowseJobsConfig {
  /** There is a list behind the offer. */
  readonly isAbleToGoBack: boolean;

  constructor(
    readonly jobs: readonly Job[] = [],
    readonly showJobList = false,
    readonly job: Job | null = null,
    readonly showJobInformation = false,
  ) {
    this.isAbleToGoBack = jobs.length > 0;
  }

  updateToShowJobInformation(job: Job) {
    return new BrowseJobsConfig(this.jobs, false, job, true);
  }

  updateToShowJobList(jobs: readonly Job[]) {
    return new BrowseJobsConfig(jobs, true);
  }

  /** Whether the rider would see the same. Thousands of offers are compared as text only if nothing else tells. */
  isSameAs(other: BrowseJobsConfig) {
    if (this.jobs.length !== other.jobs.length || this.job?.id !== other.job?.id) return false;
    if (this.jobs === other.jobs && this.job === other.job) return this.showJobList === other.showJobList;
    return JSON.stringify(this) === JSON.stringify(other);
  }
}
