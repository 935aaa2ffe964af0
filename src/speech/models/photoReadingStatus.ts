import { paddleOcr } from '@/platform/paddleOcr';
import { paddleOcrModels } from './paddleOcrModels';
import type { PhotoPack } from './photoPackFiles';

export type PhotoReadingStatus = 'unsupported' | 'ready' | 'unavailable' | 'needs_download';

/** Whether this phone can run packs at all. */
export function isPaddleOcrAvailable(): boolean {
  try {
    return paddleOcr.isAvailable();
  } catch {
    return false;
  }
}

/** Whether photos in a language can be read now, from what reads them and the pack that it needs. */
export function photoReadingStatus(
  engine: 'mlkit' | 'vision' | 'paddle' | null | undefined,
  pack: PhotoPack | null | undefined,
): PhotoReadingStatus {
  if (!engine) return 'unsupported';
  if (engine !== 'paddle') return 'ready';
  if (!isPaddleOcrAvailable()) return 'unavailable';
  return pack && paddleOcrModels.isPackReady(pack) ? 'ready' : 'needs_download';
}
