import { isCodeMissing } from '@/platform/app/allCode';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';

/** A network may be back without a word of it. */
const PACE_MS = 10_000;

const nextChance = () =>
  new Promise<void>((done) => {
    const go = () => {
      ends.forEach((end) => end());
      done();
    };
    const ends = [network.onChange(({ online }) => online && go()), clock.after(PACE_MS, go)];
  });

/** Loads code that comes late. What can't be fetched without a network is there as soon as there is one. */
export async function lateCode<T>(load: () => Promise<T>, onMissing?: () => void): Promise<T> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      if (!isCodeMissing(error)) throw error;
      onMissing?.();
      await nextChance();
    }
  }
}
