import { defineNotes } from '../notes';

/** A request for the money of a plan. It is noted from before the contracts end: afterwards nobody knows of the plan. */
export type Refund = {
  /** That of the running contract. */
  id: string;
  /** The running contract and the next one. */
  userContractIds: number[];
  /** For the staff, who pay the money back. Null once it is out. */
  ticket: { subject: string; description: string } | null;
  /** For the service. Null once it is out. */
  notice: { id: number; contractTitle: string } | null;
};

/** It stays until staff and service have been told, on whichever day that is. */
export const refundsLeft = defineNotes<Refund>('refund');
