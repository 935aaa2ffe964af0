/*
 * Holds the state of the speech models and their language graphs, and defines two stored records:
 * what is ready and how far a pause had come. Everything starts as missing and not loaded. Stored
 * values are checked as they are read, so a damaged record can't bring wrong types into the state.
 */
import type { DownloadState } from '@/core/downloads/downloadQueue';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { OMNILINGUAL_GRAPHS, SPEECH_MODELS, type SpeechModelId } from './speechModelFiles';

export type SpeechItemState = DownloadState;

export interface SpeechModelState {
  /** False until the phone was looked through. */
  loaded: boolean;
  models: Record<SpeechModelId, SpeechItemState>;
  /** By language. */
  graphs: Record<string, SpeechItemState>;
  /** How far all downloads had come when the traveller paused them, from 0 to 1. */
  paused: { progress: number } | null;
}

const MISSING: SpeechItemState = { status: 'missing' };
const missing = <K extends string>(ids: readonly K[]) =>
  Object.fromEntries(ids.map((id) => [id, MISSING])) as Record<K, SpeechItemState>;

export const speechModelStore = createStateStore<SpeechModelState>(
  () => ({
    loaded: false,
    models: missing(SPEECH_MODELS),
    graphs: missing(Object.keys(OMNILINGUAL_GRAPHS)),
    paused: null,
  }),
  { name: 'SpeechModels' },
);

/**
 * Entries that aren't strings are dropped, and anything but an array gives an empty list.
 */
const texts = (value: unknown) =>
  Array.isArray(value) ? value.filter((one): one is string => typeof one === 'string') : [];

/** For others to read: what lies on the phone decides. */
export const storedReady = storedValue<{ ready: string[]; graphs: string[] }>({
  key: 'speech_models_v1',
  read: (value) => {
    const { ready, graphs } = Object(value);
    return { ready: texts(ready), graphs: texts(graphs) };
  },
});

/**
 * 1.4 becomes 1, while -0.2, NaN and the text '0.5' all become 0.
 */
export const asFraction = (value: unknown): number =>
  typeof value === 'number' && value > 0 ? Math.min(1, value) : 0;

export const storedPause = storedValue<{ progress: number }>({
  key: 'speech_models_paused_v1',
  // An object without a usable progress is still a pause, at 0; null, arrays and plain values mean
  // that there was none.
  read: (value) =>
    value && typeof value === 'object' && !Array.isArray(value)
      ? { progress: asFraction((value as { progress?: unknown }).progress) }
      : null,
});
