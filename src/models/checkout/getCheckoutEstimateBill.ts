/*
 * Picks the model that fits a kind of purchase and builds it from the caller's options, whose type
 * follows from the kind.
 */
import { PurchaseContractCheckoutEstimateBill, RideCheckoutEstimateBill } from './estimateBill';

export const CHECKOUT_ESTIMATE_BILL_TYPE = {
  RIDE: 'RIDE',
  PURCHASE_CONTRACT: 'PURCHASE_CONTRACT',
  PURCHASE_CONTRACT_TOP_UP_MINUTES: 'PURCHASE_CONTRACT_TOP_UP_MINUTES',
} as const;

const MODELS = { RIDE: RideCheckoutEstimateBill, PURCHASE_CONTRACT: PurchaseContractCheckoutEstimateBill };
type Models = typeof MODELS;

/** For screens that show what was charged. Top-ups have no such screen. */
export function getCheckoutEstimateBill<Kind extends keyof Models>(
  kind: Kind,
  options: ConstructorParameters<Models[Kind]>[0],
): InstanceType<Models[Kind]> {
  // Own keys only: a name like 'toString' sits on the prototype, and a top-up must end here too.
  if (!Object.hasOwn(MODELS, kind)) throw new Error(`have no type ${kind}`);
  const Model = MODELS[kind] as new (given: typeof options) => InstanceType<Models[Kind]>;
  return new Model(options);
}
