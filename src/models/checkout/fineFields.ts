/*
 * Lays out a fine as two groups of checkout rows. The fine is the whole charge, so one formatted
 * amount fills the reason, the fine and the total row alike.
 */
import type { CheckoutFieldGroup } from './fieldGroup';
import { dollars } from './rideFields';

type FineOptions = { amount?: number; suspendedImposeReason?: string };

export class SuspendedImposeCheckoutFields {
  constructor(private readonly options: FineOptions = {}) {}

  get value(): CheckoutFieldGroup[] {
    const { amount = 0, suspendedImposeReason = '' } = this.options;
    const info = dollars(amount);
    return [
      { title: '停權內容', children: [{ title: suspendedImposeReason, info }] },
      {
        title: '費用',
        children: [
          { title: '停權罰金', info },
          { title: '總價', info, isTotal: true },
        ],
      },
    ];
  }
}
