import { codeOnDemand } from './codeOnDemand';

/** Only pages with a map need it. */
export const { load: loadMapLibrary } = codeOnDemand(() => import('leaflet'));
