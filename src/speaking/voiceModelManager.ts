import { DownloadPaused } from '@/core/downloads/downloadPaused';
import { modelFamily } from '@/models/modelFamily';
import { VOICE_VERSIONS, type VoiceVersion } from './voiceCatalog';
import { unloadVoices } from './voiceEngineInMemory';
import { packSize, removePack, voicesOf } from './voiceFiles';

const TAG = '[VoiceModelManager]';
/** The best one first. */
const ALL = [...VOICE_VERSIONS].reverse();

const family = modelFamily<VoiceVersion>({ tag: TAG, models: ALL.map(voicesOf) });

/** The voices that can be downloaded: whether they are on the phone, and how they get there. */
export const voiceModelManager = {
  ...family,

  /**
   * Fetches what is missing, and goes on where an earlier download has ended. Ends when all voices
   * can speak, or when it was cancelled. A second call waits for the first.
   */
  async downloadAll(): Promise<void> {
    await family.initialize();
    const ends = await Promise.allSettled(
      ALL.map((version, i) =>
        family.ensure(version, { reserveBytes: family.missingBytes(ALL.slice(i + 1)) }),
      ),
    );
    const failed = ends.find((end) => end.status === 'rejected');
    if (failed && !(failed.reason instanceof DownloadPaused)) throw failed.reason;
  },

  /** What has arrived stays. */
  cancelDownload: (): Promise<void> => family.stop(),

  /** The traveller's choice of voices stays. */
  async deleteAll(): Promise<void> {
    await family.stop();
    await unloadVoices();
    await family.remove(ALL);
    await removePack();
  },

  /** In bytes. */
  getStorageUsed: (): Promise<number> =>
    packSize().catch((error) => {
      console.warn(`${TAG} Error calculating storage:`, error);
      return 0;
    }),
};
