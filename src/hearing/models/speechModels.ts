import { modelManifest } from '@/models/manifest/modelManifest';
import { storedValue } from '@/core/tools/stored';
import { modelFamily } from '@/models/modelFamily';
import { plainPath } from '@/models/plainPath';
import { deviceFacts } from '@/platform/app/deviceFacts';
import { speechEngine } from '@/platform/hearing/speechEngine';
import {
  graphOf,
  removeOldGraphs,
  SPEECH_MODELS,
  speechModelOf,
  type GraphId,
  type SpeechModelId,
} from './speechModelFiles';

export const SPEECH_MODELS_MIN_RAM_GB = 3;

export type SpeechPartId = SpeechModelId | GraphId;

/** Graphs are of no use to an engine that can't take them. */
const graphLanguages = speechEngine.takesGraphs ? Object.keys(modelManifest.speechGraphs) : [];
const graphs = graphLanguages.map(graphOf);
const graphIds = graphs.map(({ id }) => id);
const isKnown = (id: unknown): id is SpeechPartId =>
  [...SPEECH_MODELS, ...graphIds].includes(id as SpeechPartId);

const storedReady = storedValue<{ ready: string[]; graphs: string[] }>({
  key: 'speech_models_v1',
  read: () => null,
});
const storedPause = storedValue<{ models: SpeechPartId[] }>({
  key: 'speech_models_paused_v1',
  read(value) {
    const { models } = Object(value);
    // Older versions of the app could only pause all of them.
    return { models: Array.isArray(models) ? models.filter(isKnown) : [...SPEECH_MODELS] };
  },
});

const family = modelFamily<SpeechPartId>({
  tag: '[SpeechModels]',
  models: [...SPEECH_MODELS.map(speechModelOf), ...graphs],
  paused: {
    get: async () => (await storedPause.get())?.models ?? [],
    set: (models) =>
      models.length ? storedPause.set({ models: [...models] }) : storedPause.remove(),
  },
  ready: {
    set: (ids) =>
      storedReady.set({
        ready: SPEECH_MODELS.filter((id) => ids.includes(id)),
        graphs: graphLanguages.filter((language) => ids.includes(`graph:${language}`)),
      }),
  },
});

const withGraphs = (id: SpeechPartId): SpeechPartId[] =>
  id === 'omnilingual' ? [id, ...graphIds] : [id];

let tidying: Promise<void> | null = null;

/** The app's own models for hearing speech without a network. */
export const speechModels = {
  ...family,
  async initialize() {
    await (tidying ??= removeOldGraphs(graphs.length > 0));
    return family.initialize();
  },
  isSupported(): boolean {
    try {
      return (
        speechEngine.isAvailable() && (deviceFacts.memoryGiB() ?? 4) >= SPEECH_MODELS_MIN_RAM_GB
      );
    } catch {
      return false;
    }
  },
  readyModels: () => SPEECH_MODELS.filter(family.isReady),
  modelDir: (id: SpeechModelId): string => plainPath(speechModelOf(id).folder!),
  /** A model, and what it needs to hear this language. */
  partsFor: (id: SpeechModelId, language: string): SpeechPartId[] =>
    id === 'omnilingual' && graphLanguages.includes(language) ? [id, `graph:${language}`] : [id],
  /** A model, and what is of no use without it. */
  withGraphs,
  /** Does nothing while one of them is on its way. */
  remove: (ids: readonly SpeechPartId[]): Promise<void> => family.remove(ids.flatMap(withGraphs)),
};
