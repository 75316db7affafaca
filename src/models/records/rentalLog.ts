import type { RidePlanRecord } from './plan';
import type { RideCosts } from './rideBill';
import type { StationRecord } from './station';

/** One ride as the service sends it. E-motorbike rides lack the member `scootersInfoId` altogether. */
export type RentalLogRecord = {
  id: number;
  accountId?: number;
  /** JSON text of a `RideBill`. */
  bill?: string | null;
  cost?: number;
  costPerMinDurationsAndCosts?: RideCosts;
  createdAt?: string;
  discountNormalMinutes?: number;
  discountStopMinutes?: number;
  endStationId?: number | null;
  engineLicenseNumber?: string;
  error?: unknown;
  extraFee?: number | null;
  fillUpRavoCoin?: number;
  invoiceId?: number | null;
  isPaid?: boolean;
  lastRentalStartedAt: string;
  lastRentalEndedAt?: string | null;
  meter?: number;
  minPrice?: number;
  minPriceDiscount?: number;
  normalMinutes?: number;
  /** JSON text of `OnOffAction[]`, oldest first. */
  onOffActionsRecord?: string | null;
  /** The record, or its JSON text. */
  ridePlan?: RidePlanRecord | string | null;
  scootersInfoId?: number | null;
  ModemID?: string | null;
  startStationId?: number;
  stopMinutes?: number;
  transactionLogId?: number | null;
  updatedAt?: string;
  satisfaction?: number | null;
};

/** The same ride with its stations found and its times read, as the queries hand it on. */
export type RentalLogFields = Omit<RentalLogRecord, 'lastRentalStartedAt' | 'lastRentalEndedAt'> & {
  lastRentalStartedAt: Date;
  lastRentalEndedAt?: Date | null;
  startStation?: StationRecord;
  endStation?: StationRecord;
};

export type OnOffAction = { type: 'on' | 'off'; createdAt: string };

export type RentalPhotoReply = { link?: string | null };
export type RentalImageReply = { raw: { id: number } };
