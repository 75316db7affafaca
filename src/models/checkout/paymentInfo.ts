import { PAYMENT_METHODS, type PaymentMethod } from '@/constants/app';
import { webPageAddress } from '@/utils/webHost';
import type { RideBill } from '../records/rideBill';

type Context = {
  /** Of the return photo. */
  uploadImageId?: number | string | null;
  userSelectedCreditCardId?: number | null;
  returnDevice?: { type?: string; imei?: string | null; ModemID?: string | null } | null;
  bill: RideBill;
};
type Options = { userPaymentMethod?: PaymentMethod | null; prime?: string | null };

/** Where LINE Pay sends the rider: a page that leads back into the app. */
export const getLinePayResultRedirectUrl = () => webPageAddress('appLink', { path: 'line_pay_checkout_result' });

/** The body of a ride's payment. Its members go out in the order in which they are set. */
class PaymentInfo {
  readonly extraFee: number;
  /** None is 0; one that was never asked for goes out as null. */
  readonly firstImgId: number;
  readonly selectedCard: number;
  readonly useRavoCoin: boolean;

  constructor({ uploadImageId, userSelectedCreditCardId }: Context) {
    this.extraFee = 0;
    this.firstImgId = Number(uploadImageId);
    this.selectedCard = Number(userSelectedCreditCardId);
    this.useRavoCoin = true;
  }
}

class ScooterPaymentInfo extends PaymentInfo {
  readonly rentalLogId: number | undefined;
  readonly imei: string | undefined;

  constructor(context: Context) {
    super(context);
    this.rentalLogId = context.bill.scooterRentalLogId;
    this.imei = context.returnDevice?.imei ?? undefined;
  }
}

class ScooterLinePayPaymentInfo extends ScooterPaymentInfo {
  readonly prime: string | null;
  readonly frontendRedirectUrl: string;

  constructor(context: Context, { prime }: Options) {
    super(context);
    this.prime = prime ?? null;
    this.frontendRedirectUrl = getLinePayResultRedirectUrl();
  }
}

class VehiclePaymentInfo extends PaymentInfo {
  readonly details: string;
  readonly rentalLogId: number | undefined;
  readonly modemId: string | undefined;

  constructor(context: Context) {
    super(context);
    this.details = 'ravo 騎乘租金';
    this.rentalLogId = context.bill.rentalLogId;
    this.modemId = context.returnDevice?.ModemID ?? undefined;
  }
}

type RidePaymentInfo = ScooterPaymentInfo | ScooterLinePayPaymentInfo | VehiclePaymentInfo;

/** Empty for a machine of no known type: nothing can be paid then. E-motorbike rides are paid by card alone. */
export function getPaymentInfo(context: Context, options: Options = {}): RidePaymentInfo | Record<string, never> {
  switch (context.returnDevice?.type) {
    case 'VEHICLE':
      return new VehiclePaymentInfo(context);
    case 'SCOOTER':
      return options.userPaymentMethod === PAYMENT_METHODS.LINE_PAY
        ? new ScooterLinePayPaymentInfo(context, options)
        : new ScooterPaymentInfo(context);
    default:
      return {};
  }
}
