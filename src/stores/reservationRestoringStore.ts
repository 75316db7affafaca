import { createStore } from './createStore';
import { useMachinesStore } from './machinesStore';

/** A scooter's id, or its imei. */
type ScooterKey = number | string;
type Reserved = { key: ScooterKey; expired: number };

const SWEEP_MS = 60_000;

/** Watches everybody's reservations and frees the scooters whose time is over: the service tells of cancellations only. */
export class RestoringScooterReservationStatus {
  scooterReservedList: Reserved[] = [];
  currentCheckRestoringInterval: ReturnType<typeof setInterval> | null = null;
  readonly checkRestoringInterval = SWEEP_MS;

  constructor(readonly restore: (keys: ScooterKey[]) => void = () => {}) {}

  get reservedScootersKey() {
    return this.scooterReservedList.map(({ key }) => key);
  }

  /** One scooter may be listed by id and by imei, from a time when the fleet was not loaded yet. */
  private identify() {
    const names = new Map<ScooterKey, string>();
    for (const { id, imei } of useMachinesStore.getState().scooters) {
      if (id !== null) names.set(id, imei);
    }
    return (key: ScooterKey) => names.get(key) ?? key;
  }

  addScooterReserved({ key, expired }: Reserved) {
    const listed = this.scooterReservedList.find((entry) => entry.key === key);
    if (listed) listed.expired = Math.max(listed.expired, expired);
    else this.scooterReservedList.push({ key, expired });
  }

  removeScootersFromReservedList(keys: ScooterKey[]) {
    const nameOf = this.identify();
    const gone = new Set(keys.map(nameOf));
    this.scooterReservedList = this.scooterReservedList.filter(({ key }) => !gone.has(nameOf(key)));
  }

  restoreSpecificScooterReservationStatus(key: ScooterKey) {
    this.restore([key]);
    this.removeScootersFromReservedList([key]);
  }

  restoreScooterReservationStatus() {
    const nameOf = this.identify();
    const now = Date.now();
    // Somebody may have booked the scooter again: as long as one of its entries runs, it is held.
    const held = new Set(
      this.scooterReservedList.filter(({ expired }) => expired >= now).map(({ key }) => nameOf(key)),
    );
    const over = this.reservedScootersKey.filter((key) => !held.has(nameOf(key)));
    if (over.length === 0) return;
    this.restore(over);
    this.removeScootersFromReservedList(over);
  }

  execute() {
    this.currentCheckRestoringInterval ??= setInterval(
      () => this.restoreScooterReservationStatus(),
      this.checkRestoringInterval,
    );
  }
}

export const initState = {
  restoringScooterReservationStatus: null as RestoringScooterReservationStatus | null,
};

/** Holds the one watch of the app, so that a ride that begins can end its own reservation. */
export const useRestoringReservationStatusStore = createStore(initState, (set) => ({
  setRestoringScooterReservationStatus: (restoringScooterReservationStatus: RestoringScooterReservationStatus) =>
    set({ restoringScooterReservationStatus }),
}));
