import { AppConstants } from '@/constants/app';
import { resolveHost } from '@/platform/hosts';

const APP_SCHEME = 'vovodez://';

const isOurs = (base: string) =>
  base === resolveHost(AppConstants.HANDLE_DEEP_LINK_URL_BASE) || base.includes(APP_SCHEME);

/**
 * Reads a parameter of the link in a machine's QR code. The codes on the streets are older than this app, so they are
 * taken as loosely as ever: a name may match inside a value, and nothing is decoded.
 */
export function getUrlSpecificParamValue(text = '', name = '') {
  const [base = '', query = ''] = text.split('?');
  const pair = query.split('&').find((candidate) => candidate.includes(name));
  if (pair === undefined || !isOurs(base)) return { value: '', hasSpecificValue: false };
  return { value: pair.split('=')[1] ?? '', hasSpecificValue: true };
}
