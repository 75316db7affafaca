/**
 * Import this first, and a script can load the app's own modules: the phone's packages and the pictures,
 * which only a bundler understands, are empty there.
 */
import Module from 'node:module';

type Load = (request: string, ...rest: unknown[]) => unknown;
const loader = Module as unknown as { _load: Load };

const load = loader._load;
const ONLY_IN_THE_APP = /^(react-native|expo|@react-native|@expo|@sentry)\b|\.png$/;
loader._load = (request, ...rest) => (ONLY_IN_THE_APP.test(request) ? {} : load(request, ...rest));
