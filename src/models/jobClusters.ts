import Supercluster from 'supercluster';
import type { MapRest, Place } from '@/platform/map.types';
import type { Job } from './job';

/** What stands at one place of the map: an offer, or several that lie too close together to be told apart. */
export type JobSpot = {
  /** Names it among the spots of the same offers. */
  key: string;
  place: Place;
  jobCount: number;
  /** An offer that stands alone, or the number of the cluster. */
  job: Job | null;
  clusterId: number | null;
  /** A zoom at which the spot is there. */
  zoom: number;
};

/** In points, and up to the nearest zoom: offers in one house never part. */
const SETTINGS = { radius: 160, maxZoom: 21 };
/** The index keeps the places of clusters a little less precisely than their offers' own. */
const SAME_PLACE = 1e-5;

type Box = [west: number, south: number, east: number, north: number];
type Feature = ReturnType<Supercluster<Job>['getClusters']>[number];

const boxOf = ({ latitude, longitude, latitudeDelta, longitudeDelta }: MapRest['region']): Box => [
  longitude - longitudeDelta * 0.5,
  latitude - latitudeDelta * 0.5,
  longitude + longitudeDelta * 0.5,
  latitude + latitudeDelta * 0.5,
];

/** Finds what a view of the map shows among thousands of offers. Those without a place are on none. */
export class JobClusters {
  private readonly index: Supercluster<Job>;
  private readonly spots = new Map<string, JobSpot>();

  constructor(private readonly jobs: readonly Job[]) {
    this.index = new Supercluster<Job>(SETTINGS).load(
      jobs
        .filter(({ hasPlace }) => hasPlace)
        .map((job) => ({
          type: 'Feature',
          geometry: { type: 'Point', coordinates: [job.longitude, job.latitude] },
          properties: job,
        })),
    );
  }

  /** Spots that were there before stay the same objects. */
  spotsIn({ region, zoom }: MapRest): JobSpot[] {
    return this.spotsInBox(boxOf(region), zoom);
  }

  jobsIn(clusterId: number): Job[] {
    return this.index.getLeaves(clusterId, Number.POSITIVE_INFINITY).map(({ properties }) => properties);
  }

  /** The same spot among these offers: the numbers of clusters change with every new list. */
  find(spot: JobSpot): JobSpot | null {
    if (spot.job) return this.jobs.some(({ id }) => id === spot.job?.id) ? spot : null;
    const { latitude, longitude } = spot.place;
    const region = { latitude, longitude, latitudeDelta: SAME_PLACE, longitudeDelta: SAME_PLACE };
    return this.spotsInBox(boxOf(region), spot.zoom).find(({ jobCount }) => jobCount === spot.jobCount) ?? null;
  }

  private spotsInBox(box: Box, zoom: number) {
    return this.index.getClusters(box, zoom).map((feature) => this.spotOf(feature, zoom));
  }

  private spotOf({ properties, geometry }: Feature, zoom: number): JobSpot {
    const cluster = 'cluster_id' in properties ? properties : null;
    const key = cluster ? `cluster ${cluster.cluster_id}` : `job ${(properties as Job).id}`;
    const known = this.spots.get(key);
    if (known) return known;
    const [longitude = 0, latitude = 0] = geometry.coordinates;
    const spot: JobSpot = {
      key,
      place: { latitude, longitude },
      jobCount: cluster?.point_count ?? 1,
      job: cluster ? null : (properties as Job),
      clusterId: cluster?.cluster_id ?? null,
      zoom,
    };
    this.spots.set(key, spot);
    return spot;
  }
}
