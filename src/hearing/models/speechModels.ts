import { plainPath } from '@/core/downloads/plainPath';
import { deviceFacts } from '@/platform/app/deviceFacts';
import { speechEngine } from '@/platform/hearing/speechEngine';
import {
  cancel,
  downloads,
  ensureItem,
  graphLanguages,
  graphs,
  hasGraph,
  idsOf,
  initialize,
  isReady,
  pause,
  removeItem,
  stateOf,
  unpause,
  type EnsureOptions,
} from './speechDownloads';
import {
  graphItem,
  modelItem,
  SPEECH_MODELS,
  type SpeechItem,
  type SpeechModelId,
} from './speechModelFiles';
import { speechModelStore as store, type SpeechItemState } from './speechModelStore';

export const SPEECH_MODELS_MIN_RAM_GB = 3;

const distinct = <T>(list: readonly T[]) => [...new Set(list)];
const bytesOf = (items: SpeechItem[]) => items.reduce((sum, { bytes }) => sum + bytes, 0);
const missingBytes = (items: SpeechItem[]) => bytesOf(items.filter((item) => !isReady(item)));
const isUnderWay = (items: SpeechItem[]) => items.some(({ name }) => downloads.has(name));

/** The app's own models for hearing speech without a network, and their files on the phone. */
export const speechModels = {
  isSupported(): boolean {
    try {
      return (
        speechEngine.isAvailable() && (deviceFacts.memoryGiB() ?? 4) >= SPEECH_MODELS_MIN_RAM_GB
      );
    } catch {
      return false;
    }
  },
  initialize,
  getState: store.getState,
  subscribe: store.subscribeVoid,

  state: (id: SpeechModelId) => stateOf(modelItem(id)),
  isReady: (id: SpeechModelId) => isReady(modelItem(id)),
  readyModels: () => SPEECH_MODELS.filter((id) => isReady(modelItem(id))),
  modelBytes: (id: SpeechModelId) => modelItem(id).bytes,
  downloadBytes: (ids: readonly SpeechModelId[]) => missingBytes(distinct(ids).map(modelItem)),
  modelDir: (id: SpeechModelId) => plainPath(modelItem(id).folder),
  /** Ends when the model is ready. Fails with `DownloadPaused` while downloads are paused. */
  ensure: (id: SpeechModelId, options?: EnsureOptions) => ensureItem(modelItem(id), options),
  /** Queued or running; without an id, whether any download is. */
  isDownloading: (id?: SpeechModelId) => (id ? downloads.has(id) : downloads.names().length > 0),
  remove: (id: SpeechModelId) =>
    removeItem(modelItem(id), id === 'omnilingual' ? graphs() : undefined),

  hasGraph,
  graphLanguages,
  graphState: (language: string): SpeechItemState =>
    hasGraph(language) ? stateOf(graphItem(language)) : { status: 'missing' },
  isGraphReady: (language: string) => hasGraph(language) && isReady(graphItem(language)),
  readyGraphs: () => idsOf(graphs().filter(isReady)),
  graphBytes: (language: string) => (hasGraph(language) ? graphItem(language).bytes : 0),
  graphsDownloadBytes: (languages: readonly string[]) =>
    missingBytes(distinct(languages).filter(hasGraph).map(graphItem)),
  graphsOnPhoneBytes: () => bytesOf(graphs().filter(isReady)),
  graphPath: (language: string) => plainPath(graphItem(language).files()[0].to),
  ensureGraph: async (language: string, options?: EnsureOptions) => {
    if (hasGraph(language)) await ensureItem(graphItem(language), options);
  },
  isGraphDownloading: (language?: string) =>
    isUnderWay(graphs().filter(({ id }) => !language || id === language)),
  removeGraph: async (language: string) => {
    if (hasGraph(language)) await removeItem(graphItem(language));
  },

  pause,
  paused: () => store.state.paused,
  unpause,
  cancel,
};
