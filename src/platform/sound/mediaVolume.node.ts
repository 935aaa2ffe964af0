import type { MediaVolume } from './mediaVolume.types';

/** For tests. */
export const volumeKeys = { media: 0.5 as number | null, rings: true };

const ringerListeners = new Set<() => void>();

/** For tests. */
export function setRings(rings: boolean): void {
  volumeKeys.rings = rings;
  ringerListeners.forEach((tell) => tell());
}

export const mediaVolume: MediaVolume = {
  read: async () => volumeKeys.media,
  set: async (volume) => void (volumeKeys.media = volume),
  ringsNormally: async () => volumeKeys.rings,
  onRinger(listener) {
    ringerListeners.add(listener);
    return () => void ringerListeners.delete(listener);
  },
};
