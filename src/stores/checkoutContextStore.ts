import type { PaymentMethod } from '@/constants/app';
import { createStore } from './createStore';

export type CheckoutRoute = { name: string; params?: object };

let visits = 0;
/** Payments are remembered longer than the app runs. */
const newVisit = () => `${Date.now()}/${++visits}`;

const initial = {
  /** What is being paid for: of another checkout nothing here counts. */
  subject: null as string | null,
  /** One stay in a checkout, its own pages included: a payment's receipt belongs to the visit that sent it. */
  visit: '',
  /** Chosen for this checkout only; it stands above the rider's stored method. */
  checkoutPaymentMethod: null as PaymentMethod | null,
  /** A page of LINE Pay that was opened before asks for another amount. */
  couponChosenAt: 0,
  currentCheckoutRouteContext: null as CheckoutRoute | null,
  failedCheckoutRouteContext: null as CheckoutRoute | null,
};

/** What a checkout must remember while the rider takes a photo, chooses a card or pays elsewhere. */
export const useCheckoutContextStore = createStore(
  initial,
  (set, get) => ({
    /** Of another checkout nothing counts here. */
    enterCheckout: (subject: string) => {
      if (get().subject !== subject) set({ ...initial, subject, visit: newVisit() });
    },
    setCheckoutPaymentMethod: (checkoutPaymentMethod: PaymentMethod | null) => set({ checkoutPaymentMethod }),
    noteCouponChosen: () => set({ couponChosenAt: Date.now() }),
    setCurrentCheckoutRouteContext: (currentCheckoutRouteContext: CheckoutRoute | null) =>
      set({ currentCheckoutRouteContext }),
    setFailedCheckoutRouteContext: (failedCheckoutRouteContext: CheckoutRoute | null) =>
      set({ failedCheckoutRouteContext }),
    clearCheckoutPaymentMethodContext: () => set({ checkoutPaymentMethod: null }),
    clearCurrentCheckoutRouteContext: () => set({ currentCheckoutRouteContext: null }),
    clearFailedCheckoutRouteContext: () => set({ failedCheckoutRouteContext: null }),
    clearCheckoutContext: () => set({ ...initial }),
    getIsExistCheckoutRouteContext: () =>
      Boolean(get().failedCheckoutRouteContext ?? get().currentCheckoutRouteContext),
    getExistCheckoutRouteContext: () => get().failedCheckoutRouteContext ?? get().currentCheckoutRouteContext,
  }),
  // The next account must not be led into the former rider's checkout.
  { clearedAtLogout: true },
);
