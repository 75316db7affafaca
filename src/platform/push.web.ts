import type { PushModule } from './push.types';

// No push service reaches the browser build: there is no token, and no message comes.
export const getPushToken: PushModule['getPushToken'] = async () => null;
export const deletePushToken: PushModule['deletePushToken'] = async () => {};
export const onForegroundMessage: PushModule['onForegroundMessage'] = () => {};
export const getOpeningMessage: PushModule['getOpeningMessage'] = async () => null;
export const onMessageOpened: PushModule['onMessageOpened'] = () => () => {};
