import type { StationRecord } from '@/models/records/station';
import { buildMachines, type Machine } from './city/machines';
import type { Trip } from './city/motion';
import type { Reservation } from './city/reservations';
import { buildStations } from './city/stations';
import type { Fault } from './faults';
import type { Mail, Sms } from './mails';
import { type Random, seededRandom } from './random';
import type { LogEntry } from './requestLog';
import type { Rider } from './riders/rider';
import { seedRiders } from './riders/seedRiders';
import { Sockets } from './sockets';
import type { Upload } from './uploads';

/** A city with its riders: nothing of it is shared with another world. */
export type World = {
  readonly name: string;
  readonly random: Random;
  readonly scooterStations: StationRecord[];
  readonly vehicleStations: StationRecord[];
  readonly machines: Machine[];
  readonly riders: Rider[];
  readonly sockets: Sockets;
  /** Access token → account. */
  readonly tokens: Map<string, number>;
  readonly onceTokens: Map<string, { accountId: number; usesLeft: number }>;
  readonly reservations: Map<Machine, Reservation>;
  readonly mails: Mail[];
  readonly sms: Sms[];
  readonly uploads: Map<number, Upload>;
  readonly faults: Fault[];
  readonly log: LogEntry[];
  readonly trips: Trip[];
  ticks: number;
  isPaused: boolean;
  /** Mails open themselves after this time; null: somebody has to open them. */
  opensMailsAfterMs: number | null;
  lastId: number;
  lastRequestAt: number;
};

/** How many there are in each world. */
export type CitySize = { machines: number; stations: number };

export function createWorld(name: string, size: CitySize): World {
  const random = seededRandom(name);
  const stations = buildStations(size.stations, random);
  const world: World = {
    name,
    random,
    scooterStations: stations.scooters,
    vehicleStations: stations.vehicles,
    machines: buildMachines(size.machines, stations, random),
    riders: [],
    sockets: new Sockets(),
    tokens: new Map(),
    onceTokens: new Map(),
    reservations: new Map(),
    mails: [],
    sms: [],
    uploads: new Map(),
    faults: [],
    log: [],
    trips: [],
    ticks: 0,
    isPaused: false,
    opensMailsAfterMs: null,
    lastId: 1000,
    lastRequestAt: Date.now(),
  };
  seedRiders(world);
  return world;
}

const FORGOTTEN_AFTER_MS = 60 * 60_000;

/** Worlds are created when first asked for, and forgotten an hour after the last request. */
export class Worlds {
  private readonly worlds = new Map<string, World>();

  constructor(private readonly size: CitySize) {}

  open(name: string): World {
    const world = this.worlds.get(name) ?? createWorld(name, this.size);
    world.lastRequestAt = Date.now();
    this.worlds.set(name, world);
    return world;
  }

  /** The ones that somebody watches: a city without a watcher stands still. */
  watched() {
    return [...this.worlds.values()].filter(({ sockets }) => sockets.count > 0);
  }

  forgetOld(now = Date.now()) {
    for (const { name, lastRequestAt, sockets } of this.worlds.values()) {
      if (sockets.count === 0 && now - lastRequestAt > FORGOTTEN_AFTER_MS) this.worlds.delete(name);
    }
  }
}
