import { DownloadError } from '@/core/downloads/downloadError';
import { sizeOf } from '@/core/downloads/transferFile';
import { files } from '@/platform/files/files';
import { ASSISTANT_MODELS, type AssistantModel } from './assistantModels';
import {
  arrivedPart,
  begin,
  cancelDownload,
  change,
  fileOf,
  isDownloading,
  pauseDownload,
} from './modelDownload';
import {
  modelStore as store,
  savedChoice,
  saveState,
  setStatus,
  statusOf,
  TAG,
  unfinished,
  warn,
  type AssistantModelState,
  type UnfinishedDownload,
} from './modelState';

export interface PausedAssistantDownload extends UnfinishedDownload {
  /** From 0 to 1. */
  progress: number;
}

/** Removes a file of a wrong size, which no engine can use. */
async function isOnPhone(model: AssistantModel): Promise<boolean> {
  const { to, bytes, name } = fileOf(model);
  const size = await sizeOf(to);
  if (size === bytes) return true;
  if (!size) return false;
  console.warn(`${TAG} ${name} has ${size} bytes in place of ${bytes}: it has to be fetched again`);
  await files.remove(to).catch(warn(`Failed to delete outdated ${name}`));
  return false;
}

/** The files on the phone decide what is ready. */
async function load(): Promise<AssistantModelState> {
  const [chosen, last] = await Promise.all([savedChoice(), unfinished.get()]);
  const found = await Promise.all(ASSISTANT_MODELS.map(isOnPhone));
  const ready = ASSISTANT_MODELS.filter((_, i) => found[i]);
  // The app may have ended in the moment between a download's end and its note.
  const arrived = last && ready.includes(last.model) ? last.model : null;
  if (arrived) await unfinished.remove();
  const wanted = arrived ?? chosen;
  const canStay = wanted === 'none' || ready.includes(wanted);
  for (const model of ready) store.state = { ...store.state, [`${model}State`]: 'ready' };
  store.setState({ activeModel: canStay ? wanted : (ready[0] ?? 'none') });
  return store.state;
}

let loading: Promise<AssistantModelState> | null = null;
const initialize = (): Promise<AssistantModelState> => (loading ??= load());

/** `overMobile` lets it go on there; by default that's so when it begins there. */
async function downloadModel(
  model: AssistantModel,
  { overMobile }: { overMobile?: boolean } = {},
): Promise<void> {
  const { ended } = await change(async () => {
    await initialize();
    return begin(model, overMobile);
  });
  await ended;
}

async function hasPausedDownload(): Promise<PausedAssistantDownload | null> {
  await initialize();
  const last = isDownloading() ? null : await unfinished.get();
  return last && { ...last, progress: await arrivedPart(last.model) };
}

const isReady = (): boolean => store.state.activeModel !== 'none';

/** The assistant's models on this phone: their files, and which of them answers. */
export const modelManager = {
  initialize,
  getState: store.getState,
  /** Answers what removes the listener. */
  onStateChange: store.subscribe,

  /** Ends when the model is ready, or when its download was paused or cancelled. */
  downloadModel,
  async resumeDownload(): Promise<void> {
    const last = await hasPausedDownload();
    if (last) await downloadModel(last.model);
  },
  pauseDownload,
  cancelDownload,
  hasPausedDownload,
  isDownloading,

  deleteModel: (model: AssistantModel) =>
    change(async () => {
      await initialize();
      if (statusOf(model) === 'downloading')
        throw new DownloadError('busy', `${fileOf(model).name} is on its way`);
      await files.remove(fileOf(model).to);
      const { activeModel } = store.state;
      const other = ASSISTANT_MODELS.find((one) => one !== model && statusOf(one) === 'ready');
      setStatus(model, 'not_downloaded', {
        activeModel: activeModel === model ? (other ?? 'none') : activeModel,
      });
      await saveState();
    }),

  setActiveModel: (model: AssistantModel | 'none') =>
    change(async () => {
      await initialize();
      if (model !== 'none' && statusOf(model) !== 'ready')
        throw new Error(`Model ${model} is not downloaded`);
      store.setState({ activeModel: model });
      await saveState();
    }),

  isReady,
  isNuviActive: (): boolean => store.state.activeModel === 'nuvi',
  /** As `files` takes it. */
  getActiveModelPath(): string | null {
    const { activeModel } = store.state;
    return activeModel === 'none' ? null : fileOf(activeModel).to;
  },
  /** In bytes. */
  getStorageUsed: (): number =>
    ASSISTANT_MODELS.filter((model) => statusOf(model) === 'ready').reduce(
      (sum, model) => sum + fileOf(model).bytes,
      0,
    ),
};
