import type { LocalWifi } from './localWifi.types';

export const localWifi: LocalWifi = {
  join: async () => 'joined',
  prefer: () => undefined,
  release: async () => undefined,
};
