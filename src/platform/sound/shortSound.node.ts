import { clock } from '../clock/clock';
import type { ShortSound } from './shortSound.types';

/** For tests: how often a sound was played. */
export const played = { times: 0 };

export const shortSound = (_source: number | string): ShortSound => ({
  play() {
    played.times++;
    return clock.wait(200);
  },
  stop: async () => {},
  remove: async () => {},
});
