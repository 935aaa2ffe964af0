import { recognizeText, type OcrLine } from 'rn-mlkit-ocr';

import { backgroundOf } from './background';
import { photoPixels } from './photoPixels';
import { photoSize } from './photoSize';
import type { TextRecogniser } from './textRecogniser.types';

/** Enough for the colour behind a line, and decoded at once. */
const SMALL = 320;

/** `plugins/withMendedLibraries.js` adds to the library what its types don't know. */
type Line = OcrLine & { confidence?: number };

export const textRecogniser = {
  async read(photo, { script }) {
    const [{ width, height }, { blocks }, small] = await Promise.all([
      photoSize(photo),
      recognizeText(photo, script),
      // Without its colours a text is still worth reading.
      photoPixels(photo, SMALL).catch(() => null),
    ]);
    const lines = blocks.flatMap((block) =>
      block.lines.map(({ text, frame, confidence }: Line) => {
        const box = {
          x: frame.x / width,
          y: frame.y / height,
          width: frame.width / width,
          height: frame.height / height,
        };
        const background = small ? backgroundOf(small.pixels, box) : undefined;
        return { text, box, confidence, background };
      }),
    );
    return { width, height, lines };
  },
  readLines: async (photo, { script }) => (await recognizeText(photo, script)).text.split('\n'),
  sizeOf: photoSize,
} satisfies TextRecogniser;
