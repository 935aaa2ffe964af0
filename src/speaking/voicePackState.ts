import type { DownloadErrorKind } from '@/core/downloads/downloadError';
import { createStateStore } from '@/core/tools/createStateStore';
import type { VoiceVersion } from './voiceCatalog';

export interface VoiceModelState {
  engineState: 'not_downloaded' | 'downloading' | 'ready' | 'error';
  /** From 0 to 1, while it's downloading. */
  downloadProgress: number;
  /** Which versions can speak now. They can also while the other one is being fetched. */
  downloadedModelVersions: Record<VoiceVersion, boolean>;
  /** Why the last download failed. */
  error?: string;
  errorKind?: DownloadErrorKind;
}

export const voicePackStore = createStateStore<VoiceModelState>(
  () => ({
    engineState: 'not_downloaded',
    downloadProgress: 0,
    downloadedModelVersions: { 'v1.0': false, 'v1.1': false },
  }),
  { name: 'VoiceModelManager' },
);
