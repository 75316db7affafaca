import { invoiceKeysEnum as Kind } from '@/constants/invoice';
import type { User } from '@/models/user';

/** What the rider types into the first and the second field. */
export type InvoiceTexts = readonly [first: string, second: string];

type StoredField =
  'companyTitle' | 'taxIdNumber' | 'naturalPersonCertificationNumber' | 'mobilePhoneCarrierBarcode' | 'npoban';

type InvoiceRow = {
  textInputItems: readonly { title: string; key: string }[];
  notice?: string;
  /** Fields of the account that hold the texts. */
  fields: readonly StoredField[];
  pattern?: RegExp;
};

const carrierNotice = (carrier: string) =>
  `發票將儲存於你的${carrier}中，並由財政部電子發票整合服務平台通知中獎相關事宜`;

const MEMBER_CARRIER: InvoiceRow = { textInputItems: [], fields: [] };

const ROWS: Record<string, InvoiceRow | undefined> = {
  [Kind.TAX_ID_NUMBER]: {
    textInputItems: [
      { title: '公司抬頭', key: Kind.COMPANY_TITLE },
      { title: '統一編號', key: Kind.TAX_ID_NUMBER },
    ],
    notice: '發票將開立統一編號並以電子信箱通知，你可以自行列印電子發票',
    fields: ['companyTitle', 'taxIdNumber'],
    pattern: /^[0-9]{8}$/,
  },
  [Kind.CITIZEN_DIGITAL_CERTIFICATE]: {
    textInputItems: [{ title: '自然人憑證條碼', key: Kind.CITIZEN_DIGITAL_CERTIFICATE }],
    notice: carrierNotice('自然人憑證'),
    fields: ['naturalPersonCertificationNumber'],
    pattern: /^[A-Za-z]{2}[0-9]{14}$/,
  },
  [Kind.MOBILE_BARCODE]: {
    textInputItems: [{ title: '手機條碼', key: Kind.MOBILE_BARCODE }],
    notice: carrierNotice('手機條碼'),
    fields: ['mobilePhoneCarrierBarcode'],
    pattern: /^\/[0-9A-Z.+-]{7}$/,
  },
  // Chosen in earlier times; no longer offered.
  [Kind.DONATE]: { textInputItems: [], fields: ['npoban'] },
};

export const invoiceRow = (type: string) => ROWS[type] ?? MEMBER_CARRIER;

export const getFieldInputTextIsValid = (type: string, text: string) => invoiceRow(type).pattern?.test(text) ?? true;

/** With a company's number the first field is its name, which is free. */
export function areInvoiceTextsValid(type: string, [first, second]: InvoiceTexts): readonly [boolean, boolean] {
  return type === Kind.TAX_ID_NUMBER
    ? [true, getFieldInputTextIsValid(type, second)]
    : [getFieldInputTextIsValid(type, first), true];
}

export function storedInvoiceTexts(type: string, user: Pick<User, StoredField>): InvoiceTexts {
  const [first, second] = invoiceRow(type).fields.map((field) => user[field]);
  return [first ?? '', second ?? ''];
}

/** Only the chosen kind's fields: what is stored for the others stays. */
export function invoiceUpdate(type: string, texts: InvoiceTexts): Record<string, string> {
  const fields = invoiceRow(type).fields.map((field, index) => [field, texts[index] ?? '']);
  return { ...Object.fromEntries(fields), invoiceSetting: type };
}
