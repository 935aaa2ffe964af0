/*
 * Holds the state of the photo packs and of their common detector, and reads the list of finished
 * packs back from storage. That list only names candidates: loading checks them against the disk
 * before the state calls them ready.
 */
import type { DownloadState } from '@/core/downloads/downloadQueue';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { PADDLE_PACKS, type PaddlePack } from '../languages/photoEngines';

export interface PaddlePackState extends Omit<DownloadState, 'status'> {
  status: 'not_downloaded' | 'downloading' | 'ready' | 'error';
}

export interface PaddleOcrModelsState {
  /** False until the phone was looked through. */
  loaded: boolean;
  /** The file that all packs share is there. */
  detReady: boolean;
  packs: Record<PaddlePack, PaddlePackState>;
}

export const NOT_DOWNLOADED: PaddlePackState = { status: 'not_downloaded' };

export const photoPackStore = createStateStore<PaddleOcrModelsState>(
  () => ({
    loaded: false,
    detReady: false,
    packs: Object.fromEntries(
      PADDLE_PACKS.map((pack) => [pack, NOT_DOWNLOADED]),
    ) as PaddleOcrModelsState['packs'],
  }),
  { name: 'PaddleOcrModels' },
);
export const storedPacks = storedValue<{ ready: PaddlePack[] }>({
  key: 'paddle_ocr_models_v1',
  // Object(null) is an empty object, so a broken record gives an empty list. Filtering the known
  // packs also drops unknown names and duplicates: tamil, x, tamil becomes tamil.
  read: (value) => {
    const { ready } = Object(value);
    return { ready: PADDLE_PACKS.filter((pack) => Array.isArray(ready) && ready.includes(pack)) };
  },
});
