import { modelManager } from '@/assistant/modelManager';
import { standInAssistant } from '@/assistant/standInAssistant.testkit';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { setAlbum } from '@/platform/pictures/photos.node';
import type { OcrResult, OcrTextBlock } from '@/reading/photoText.types';
import { pictureTranslationService as picture } from './pictureTranslationService';

/** Rows of texts that stand beside each other, as a reader finds them. */
export function reading(rows: string[][], own: Partial<OcrTextBlock> = {}): OcrResult {
  const height = 1 / (2 * rows.length);
  const blocks = rows.flatMap((row, i) =>
    row.map((text, column) => {
      const width = Math.min(0.3, (text.length * height) / 2);
      const boundingBox = { x: 0.05 + column * 0.5, y: 2 * i * height, width, height };
      return { text, boundingBox, confidence: 0.95, lines: [{ text, boundingBox }], ...own };
    }),
  );
  const text = blocks.map((block) => block.text).join('\n');
  return {
    text,
    blocks,
    imageWidth: 3000,
    imageHeight: 4000,
    hasBoundingBoxes: true,
    thresholds: { low: 0.65, unreadable: 0.5 },
  };
}

export async function preparePhone(manner?: Parameters<typeof standInAssistant>[1]) {
  jest.spyOn(console, 'warn').mockImplementation();
  const assistant = await standInAssistant('dessa', manner);
  jest.spyOn(modelManager, 'isReady').mockReturnValue(true);
  const uri = `${files.cache}camera.heic`;
  await files.write(uri, '3000x4000');
  setAlbum([{ uri, width: 0, height: 0 }]);
  picture.reset();
  return assistant;
}

/** Lets everything go on until it is so. */
export async function until(isSo: () => unknown): Promise<void> {
  for (let i = 0; !isSo(); i++) {
    if (i > 2000) throw new Error('It never came to that');
    await clock.advance(1);
  }
}
