import type { LoginData } from './account';
import type { ScooterMetaRecord } from './eFence';

/** Every frame of the service: `type` names the channel. */
export type SocketMessage<Data = unknown> = { type: string; data: Data };

/** "data-changed__scootersInfo", "data-changed__vehiclesInfo": a machine's changed fields, all as text. */
export type MachineChange = { key: string; data: Record<string, string | null> };

/** "scooterReserved__any"; `expired` in milliseconds. */
export type ScooterReserved = { imei: string; expired: number };
/** "scooterReservationCanceled__any" */
export type ScooterReservationCanceled = { imei: string };

/** "scooter-efence-status__" and the scooter's id. */
export type EFenceStatusChange = Required<Pick<ScooterMetaRecord, 'scooterId' | 'metaKey'>> & ScooterMetaRecord;

/** "update-email__" and the account's id. */
export type EmailUpdated = { email: string; accessToken: LoginData['accessToken'] };
