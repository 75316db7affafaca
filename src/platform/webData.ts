import { riderPhone } from './riderPhone';

/** Nothing of the web pages that the rider has seen in the app stays: no conversation, no address with a token. */
export const clearWebData = async () => riderPhone().clearWebData();
