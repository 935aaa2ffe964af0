import { latest } from '@/core/tools/latest';
import { series } from '@/core/tools/series';
import { appState } from '@/platform/app/appState';
import { waitAlsoAway } from '@/platform/clock/patientTimer';

/** A question of the phone's, its camera and its photos take an app away too, though not for long. */
const AWAY_MS = 60_000;
/** An app that the phone had frozen wakes up a moment before it is in front again. */
const WAKING_MS = 1000;

interface Holding<M> {
  /** What its lines in the log begin with. */
  tag: string;
  /** Gives the memory back. */
  release: (model: M) => Promise<void>;
  /** Some are needed also while another app is in front. */
  isInUse?: () => boolean;
}

/**
 * Holds one model of a kind at a time. Android asks an app for its memory while another one is in
 * front: after a while there, the model leaves.
 */
export function modelInMemory<M>({ tag, release, isInUse = () => false }: Holding<M>) {
  /** What loads, uses or releases a model: one after another, so that none loses it under way. */
  const inTurn = series();
  let loaded: { key: string; model: M } | null = null;

  async function leave(): Promise<void> {
    const old = loaded;
    loaded = null;
    await (old && release(old.model))?.catch((error) =>
      console.warn(`${tag} Could not release a model:`, error),
    );
  }

  async function stayAway(isAway: () => boolean): Promise<void> {
    while (isAway()) {
      await waitAlsoAway(AWAY_MS);
      await waitAlsoAway(WAKING_MS);
      if (isAway() && !isInUse()) await inTurn(leave);
    }
  }

  const absences = latest();
  appState.onChange((isInFront) =>
    isInFront ? absences.cancel() : void stayAway(absences.begin()),
  );

  return {
    inTurn,
    key: (): string | undefined => loaded?.key,
    /** To be called in turn, as is `leave`. */
    async load(key: string, open: () => Promise<M>): Promise<M> {
      if (loaded?.key === key) return loaded.model;
      await leave();
      const model = await open();
      loaded = { key, model };
      return model;
    },
    leave,
    /** Ends when the memory is free. What waits or runs comes to its end first. */
    unload: (): Promise<void> => inTurn(leave),
  };
}
