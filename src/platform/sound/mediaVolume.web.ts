import { browserPhone } from '../browser/browserPhone';
import type { MediaVolume } from './mediaVolume.types';

/** A page doesn't know how loud the device is. */
export const mediaVolume: MediaVolume = {
  read: async () => null,
  set: async () => {},
  ringsNormally: async () => browserPhone.rings(),
  onRinger: (listener) => browserPhone.on('rings', listener),
};
