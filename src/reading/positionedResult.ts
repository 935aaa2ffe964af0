import type { PhotoLine, PhotoText } from '@/platform/reading/photoLines.types';
import type { NormalizedBox, OcrResult, OcrTextBlock } from './photoText.types';
import { sortReadingOrder } from './readingOrder';

const fraction = (value: number) => (Number.isFinite(value) ? Math.min(1, Math.max(0, value)) : 0);

/** Readers put boxes a little over the edge of a photo. */
export function toBoundingBox(box: PhotoLine['box']): NormalizedBox {
  const [x, y] = [fraction(box.x), fraction(box.y)];
  return {
    x,
    y,
    width: fraction(Math.min(box.width, 1 - x)),
    height: fraction(Math.min(box.height, 1 - y)),
  };
}

function toBlock({ text, box, background, confidence, dictionary }: PhotoLine): OcrTextBlock {
  const line = { text, boundingBox: toBoundingBox(box), ...(background && { background }) };
  return {
    ...line,
    ...(confidence !== undefined && { confidence: fraction(confidence) }),
    ...(dictionary && { dictionary }),
    lines: [line],
  };
}

export function toPositionedResult({ width, height, lines }: PhotoText, rtl = false): OcrResult {
  const written = lines.filter(({ text }) => text.trim());
  const blocks = sortReadingOrder(written.map(toBlock), rtl);
  return {
    text: blocks.map(({ text }) => text).join('\n'),
    blocks,
    imageWidth: width,
    imageHeight: height,
    hasBoundingBoxes: true,
  };
}

const MARGIN = 0.05;

/** Lines of which nobody knows where they stand, spread over the photo. */
export function toSpreadResult(
  lines: string[],
  { width, height }: { width: number; height: number },
): OcrResult {
  const room = 1 - 2 * MARGIN;
  const pitch = room / Math.max(lines.length, 1);
  const blocks = lines.map((text, i) => {
    const boundingBox = { x: MARGIN, y: MARGIN + i * pitch, width: room, height: pitch };
    return { text, boundingBox, lines: [{ text, boundingBox }] };
  });
  return {
    text: lines.join('\n'),
    blocks,
    imageWidth: width,
    imageHeight: height,
    hasBoundingBoxes: false,
  };
}
