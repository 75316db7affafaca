/*
 * Gives the browser's answers to the update calls: no bundle is offered, running or downloaded,
 * and a restart is a plain reload of the page.
 */
import type { UpdatesModule } from './updates.types';

// A page is as new as its last load.
export const checkForUpdate: UpdatesModule['checkForUpdate'] = async () => null;
export const getRunningBundle: UpdatesModule['getRunningBundle'] = () => null;
export const downloadUpdate: UpdatesModule['downloadUpdate'] = async () => false;
export const useDownloadProgress: UpdatesModule['useDownloadProgress'] = () => 0;
export const restartWithUpdate: UpdatesModule['restartWithUpdate'] = async () => window.location.reload();
