import type { LocalWifi } from './localWifi.types';

export const localWifi: LocalWifi = {
  join: async () => 'unavailable',
  prefer: () => undefined,
  release: async () => undefined,
};
