import { paddleOcr } from '@/platform/reading/paddleOcr';

/** Whether this phone can run packs at all. */
export function isPaddleOcrAvailable(): boolean {
  try {
    return paddleOcr.isAvailable();
  } catch {
    return false;
  }
}
