import type { MachineType } from './machine';

export type ReservationRecord = {
  id: number;
  type: MachineType;
  scootersInfoId?: number | null;
  vehiclesInfoId?: number | null;
  imei?: string;
  EngineLicenseNumber?: string;
  createdAt: string;
  /** Milliseconds. */
  expired?: number;
  isPickUp?: boolean;
};

/** Without a reservation the service answers an empty value, and the app holds an empty record. */
export type CurrentReservation = ReservationRecord | Record<string, never>;

/** Somebody's reservation: all that other riders may know of it. */
export type OverallReservationRecord = { scootersInfoId: number; expired: number };

export type ReservationRequest = { engineLicenseNumber: string };
