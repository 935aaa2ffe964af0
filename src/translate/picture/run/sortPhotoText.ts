import type { OcrResult } from '@/reading/photoText.types';
import { LOW_OCR_CONFIDENCE, UNREADABLE_OCR_CONFIDENCE } from '@/reading/recognizeText';
import type { LayoutUnit } from '../layout/layoutUnit.types';
import { isMeaningfulText, lacksSourceScript, ocrCertainty } from '../layout/photoContent';
import { isPriceOnlyText } from '../layout/prices';

const USUAL = { low: LOW_OCR_CONFIDENCE, unreadable: UNREADABLE_OCR_CONFIDENCE };

interface PhotoText {
  texts: LayoutUnit[];
  prices: LayoutUnit[];
  /** They stay as they are printed. */
  unclear: LayoutUnit[];
  /** Nobody needs these translated, though a table may be made of them. */
  leftOut: LayoutUnit[];
}

/** What is to be translated. Numbers and signs alone need nobody. */
export function sortPhotoText(
  { blocks, thresholds = USUAL }: Pick<OcrResult, 'blocks' | 'thresholds'>,
  source?: string,
): PhotoText {
  const prices = blocks.filter(({ text }) => isPriceOnlyText(text));
  const others = blocks.filter((block) => !prices.includes(block));
  // The English beside the Chinese says the same once more.
  const inSource = others.filter(({ text }) => !lacksSourceScript(text, source));
  const read = (inSource.length ? inSource : others)
    .filter(({ text }) => isMeaningfulText(text))
    .map((block) => ({
      block,
      certainty: ocrCertainty(block, thresholds.low, thresholds.unreadable),
    }));
  return {
    prices,
    leftOut: others.filter((block) => !read.some((one) => one.block === block)),
    texts: read
      .filter(({ certainty }) => certainty !== 'unreadable')
      .map(({ block, certainty }) => ({
        ...block,
        ...(certainty === 'doubtful' && { uncertain: true }),
        ...(block.confidence === undefined && { unrated: true }),
      })),
    unclear: read.filter(({ certainty }) => certainty === 'unreadable').map(({ block }) => block),
  };
}
