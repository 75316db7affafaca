import type { PaymentMethod } from '@/constants/app';
import { createStore } from './createStore';

export type CheckoutRoute = { name: string; params?: object };

/** A payment that was tried, and what the service had booked for the same thing before. */
export type CheckoutAttempt = { bookedBefore: string | number | null };

const initial = {
  /** What is being paid for: of another checkout nothing here counts. */
  subject: null as string | null,
  attempt: null as CheckoutAttempt | null,
  /** Chosen for this checkout only; it stands above the rider's stored method. */
  checkoutPaymentMethod: null as PaymentMethod | null,
  currentCheckoutRouteContext: null as CheckoutRoute | null,
  failedCheckoutRouteContext: null as CheckoutRoute | null,
};

/** What a checkout must remember while the rider takes a photo, chooses a card or pays elsewhere. */
export const useCheckoutContextStore = createStore(
  initial,
  (set, get) => ({
    /** One that was left by a help link, or with the connection, may still be noted here. */
    enterCheckout: (subject: string) => {
      if (get().subject !== subject) set({ ...initial, subject });
    },
    setAttempt: (attempt: CheckoutAttempt) => set({ attempt }),
    setCheckoutPaymentMethod: (checkoutPaymentMethod: PaymentMethod | null) => set({ checkoutPaymentMethod }),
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
