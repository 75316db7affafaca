/** Where the rider's electronic invoices go, as the account's `invoiceSetting` holds it. */
export const invoiceKeysEnum = {
  USER_CARRIER: 'UserCarrier',
  TAX_ID_NUMBER: 'TaxIDNumber',
  CITIZEN_DIGITAL_CERTIFICATE: 'CitizenDigitalCertificate',
  MOBILE_BARCODE: 'MobileBarcode',
  DONATE: 'Donate',
  /** No kind of invoice: the name of a field. */
  COMPANY_TITLE: 'CompanyTitle',
} as const;

/** The kinds that riders may choose, in their order. */
export const invoiceTypeNameMap: Record<string, string | undefined> = {
  [invoiceKeysEnum.USER_CARRIER]: '會員載具',
  [invoiceKeysEnum.TAX_ID_NUMBER]: '統一編號',
  [invoiceKeysEnum.CITIZEN_DIGITAL_CERTIFICATE]: '自然人憑證條碼',
  [invoiceKeysEnum.MOBILE_BARCODE]: '手機條碼',
};
