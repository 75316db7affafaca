import type { Coupon } from '@/models/coupon';
import { createStore } from './createStore';

/** With the code of the link that offers it, which need not be the catalogue's. */
export type OfferedCoupon = Pick<Coupon, 'id' | 'name'> & { code: string };

export const acquireCouponModalStoreInitState = { acquireCoupon: null as OfferedCoupon | null };

/** The coupon that a link offers, until the rider has answered on the dashboard. It outlives a logout. */
export const useAcquireCouponModalStore = createStore(acquireCouponModalStoreInitState, (set) => ({
  setAcquireCoupon: (acquireCoupon: OfferedCoupon) => set({ acquireCoupon }),
  cleanAcquireCoupon: () => set(acquireCouponModalStoreInitState),
}));
