import type { RequestError } from '@/api/errorRecord';
import { showErrorToast } from '@/hooks/useQueryErrorHandler';

/** For failures without a text of their own. Of time-outs and broken services a dialog has told already. */
export function tellFailure({ statusCode, code, message }: RequestError) {
  if (statusCode !== 500 && code !== 'ECONNABORTED') showErrorToast(message);
}
