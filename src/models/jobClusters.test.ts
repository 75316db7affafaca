/*
 * Checks how offers gather into spots on the map: those at one place stay together, those without
 * coordinates are left out, and a spot can be found again in a new list.
 */
import { Job } from './job';
import { JobClusters } from './jobClusters';

/**
 * The empty link is needed, since Job reads link.job.
 */
const job = (jobNo: string, lat: unknown, lon: unknown) => new Job({ jobNo, lat, lon, link: {} } as never);
const VIEW = { region: { latitude: 24.8, longitude: 121, latitudeDelta: 0.02, longitudeDelta: 0.02 }, zoom: 16 };

/**
 * All twelve share one point, given as text, which Job turns into numbers.
 */
const CAFE = Array.from({ length: 12 }, (_, index) => job(`cafe${index}`, '24.8', '121'));
const ALONE = job('alone', 24.805, 121.005);

test('offers in one house stay together at the nearest zoom, and all of them are told', () => {
  const clusters = new JobClusters([...CAFE, ALONE]);
  const spots = clusters.spotsIn({ ...VIEW, zoom: 21 });
  expect(spots.map(({ jobCount }) => jobCount).sort()).toEqual([1, 12]);
  const cafe = spots.find(({ job: single }) => !single);
  expect(clusters.jobsIn(cafe?.clusterId as number)).toHaveLength(12);
  // Asking again gives the same object, not merely an equal one.
  expect(clusters.spotsIn({ ...VIEW, zoom: 21 })[0]).toBe(spots[0]);
});

test('offers without a place are on no map', () => {
  // Null and empty text become 0, undefined becomes NaN.
  const nowhere = [job('a', null, null), job('b', 0, 0), job('c', undefined, undefined), job('d', '', '')];
  // Nearly the whole world is in view, so an offer at 0, 0 would show if it were kept.
  const world = { region: { latitude: 0, longitude: 0, latitudeDelta: 170, longitudeDelta: 359 }, zoom: 21 };
  expect(new JobClusters(nowhere).spotsIn(world)).toEqual([]);
});

test('a spot is found again among new offers only where it is still the same', () => {
  const before = new JobClusters([...CAFE, ALONE]);
  const [cafe, alone] = [12, 1].map((count) => before.spotsIn(VIEW).find(({ jobCount }) => jobCount === count));
  if (!cafe || !alone) throw new Error('Both are in view.');

  // Elsewhere others have come: all clusters are numbered anew.
  const others = Array.from({ length: 40 }, (_, index) => job(`other${index}`, 24.79, 120.99 + (index % 2) * 0.01));
  const after = new JobClusters([...others, ...CAFE]);
  const found = after.find(cafe);
  expect(found?.clusterId).not.toBe(cafe.clusterId);
  expect(after.jobsIn(found?.clusterId as number)).toEqual(CAFE);
  expect(after.find(alone)).toBeNull();
  // A thirteenth offer at the same place makes it another spot, since the count no longer matches.
  expect(new JobClusters([...CAFE, job('new', 24.8, 121)]).find(cafe)).toBeNull();
});
