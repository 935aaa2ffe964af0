import { storedValue } from '@/core/tools/stored';
import { modelFamily } from '@/models/modelFamily';
import { plainPath } from '@/models/plainPath';
import { paddleOcr } from '@/platform/reading/paddleOcr';
import type { PaddleModelPaths } from '@/platform/reading/paddleOcr.types';
import { PADDLE_PACKS, type PaddlePack } from './photoEngines';
import { packFiles } from './photoPackFiles';

const TAG = '[PaddleOcrModels]';

const storedPacks = storedValue<{ ready: readonly PaddlePack[] }>({
  key: 'paddle_ocr_models_v1',
  read: () => null,
});

const family = modelFamily<PaddlePack>({
  tag: TAG,
  models: PADDLE_PACKS.map((id) => ({ id, name: `${id} pack`, files: packFiles(id) })),
  ready: { set: (ready) => storedPacks.set({ ready }) },
});

/** The packs that read photos in scripts which the phone can't read by itself. */
export const paddleOcrModels = {
  ...family,
  isPackReady: family.isReady,
  /** Where its files are; null when it isn't ready. */
  async readyModels(pack: PaddlePack): Promise<PaddleModelPaths | null> {
    await family.initialize();
    if (!family.isReady(pack)) return null;
    const [detModelPath, recModelPath, dictPath] = packFiles(pack).map(({ to }) => plainPath(to));
    return { detModelPath, recModelPath, dictPath };
  },
  async remove(packs: readonly PaddlePack[]): Promise<void> {
    await family.remove(packs);
    await paddleOcr.release().catch((error) => console.warn(`${TAG} release failed:`, error));
  },
};
