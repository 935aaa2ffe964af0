import type { PictureTranslationState } from '../pictureState.types';
import { pictureState } from './pictureState';

/** A newer photo or another language has taken the place of this run. */
class TranslationSupersededError extends Error {
  override name = 'TranslationSupersededError';
  constructor() {
    super('Picture translation superseded by a newer run');
  }
}

let newest: AbortController | null = null;

export function endRun(): void {
  newest?.abort();
  newest = null;
}

/** Only one photo is translated at a time: the run before ends wherever it stands. */
export function beginRun() {
  endRun();
  const mine = (newest = new AbortController());
  const { signal } = mine;
  return {
    /** For requests to the model. */
    signal,
    isCurrent: () => !signal.aborted,
    /** Changes the state, unless the run has ended. */
    show(change: Partial<PictureTranslationState>): void {
      if (!signal.aborted) pictureState.setState(change);
    },
    /** Every wait of a run goes through here. It fails when the run has ended meanwhile. */
    async after<T>(step: Promise<T>): Promise<T> {
      const result = await step;
      if (signal.aborted) throw new TranslationSupersededError();
      return result;
    },
  };
}

export type PictureRun = ReturnType<typeof beginRun>;
