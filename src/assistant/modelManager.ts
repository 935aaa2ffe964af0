import {
  classifyDownloadError,
  DownloadError,
  isTransientKind,
} from '@/core/downloads/downloadError';
import { DownloadPaused } from '@/core/downloads/downloadPaused';
import { isOnCostlyNetwork } from '@/core/downloads/unmeteredWifi';
import { storedValue } from '@/core/tools/stored';
import { isUnfinished } from '@/models/modelStates';
import { clock } from '@/platform/clock/clock';
import {
  ASSISTANT_MODELS,
  assistantName,
  MODEL_CONFIGS,
  readAssistantModel,
  type AssistantModel,
} from './assistantModels';
import {
  assistants,
  modelStore as store,
  statusOf,
  wifiQueue,
  type AssistantModelState,
} from './modelState';

export interface PausedAssistantDownload {
  model: AssistantModel;
  /** It stopped by itself. */
  interrupted: boolean;
  /** From 0 to 1. */
  progress: number;
}

/** The rest is seen from the files. */
const choice = storedValue<Pick<AssistantModelState, 'activeModel'>>({
  key: 'ai_model_state',
  read: (value) => ({ activeModel: readAssistantModel(Object(value).activeModel) ?? 'none' }),
});

const warn = (what: string) => (error: unknown) => console.warn(`[ModelManager] ${what}:`, error);

/** Also after the app's end. */
const goOnOnWifi = (model: AssistantModel): Promise<void> =>
  wifiQueue
    .set({ model, queuedAt: clock.now() })
    .catch(warn('Could not note that it goes on on Wi-Fi'));

async function choose(activeModel: AssistantModel | 'none'): Promise<void> {
  store.setState({ activeModel });
  await choice.set({ activeModel }).catch(warn('Could not save the choice'));
}

/** One that has just arrived answers from now on, and no longer one that has gone. */
function follow(): void {
  const { activeModel: before, waitsForWifi } = store.state;
  const ready = assistants.those('ready');
  const arrived = ready.find((model) => statusOf(model) === 'downloading');
  const canStay = before === 'none' || ready.includes(before);
  const activeModel = arrived ?? (canStay ? before : (ready[0] ?? 'none'));
  const states = ASSISTANT_MODELS.map(assistants.state);
  const error = states.find((state) => state.error)?.error;
  const waiting = ASSISTANT_MODELS.find((model) => assistants.state(model).waitsForWifi);
  store.setState({
    activeModel,
    dessaState: assistants.state('dessa').status,
    nuviState: assistants.state('nuvi').status,
    downloadProgress: states.find(({ status }) => status === 'downloading')?.progress ?? 0,
    waitsForWifi: !!waiting,
    errorKind: error?.kind,
  });
  if (activeModel !== before) void choose(activeModel);
  if (waiting && !waitsForWifi) void goOnOnWifi(waiting);
}

async function load(): Promise<AssistantModelState> {
  const chosen = await choice.get().catch(() => null);
  await assistants.initialize();
  store.state = { ...store.state, activeModel: chosen?.activeModel ?? 'none' };
  follow();
  assistants.subscribe(follow);
  return store.state;
}

let loading: Promise<AssistantModelState> | null = null;
const initialize = (): Promise<AssistantModelState> => (loading ??= load());

const isDownloading = (): boolean => assistants.those('downloading').length > 0;

/** `overMobile` lets it go on there; by default that's so when it begins there. */
async function downloadModel(
  model: AssistantModel,
  { overMobile = isOnCostlyNetwork() }: { overMobile?: boolean } = {},
): Promise<void> {
  await initialize();
  const others = ASSISTANT_MODELS.filter((one) => one !== model);
  if (others.some((one) => assistants.state(one).status === 'downloading'))
    throw new DownloadError('busy', 'Another assistant download is already running');
  // What has arrived of the other one would take up gigabytes.
  if (others.some((one) => isUnfinished(assistants.state(one)))) await assistants.cancel(others);
  try {
    await assistants.ensure(model, { resume: true, overMobile });
  } catch (error) {
    if (error instanceof DownloadPaused) return;
    if (!overMobile && isTransientKind(classifyDownloadError(error))) await goOnOnWifi(model);
    throw error;
  }
}

/** What the traveller ends doesn't come back on Wi-Fi. */
async function end(how: () => Promise<void>): Promise<void> {
  await initialize();
  const ending = ASSISTANT_MODELS.filter(
    (model) => statusOf(model) === 'downloading' || isUnfinished(assistants.state(model)),
  );
  await how();
  const waiting = await wifiQueue.get().catch(() => null);
  if (waiting && ending.includes(waiting.model))
    await wifiQueue.remove().catch(warn('Could not forget Wi-Fi'));
}

async function hasPausedDownload(): Promise<PausedAssistantDownload | null> {
  await initialize();
  const model = ASSISTANT_MODELS.find((one) => isUnfinished(assistants.state(one)));
  if (!model || isDownloading()) return null;
  const { status, progress } = assistants.state(model);
  return { model, interrupted: status !== 'paused', progress };
}

/** The assistant's models on this phone, and which of them answers. */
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
  pauseDownload: (): Promise<void> => end(assistants.pause),
  /** Also of a paused download. Nothing stays of it. */
  cancelDownload: (): Promise<void> => end(assistants.cancel),
  hasPausedDownload,
  isDownloading,

  async deleteModel(model: AssistantModel): Promise<void> {
    await initialize();
    if (statusOf(model) === 'downloading')
      throw new DownloadError('busy', `${assistantName(model)} is on its way`);
    await assistants.remove([model]);
  },

  async setActiveModel(model: AssistantModel | 'none'): Promise<void> {
    await initialize();
    if (model !== 'none' && statusOf(model) !== 'ready')
      throw new Error(`Model ${model} is not downloaded`);
    await choose(model);
  },

  isReady: (): boolean => store.state.activeModel !== 'none',
  isNuviActive: (): boolean => store.state.activeModel === 'nuvi',
  /** As `files` takes it. */
  getActiveModelPath(): string | null {
    const { activeModel } = store.state;
    return activeModel === 'none' ? null : MODEL_CONFIGS[activeModel].file.to;
  },
  /** In bytes. */
  getStorageUsed: (): number => assistants.bytes(assistants.those('ready')),
};
