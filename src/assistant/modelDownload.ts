import {
  classifyDownloadError,
  DownloadError,
  isOutOfRoomKind,
  isTransientKind,
} from '@/core/downloads/downloadError';
import { DownloadPaused } from '@/core/downloads/downloadPaused';
import { discardArrived, downloadFiles } from '@/core/downloads/largeFiles';
import { arrivedBytes } from '@/core/downloads/transferFile';
import { isOnCostlyNetwork } from '@/core/downloads/unmeteredWifi';
import { series } from '@/core/tools/series';
import { clock } from '@/platform/clock/clock';
import { keepAwake } from '@/platform/screen/keepAwake';
import { MODEL_CONFIGS, type AssistantModel } from './assistantModels';
import {
  modelStore,
  saveState,
  setStatus,
  statusOf,
  TAG,
  unfinished,
  warn,
  wifiQueue,
} from './modelState';

const RETRY_DELAYS = [2000, 4000, 8000, 16_000];

interface Run {
  model: AssistantModel;
  /** The traveller has begun it where it may cost something. */
  overMobile: boolean;
  stop: () => Promise<void>;
  ended: Promise<void>;
}

let run: Run | null = null;

/** What changes the models waits for the change before, though not for a download to end. */
export const change = series();

export const isDownloading = (): boolean => run !== null;
export const fileOf = (model: AssistantModel) => MODEL_CONFIGS[model].file;

/** From 0 to 1. */
export const arrivedPart = async (model: AssistantModel): Promise<number> =>
  (await arrivedBytes(fileOf(model))) / fileOf(model).bytes;

const discard = (model: AssistantModel) =>
  discardArrived([fileOf(model)]).catch(warn('Could not delete partial download'));

/** Also after the app's end. */
const goOnOnWifi = (model: AssistantModel): Promise<void> =>
  wifiQueue
    .set({ model, queuedAt: clock.now() })
    .catch(warn('Could not note that it goes on on Wi-Fi'));

async function fail(model: AssistantModel, error: unknown): Promise<void> {
  const errorKind = classifyDownloadError(error);
  const hasPart = (await arrivedPart(model)) > 0;
  const canResume = hasPart || isTransientKind(errorKind) || isOutOfRoomKind(errorKind);
  if (!hasPart) await unfinished.remove();
  if (!run?.overMobile && isTransientKind(errorKind)) await goOnOnWifi(model);
  run = null;
  if (canResume) return setStatus(model, 'not_downloaded', { errorKind });
  const message = error instanceof Error ? error.message : 'Download failed';
  setStatus(model, 'error', { errorKind, error: message, downloadProgress: 0 });
}

let letSleep = () => {};
const stayAwake = () => void (letSleep = keepAwake('ai-model-download'));

/** Off Wi-Fi a download may rest for hours. */
function rest(model: AssistantModel, isResting: boolean): void {
  modelStore.setState({ waitsForWifi: isResting });
  if (!isResting) return stayAwake();
  letSleep();
  void goOnOnWifi(model);
}

/** For a download that the traveller ends. */
async function forgetWifi(model: AssistantModel): Promise<void> {
  const waiting = await wifiQueue.get().catch(() => null);
  if (waiting?.model === model) await wifiQueue.remove().catch(warn('Could not forget Wi-Fi'));
}

async function follow(model: AssistantModel, done: Promise<void>): Promise<void> {
  stayAwake();
  try {
    await done;
    await unfinished.remove();
    run = null;
    setStatus(model, 'ready', { activeModel: model, downloadProgress: 1 });
    await saveState();
  } catch (error) {
    if (!(error instanceof DownloadPaused)) {
      console.warn(`${TAG} ${fileOf(model).name} did not arrive:`, error);
      await fail(model, error);
      throw error;
    }
    run = null;
  } finally {
    letSleep();
  }
}

/** Goes on from what has arrived. To be called in a change. */
export async function begin(model: AssistantModel, allowed?: boolean): Promise<Run> {
  if (run) throw new DownloadError('busy', 'Another assistant download is already running');
  const file = fileOf(model);
  const before = await unfinished.get();
  // Nothing else remembers what has arrived of the other one.
  if (before && before.model !== model) await discard(before.model);
  await unfinished.set({ model, interrupted: true });
  const downloadProgress = await arrivedPart(model);
  setStatus(model, 'downloading', { downloadProgress, error: undefined, errorKind: undefined });
  const overMobile = allowed ?? isOnCostlyNetwork();
  const { done, stop } = downloadFiles([file], {
    tag: TAG,
    overMobile,
    retryDelays: RETRY_DELAYS,
    onRest: (isResting) => rest(model, isResting),
    onProgress: (progress) => modelStore.setState({ downloadProgress: progress }),
  });
  run = { model, overMobile, stop, ended: Promise.resolve() };
  run.ended = follow(model, done);
  // Who asked may come to hear of a failure a moment later.
  run.ended.catch(() => undefined);
  return run;
}

async function end({ model, stop, ended }: Run): Promise<void> {
  setStatus(model, 'not_downloaded');
  await stop();
  await ended.catch(() => undefined);
  await forgetWifi(model);
}

export const pauseDownload = (): Promise<void> =>
  change(async () => {
    if (!run) return;
    // Before it ends, since a download that was just finished forgets it again.
    await unfinished.set({ model: run.model, interrupted: false });
    await end(run);
  });

/** Also of a paused download. Nothing stays of it. */
export const cancelDownload = (): Promise<void> =>
  change(async () => {
    const model = run?.model ?? (await unfinished.get())?.model;
    if (!model) return;
    if (run) await end(run);
    await unfinished.remove();
    if (statusOf(model) === 'ready') return;
    await discard(model);
    const cleared = { downloadProgress: 0, error: undefined, errorKind: undefined };
    setStatus(model, 'not_downloaded', cleared);
  });
