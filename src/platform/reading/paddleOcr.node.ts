import type { PaddleOcr } from './paddleOcr.types';
import { nextReading, photoReader } from './textRecogniser.node';

export const paddleOcr = {
  isAvailable: () => photoReader.hasPacks,
  recognize: nextReading,
  release: async () => undefined,
} satisfies PaddleOcr;
