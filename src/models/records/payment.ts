export type CardRecord = {
  id: number;
  accountId: number;
  /** 1 VISA, 2 Mastercard, 3 JCB, 4 UnionPay, 5 American Express. */
  cardType: number;
  lastFour: string;
  isValid: boolean;
};

/** A rider's payment of a ride. E-motorbikes are named by `modemId` and carry `details`. */
export type CheckoutRequest = {
  extraFee: number;
  firstImgId: number;
  selectedCard: number;
  useRavoCoin: boolean;
  rentalLogId?: number;
  imei?: string;
  modemId?: string;
  details?: string;
  /** LINE Pay only. */
  prime?: string | null;
  frontendRedirectUrl?: string;
};

export type CheckoutResult = {
  amount?: number;
  pointsToDeduct?: number;
  /** LINE Pay: the trade and the page on which the rider pays. */
  rec_trade_id?: string;
  payment_url?: string;
  /** Refusals. */
  error?: string;
  paymentStatus?: { bank_result_msg?: string };
};
export type CheckoutReply = { success?: boolean; result?: CheckoutResult };

/** A LINE Pay trade as the service books it. */
export type PaymentRecordRecord = {
  id: number;
  tradeType: 'Ride' | 'Purchase' | 'TopUp' | 'Acquire';
  /** "CONTRACT" for the purchase of a plan. */
  tradeCategory?: string | null;
  /** JSON text of `PaymentRecordDetails`. */
  details: string;
  isSuccess: boolean;
};
export type PaymentRecordDetails = {
  scooterRentalLogId?: number;
  userContractId?: number;
  minutes?: number;
  price?: number;
};

/** A movement of the rider's coins or money. */
export type TransactionLogRecord = {
  id: number;
  accountId: number;
  /** "Deduct", "Deposit", "Mission", ...: the kinds of `MachineConstants`. */
  type: string;
  points: number | null;
  amount: number;
  cash: number;
  description: string | null;
  EngineLicenseNumber?: string | null;
  ModemId?: string | null;
  deviceType?: string | null;
  iccid?: string | null;
  imei?: string | null;
  invitationCode?: string | null;
  payType?: string | null;
  recTradeId?: string | null;
  createdAt: string;
  updatedAt?: string;
};
