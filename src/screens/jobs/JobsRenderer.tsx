import type { Job } from '@/models/job';
import { JobClusters, type JobSpot } from '@/models/jobClusters';
import type { MapRest } from '@/platform/map.types';
import { BrowseJobsConfig } from './browseJobsConfig';
import { JobMarkerContainer } from './JobMarkers';

/** One list of offers as the map and the sheet over it show them. */
export class JobsRenderer {
  private clusters: JobClusters | null = null;

  constructor(readonly jobs: readonly Job[] = []) {}

  /** Thousands of offers take a moment: only once, and only when somebody asks. */
  createCluster() {
    this.clusters ??= new JobClusters(this.jobs);
    return this.clusters;
  }

  renderJobs(view: MapRest, selected: JobSpot | null, onSelect: (spot: JobSpot) => void) {
    const selectedKey = this.follow(selected)?.key;
    return this.createCluster()
      .spotsIn(view)
      .map((spot) => (
        <JobMarkerContainer key={spot.key} spot={spot} isSelected={spot.key === selectedKey} onPress={onSelect} />
      ));
  }

  getBrowseJobsConfig(selected: JobSpot | null) {
    const { job = null, clusterId = null } = this.follow(selected) ?? {};
    if (job) return new BrowseJobsConfig().updateToShowJobInformation(job);
    return new BrowseJobsConfig(clusterId === null ? this.jobs : this.createCluster().jobsIn(clusterId), true);
  }

  /** What the rider has pressed may be from an earlier list. */
  private follow(selected: JobSpot | null) {
    return selected && this.createCluster().find(selected);
  }
}
