/*
 * Times the grouping of map jobs into clusters, once through the JobClusters index and once by a
 * plain scan over the same jobs. The catalogue's offers become Job models while the module loads,
 * so making them costs neither side anything. `run` gives one row for building the index and one
 * for a single view, and the view's row alone has a naive figure beside it.
 */
import '../lib/withoutPhone';
import { Job } from '@/models/job';
import { JobClusters } from '@/models/jobClusters';
import { regionAt } from '@/platform/mapView';
import { allOffers } from '../../local-service/catalogue/jobs';
import { CENTRE } from '../../local-service/city/stations';

const NEARBY = 3000;
const CLUSTER_RADIUS = 80;
const VIEW = { region: regionAt(CENTRE, 16, { width: 390, height: 844 }), zoom: 16 };

const jobs = allOffers()
  .slice(0, NEARBY)
  .map(({ record }) => new Job(record));

/** Each offer joins the first group that is near enough, and the whole list is gone through for every view. */
function groupedWithoutIndex() {
  const { latitude, longitude, latitudeDelta, longitudeDelta } = VIEW.region;
  // Degrees that CLUSTER_RADIUS covers on each axis: 80 of 844 pixels are about 9.5 % of
  // latitudeDelta, 80 of 390 about 20.5 % of longitudeDelta.
  const reach = {
    latitude: (latitudeDelta / 844) * CLUSTER_RADIUS,
    longitude: (longitudeDelta / 390) * CLUSTER_RADIUS,
  };
  const groups: { first: Job; jobs: Job[] }[] = [];
  for (const job of jobs) {
    const isInView =
      job.hasPlace &&
      Math.abs(job.latitude - latitude) <= latitudeDelta / 2 &&
      Math.abs(job.longitude - longitude) <= longitudeDelta / 2;
    if (!isInView) continue;
    // Each difference is divided by its own reach, so a distance of 1 is the edge on both axes. It
    // is measured to the group's first job, which stays the centre however many join.
    const near = groups.find(
      ({ first }) =>
        Math.hypot(
          (first.latitude - job.latitude) / reach.latitude,
          (first.longitude - job.longitude) / reach.longitude,
        ) <= 1,
    );
    if (near) near.jobs.push(job);
    else groups.push({ first: job, jobs: [job] });
  }
  return groups;
}

/** Milliseconds of one run, the middle one of many. */
function time(run: () => unknown, runs = 51) {
  const times = Array.from({ length: runs }, () => {
    const from = performance.now();
    run();
    return performance.now() - from;
  });
  return times.sort((a, b) => a - b)[Math.floor(runs / 2)] as number;
}

export function run() {
  // Built outside the timer, so that the view's row leaves out the indexing.
  const clusters = new JobClusters(jobs);
  return [
    { what: `indexing ${NEARBY} jobs for the map`, ours: time(() => new JobClusters(jobs)) },
    { what: `one view of them`, ours: time(() => clusters.spotsIn(VIEW)), naive: time(groupedWithoutIndex) },
  ];
}
