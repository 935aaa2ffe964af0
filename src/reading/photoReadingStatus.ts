import { paddleOcr } from '@/platform/reading/paddleOcr';
import { ocrEngineFor, paddlePackFor } from './photoEngines';
import { paddleOcrModels } from './paddleOcrModels';

type PhotoReadingStatus = 'unsupported' | 'ready' | 'unavailable' | 'needs_download';

/** Whether this phone can run packs at all. */
export function isPaddleOcrAvailable(): boolean {
  try {
    return paddleOcr.isAvailable();
  } catch {
    return false;
  }
}

/** Whether photos in a language can be read now. */
export function photoReadingStatus(language: string): PhotoReadingStatus {
  const engine = ocrEngineFor(language);
  if (!engine) return 'unsupported';
  if (engine !== 'paddle') return 'ready';
  if (!isPaddleOcrAvailable()) return 'unavailable';
  const pack = paddlePackFor(language);
  return pack && paddleOcrModels.isPackReady(pack) ? 'ready' : 'needs_download';
}
