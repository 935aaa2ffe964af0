import type { TranslationTurn } from '../kept/liveSession.types';

/** The newest function counts. Each goes with whoever has lent it, and the one before is back. */
function lent<A extends unknown[], R>() {
  let all: { run: (...args: A) => R }[] = [];
  return {
    call: (...args: A): R | undefined => all.at(-1)?.run(...args),
    lend(run: (...args: A) => R): () => void {
      const mine = { run };
      all.push(mine);
      return () => void (all = all.filter((one) => one !== mine));
    },
  };
}

/** What screens and the watch do for the conversation. */
export const hooks = {
  isSilent: lent<[], boolean>(),
  silentAlert: lent<[], void>(),
  watch: lent<[TranslationTurn], void>(),
};
