import type { Location } from './location.types';

export const location = {
  permission: async () => 'undetermined',
  askPermission: async () => false,
  current: async () => null,
  lastKnown: async () => null,
  watch: async () => () => undefined,
  placeAt: async () => null,
  watchHeading: async () => () => undefined,
} satisfies Location;
