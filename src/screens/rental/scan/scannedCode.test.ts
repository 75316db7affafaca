/*
 * Pins down how loosely a scanned link is read, and that a refused text gives an empty value with
 * `hasSpecificValue` false.
 */
import { AppConstants } from '@/constants/app';
import { getUrlSpecificParamValue } from './scannedCode';

const NAME = 'engineLicenseNumber';
const link = AppConstants.HANDLE_DEEP_LINK_URL_BASE;

// Only the first pair containing the name counts, so `ask=engineLicenseNumber` wins over the real
// parameter after it.
test.each([
  [`vovodez://rent/now?${NAME}=RS-0001&from=street`, 'RS-0001'],
  [`${link}?${NAME}=RS-0001&from=street`, 'RS-0001'],
  [`vovodez://rent?a=1&${NAME}=RS%201=2?${NAME}=x`, 'RS%201'],
  [`vovodez://rent?${NAME}`, ''],
  [`vovodez://rent?${NAME}=`, ''],
  [`vovodez://rent?ask=${NAME}&${NAME}=RS-0001`, NAME],
])('%s names a machine', (text, value) =>
  expect(getUrlSpecificParamValue(text, NAME)).toEqual({ value, hasSpecificValue: true }),
);

// A web base must match whole: one extra slash refuses it.
test.each([
  undefined,
  '',
  'RS-0001',
  'vovodez://rent',
  'vovodez://rent?plate=RS-0001',
  `https://elsewhere.test/appLink?${NAME}=RS-0001`,
  `${link}/?${NAME}=RS-0001`,
])('%s does not', (text) =>
  expect(getUrlSpecificParamValue(text, NAME)).toEqual({ value: '', hasSpecificValue: false }),
);
