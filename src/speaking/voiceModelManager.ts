import { classifyDownloadError } from '@/core/downloads/downloadError';
import { DownloadPaused, stopButton, type StopButton } from '@/core/downloads/downloadPaused';
import { downloadFiles } from '@/core/downloads/largeFiles';
import { series } from '@/core/tools/series';
import { VOICE_VERSIONS } from './voiceCatalog';
import { unloadVoices } from './voiceEngineInMemory';
import {
  completeVersions,
  isComplete,
  packSize,
  removePack,
  UNPACKING_BYTES,
  wantedFiles,
} from './voicePackFiles';
import { voicePackStore as store, type VoiceModelState } from './voicePackState';

const TAG = '[VoiceModelManager]';

/** The rest of the time goes into unpacking. */
const DOWNLOAD_SHARE = 0.95;

/** What changes the files: one thing at a time. */
const inTurn = series();

/** The files on the phone decide what can speak. */
async function look(): Promise<void> {
  const found = await Promise.all(VOICE_VERSIONS.map(isComplete));
  store.setState({
    engineState: found.includes(true) ? 'ready' : 'not_downloaded',
    downloadedModelVersions: { 'v1.0': found[0], 'v1.1': found[1] },
  });
}

let looked: Promise<void> | null = null;

async function initialize(): Promise<VoiceModelState> {
  looked ??= inTurn(look);
  await looked.catch((error) => {
    looked = null;
    console.warn(`${TAG} Error loading state:`, error);
  });
  return store.state;
}

async function fetchPack(stop: StopButton): Promise<void> {
  const before = { error: undefined, errorKind: undefined, downloadProgress: 0 };
  store.setState({ ...before, engineState: 'downloading' });
  try {
    const download = downloadFiles(await wantedFiles(), {
      tag: TAG,
      reserveBytes: UNPACKING_BYTES,
      onProgress: (fraction) => store.setState({ downloadProgress: fraction * DOWNLOAD_SHARE }),
    });
    void stop.pressed.then(download.stop);
    await download.done;
    await completeVersions(stop.check);
    await look();
    console.log(`${TAG} All files downloaded and verified`);
  } catch (error) {
    await look();
    if (error instanceof DownloadPaused) return;
    console.warn(`${TAG} Download failed:`, error);
    store.setState({
      engineState: 'error',
      error: (error as Error | null)?.message || 'Download failed',
      errorKind: classifyDownloadError(error),
    });
    throw error;
  }
}

let running: { stop: StopButton; done: Promise<void> } | null = null;

function downloadAll(): Promise<void> {
  if (!running) {
    const stop = stopButton();
    const mine = { stop, done: Promise.resolve() };
    mine.done = initialize()
      .then(() => inTurn(() => fetchPack(stop)))
      .finally(() => (running = null));
    running = mine;
  }
  return running.done;
}

async function cancelDownload(): Promise<void> {
  running?.stop.press();
  await running?.done.catch(() => undefined);
}

/** The voices that can be downloaded: whether they are on the phone, and how they get there. */
export const voiceModelManager = {
  /** Looks at the files, once. */
  initialize,
  getState: store.getState,
  /** Answers what removes the listener. */
  onStateChange: store.subscribe,

  /**
   * Fetches what is missing, and goes on where an earlier download has ended. Ends when all voices
   * can speak, or when it was cancelled. A second call waits for the first.
   */
  downloadAll,

  /** What has arrived stays. */
  cancelDownload,

  /** The traveller's choice of voices stays. */
  async deleteAll(): Promise<void> {
    await cancelDownload();
    await inTurn(async () => {
      await unloadVoices();
      await removePack().finally(look);
    });
  },

  /** In bytes. */
  getStorageUsed: (): Promise<number> =>
    packSize().catch((error) => {
      console.warn(`${TAG} Error calculating storage:`, error);
      return 0;
    }),
};
