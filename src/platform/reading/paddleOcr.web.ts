import { browserPhone } from '../browser/browserPhone';
import { workerCalls } from '../browser/workerCalls';
import type { PaddleOcr } from './paddleOcr.types';
import type { PhotoText } from './photoLines.types';
import { photoSize } from './photoSize';
import { readScripted } from './scriptedReading';

const askPhotoWorker = workerCalls('/vendor/photoWorker.js', { type: 'module' });

export const paddleOcr = {
  isAvailable: () => typeof WebAssembly === 'object',
  async recognize(photo, models) {
    const scripted = browserPhone.nextReading();
    if (scripted) return readScripted(scripted, await photoSize(photo));
    return askPhotoWorker<PhotoText>('recognize', { photo, models });
  },
  release: () => askPhotoWorker<void>('release', {}),
} satisfies PaddleOcr;
