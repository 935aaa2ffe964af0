import { workerCalls } from '../browser/workerCalls';
import type { PaddleOcr } from './paddleOcr.types';
import type { PhotoText } from './photoLines.types';
import { photoSize } from './photoSize';
import { readScripted, scriptedReadings } from './scriptedReading';

const askPhotoWorker = workerCalls('/vendor/photoWorker.js', { type: 'module' });

export const paddleOcr = {
  isAvailable: () => typeof WebAssembly === 'object',
  async recognize(photo, models) {
    const scripted = scriptedReadings.shift();
    if (scripted) return readScripted(scripted, await photoSize(photo));
    return askPhotoWorker<PhotoText>('recognize', { photo, models });
  },
  release: () => askPhotoWorker<void>('release', {}),
} satisfies PaddleOcr;
