import type { MediaVolume } from './mediaVolume.types';

/** For tests. */
export const volumeKeys = { media: 0.5 as number | null, rings: true };

export const mediaVolume: MediaVolume = {
  read: async () => volumeKeys.media,
  set: async (volume) => void (volumeKeys.media = volume),
  ringsNormally: async () => volumeKeys.rings,
};
