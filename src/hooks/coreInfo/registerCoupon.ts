/*
 * Holds the state of the register coupon as two flags in the core info. Reads and changes each
 * take a turn of `changeInTurn`, and a change lays its patch over the stored record, or over
 * `DECLINED` when there is none.
 */
import type { CoreInfoMeta } from '@/models/records/meta';
import { type CoreInfoReader, type CoreInfoWriter, changeInTurn } from './coreInfo';

type RegisterCoupon = NonNullable<CoreInfoMeta['REGISTER_COUPON']>;

const KEY = 'REGISTER_COUPON';
/** Riders without a record are never offered the coupon. */
const DECLINED: RegisterCoupon = { cancelClaimCoupon: true };
export const OFFERED: RegisterCoupon = { claimedCoupon: false, cancelClaimCoupon: false };

/** What became of the new rider's coupon. */
export class SentRegisterCoupon {
  readonly readRegisterCoupon: CoreInfoReader;
  readonly writeRegisterCoupon: CoreInfoWriter;

  constructor(access: { readRegisterCoupon: CoreInfoReader; writeRegisterCoupon: CoreInfoWriter }) {
    this.readRegisterCoupon = access.readRegisterCoupon;
    this.writeRegisterCoupon = access.writeRegisterCoupon;
  }

  static getRegisterCouponKey() {
    return KEY;
  }

  getRegisterCoupon() {
    return changeInTurn(() => this.read());
  }

  setRegisterCoupon(patch: RegisterCoupon) {
    // Uses the private `read`, as `getRegisterCoupon` would ask for another turn inside this one.
    // Without a record, `setClaimedCoupon` saves both flags as true, because `DECLINED` lies
    // beneath the patch.
    return changeInTurn(async () => this.writeRegisterCoupon(KEY, { ...(await this.read()), ...patch }));
  }

  setClaimedCoupon = () => this.setRegisterCoupon({ claimedCoupon: true });
  setCanceledCoupon = () => this.setRegisterCoupon({ cancelClaimCoupon: true });
  /** Opens the offer. */
  initRegisterCoupon = () => this.setRegisterCoupon(OFFERED);

  private async read(): Promise<RegisterCoupon> {
    return (await this.readRegisterCoupon(KEY)) ?? DECLINED;
  }
}
