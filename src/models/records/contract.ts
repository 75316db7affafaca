import type { RidePlanDetails, RidePlanRecord, UserRidePlanRecord } from './plan';

export type GiftRidePlan = { type: 'Week' | 'TwoWeeks' | 'Month' };
export type TopUpOption = { id: number; minutes: number; price: number; tag?: string };

export type ContractDetails = {
  /** Monthly instalments. */
  installments?: number;
  convertContractId?: number | null;
  topUp?: TopUpOption[];
  descAttrs?: { nickname?: string; originalPrice?: number; hidden?: boolean };
  giftRidePlans?: GiftRidePlan[];
  maxPurchaseTimes?: number;
  forCompareSpecificUpgrade?: { price?: number; ignoreComparePrice?: boolean };
  disableTerminate?: boolean;
  disabled?: boolean;
  actualPayPrice?: number;
};

/** The purchasable form of a ride plan. */
export type ContractRecord = {
  id: number;
  /** The id of the plan that it sells. */
  itemId: number;
  /** "Monthly" or "PayOff". */
  paymentType?: string;
  series?: unknown;
  /** JSON text of `ContractDetails`, or already read. */
  details?: string | ContractDetails | null;
};

/** The contract with its text read. */
export type CatalogueContract = Omit<ContractRecord, 'details'> & { details: ContractDetails };

/** A plan of the catalogue with the contracts that sell it, texts read. */
export type PlanWithContracts = Omit<RidePlanRecord, 'id' | 'details' | 'description'> & {
  id: number;
  series?: unknown;
  details: RidePlanDetails;
  description: Record<string, unknown>;
  contracts: CatalogueContract[];
};

/** One plan period of a bought contract. */
export type ActivateData = {
  idx: number;
  /** When the instalment is due. */
  date: string;
  isGift?: boolean;
  isPaid?: boolean;
  isActivated?: boolean;
  ridePlanDuration?: [start: string, end: string];
  /** Bills of rides in the period name it as `userRidePlanId`. */
  activatedUserRidePlanId?: number | null;
  ridePlanId?: number;
  amount?: number;
  lastFour?: string;
};

export type UserContractDetails = {
  activateDatas?: ActivateData[];
  startTime?: string;
  endTime?: string;
  autoRenewCanceled?: boolean;
  opts?: PurchaseOptions & {
    startTimeMillis?: number;
    /** Set when the contract was bought by converting another. */
    customStartTimeMillis?: number;
    retriveLatestRemainingMinutes?: boolean;
  };
  /** "linePay", else by card. */
  paymentMethod?: string;
  notifyDatas?: { planMinutes?: number }[];
  autoRenewContractId?: number;
  descAttrs?: { nickname?: string };
  userCouponIdForAutoRenew?: number | null;
};

export type PayForTopUp = { minutes: number; price: number; date: string; paymentSuccess?: boolean };
export type PayUnpaidContractRentalBill = {
  paidRentalLogs?: number[];
  rentalLogCheckoutSuccess?: number[];
  lastFour?: string;
};

/** An entry of the activate log holds exactly one of these members: its kind. */
export type ActivateLog = {
  payForTopUp?: PayForTopUp;
  addRemainingMinutes?: { addedDate: string; minutesAdded: number; description?: string | null };
  payForActivate?: { paymentSuccess?: boolean; orderId?: string; date?: string };
  activateRecord?: unknown;
  terminated?: { date: string };
  payUnpaidContractRentalBill?: PayUnpaidContractRentalBill;
  autoRenewed?: { ts: number | string };
};

/** A contract that the rider bought. The catalogue's contract is joined by the app. */
export type UserContractRecord = {
  id: number;
  contractId: number;
  isActive: boolean;
  createdAt: string;
  /** JSON text of `UserContractDetails`. */
  details: string;
  /** JSON text of `ActivateLog[]`. */
  activateLogs: string;
  contract?: ContractRecord | null;
};

export type EffectContractReply = {
  activatedUserRidePlan?: UserRidePlanRecord | null;
  activeUserContract?: UserContractRecord[];
  runningUserContract?: UserContractRecord[];
  nextActivateRidePlan?: RidePlanRecord | null;
};

/** Body of purchases, top-ups and their estimates. */
export type PurchaseOptions = Record<string, unknown> & { userCouponId?: number | null };

export type CanPurchaseReply = {
  canPurchase: boolean;
  reasons?: string[];
  purchaseRecords?: Record<string, { count: number; email: string }>;
};
export type EstimateContractReply = { error?: string; result?: UserContractRecord };
export type PurchaseContractReply = { error?: string; success?: boolean; createdUserContract?: UserContractRecord };
export type PurchaseByLinePayReply = {
  error?: string;
  success?: boolean;
  rec_trade_id?: string;
  payment_url?: string;
};

export type EstimateTopUpReply = { error?: string; estimatedResult?: Partial<TopUpOption> };
export type TopUpReply = {
  error?: string;
  /** The log entry of this top-up, hence the member within the member. */
  payForTopUp?: { payForTopUp: PayForTopUp };
  updatedUserRidePlan?: UserRidePlanRecord;
};
export type TopUpByLinePayReply = {
  error?: string;
  success?: boolean;
  paymentUrl?: { rec_trade_id?: string; payment_url?: string };
};

export type TerminationOptions = { terminateUserRidePlan?: boolean; ignoreLiquidatedDamages?: boolean };
export type TerminationReply = { error?: string; terminatedUserContract?: UserContractRecord };
export type LiquidatedDamagesReply = { liquidatedDamages: number };

export type PayUnpaidContractReply = {
  error?: string;
  /** `orderId` is "c-", the user contract's id, "_a-" and the instalment's `idx`. */
  payUnpaidActivateDataResult?: { paymentSuccess?: boolean; orderId: string }[];
  payUnpaidRentalLogResult?: { payUnpaidContractRentalBill?: PayUnpaidContractRentalBill }[];
};
