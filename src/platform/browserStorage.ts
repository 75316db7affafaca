import type { KeyValueStorage } from './storage.types';

/**
 * Keys of the browser's storages begin with the page's folder, so that two worlds of the local service,
 * open side by side, never share a rider's data.
 */
export function browserStorage(area: () => Storage): KeyValueStorage {
  const prefix = () => `${window.location.pathname.replace(/[^/]*$/, '')}:`;
  return {
    getItem: async (key) => area().getItem(prefix() + key),
    setItem: async (key, value) => area().setItem(prefix() + key, value),
    removeItem: async (key) => area().removeItem(prefix() + key),
  };
}
