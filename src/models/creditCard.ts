/*
 * Holds what is known of a payment card and picks the image to show for its type. The constructor
 * copies a record's fields, and icon looks the type up in a table keyed by the app's constants.
 */
import { AppConstants } from '@/constants/app';
import amex from '@/styles/images/CreditCard/amex_icon.png';
import jcb from '@/styles/images/CreditCard/jcb_icon.png';
import mastercard from '@/styles/images/CreditCard/mastercard_icon.png';
import unionPay from '@/styles/images/CreditCard/union_pay_icon.png';
import unknownCard from '@/styles/images/CreditCard/unknown_card_icon.png';
import visa from '@/styles/images/CreditCard/visa_icon.png';
import type { CardRecord } from './records/payment';

const ICONS: Record<number, number> = {
  [AppConstants.VISA]: visa,
  [AppConstants.MASTER_CARD]: mastercard,
  [AppConstants.JCB]: jcb,
  [AppConstants.UNION_PAY]: unionPay,
  [AppConstants.AMEX]: amex,
};

type CardFields = { [Field in keyof CardRecord]: CardRecord[Field] | null };

const cardDefaults: CardFields = { id: null, accountId: null, cardType: null, lastFour: null, isValid: false };

/** A card that pays: one bound to the account, or the one that paid a bill or a fine. */
export class CreditCard {
  readonly id: CardFields['id'];
  readonly accountId: CardFields['accountId'];
  readonly cardType: CardFields['cardType'];
  readonly lastFour: CardFields['lastFour'];
  readonly isValid: CardFields['isValid'];

  /**
   * The defaults serve only when no record is given. They are not merged, so a field missing from
   * a partial record stays undefined, and null in place of a record throws.
   */
  constructor(record: Partial<CardFields> = cardDefaults) {
    const card = record as CardFields;
    this.id = card.id;
    this.accountId = card.accountId;
    this.cardType = card.cardType;
    this.lastFour = card.lastFour;
    this.isValid = card.isValid;
  }

  get icon() {
    // A missing type is looked up as 0, and a type outside the table gets the unknown card's
    // image.
    return ICONS[this.cardType ?? 0] ?? unknownCard;
  }

  get number() {
    return this.lastFour;
  }
}
