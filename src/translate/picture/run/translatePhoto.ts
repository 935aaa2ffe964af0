import { initializeLlm } from '@/assistant/llmInferenceService';
import { analyzeContentType } from '@/assistant/words/translateWithContext';
import type { OcrResult, OcrTextBlock } from '@/reading/photoText.types';
import type {
  PictureContentType,
  PictureTranslationResult,
  TranslatedTextBlock,
} from '../../kept/pictureResult.types';
import { mergeBlocksIntoParts } from '../layout/groupBlocks';
import type { GroupingOptions, LayoutUnit } from '../layout/layoutUnit.types';
import { isRuleLine, joinLinePieces } from '../layout/linePieces';
import { markDishes } from '../layout/menuDishes';
import { classifyContentTypeHeuristic, isMeaningfulText } from '../layout/photoContent';
import { detectLayout, groupBlocksByLayout } from '../layout/photoLayout';
import { extractCurrencyUnit, translatePriceText } from '../layout/prices';
import { joinTableCells } from '../layout/tableCells';
import { findTippingNote } from './findTippingNote';
import { joinTranslations } from './joinTranslations';
import type { PictureRun } from './pictureRun';
import { PictureTranslateError } from './pictureTranslateError';
import { readPhoto } from './readPhoto';
import { sortPhotoText } from './sortPhotoText';
import { translateUnits, type PictureLanguages } from './translateUnits';

type TranslatedPhoto = Omit<
  PictureTranslationResult,
  'id' | 'imageUri' | 'targetLanguage' | 'timestamp'
>;

type Facts = Pick<OcrResult, 'imageWidth' | 'imageHeight' | 'hasBoundingBoxes'>;

const asPrinted = ({ text, boundingBox, background }: OcrTextBlock) => ({
  originalText: text,
  boundingBox,
  ...(background && { background }),
});

function readingAlone({ text, blocks }: OcrResult, facts: Facts): TranslatedPhoto {
  return {
    ...facts,
    detectedText: text,
    translatedText: `[Translation unavailable - LLM not loaded]\n\n${text}`,
    sourceLanguage: 'auto',
    textBlocks: blocks.map((block) => ({ ...asPrinted(block), translatedText: block.text })),
  };
}

async function kindOf(
  lines: LayoutUnit[],
  prices: LayoutUnit[],
  numbers: LayoutUnit[],
  grouping: GroupingOptions,
  run: PictureRun,
): Promise<PictureContentType> {
  const parts = grouping.positioned ? mergeBlocksIntoParts(lines, grouping) : [];
  const known = classifyContentTypeHeuristic(lines, prices, parts);
  if (known) return known;
  run.show({ step: 'analyzing' });
  // Many menus print "3,50" without a currency.
  const text = [...lines, ...numbers].map((line) => line.text).join('\n');
  return run.after(analyzeContentType(text, run));
}

/** One example for each currency is enough. */
function translatePrices(prices: LayoutUnit[], target: string): TranslatedTextBlock[] {
  const units = prices.map(({ text }) => extractCurrencyUnit(text));
  return prices
    .filter((_, i) => !units[i] || units.indexOf(units[i]) === i)
    .map((price) => ({
      ...asPrinted(price),
      translatedText: translatePriceText(price.text, target),
    }));
}

/** Reads a photo and translates it as what it is: a menu, a sign, a table or a page of text. */
export async function translatePhoto(
  photo: string,
  languages: PictureLanguages,
  run: PictureRun,
): Promise<TranslatedPhoto> {
  const { source, target } = languages;
  const read = await run.after(readPhoto(photo, source));
  const { blocks, imageWidth, imageHeight, hasBoundingBoxes } = read;
  const facts = { imageWidth, imageHeight, hasBoundingBoxes };
  const textBoxes = hasBoundingBoxes ? blocks.map(({ boundingBox }) => boundingBox) : undefined;
  run.show({
    streamingImageWidth: imageWidth,
    streamingImageHeight: imageHeight,
    streamingHasBoundingBoxes: hasBoundingBoxes,
    streamingTextBoxes: textBoxes,
  });
  if (!(await run.after(initializeLlm()))) return readingAlone(read, facts);

  const { texts, prices, unclear, leftOut } = sortPhotoText(read, source);
  if (!texts.length && !prices.length)
    throw new PictureTranslateError(unclear.length ? 'too_unclear' : 'numbers_only');
  const lines = hasBoundingBoxes ? joinLinePieces(texts) : texts;
  const rules = blocks.filter(({ text }) => isRuleLine(text)).map((rule) => rule.boundingBox);
  const grouping = { positioned: hasBoundingBoxes, rules };
  const numbers = leftOut.filter(({ text }) => /\d/.test(text) && !isMeaningfulText(text));
  const contentType = await kindOf(lines, prices, numbers, grouping, run);
  // Looking up where the traveller is from takes a while, and so does the translation.
  const tipping = contentType === 'menu' ? findTippingNote(target) : null;
  const putInRows = () =>
    contentType === 'menu'
      ? markDishes(lines, [...prices, ...numbers])
      : joinTableCells(lines, leftOut);
  const rows = hasBoundingBoxes ? putInRows() : lines;
  const layout = detectLayout(rows, contentType);
  run.show({ step: 'translating', streamingLayout: layout });

  const units = groupBlocksByLayout(rows, layout, grouping);
  const textBlocks = [
    ...(await translateUnits(units, contentType, languages, run)),
    ...translatePrices(prices, target),
  ];
  const note = await run.after(Promise.resolve(tipping));
  return {
    ...facts,
    detectedText: read.text,
    translatedText: joinTranslations(textBlocks, layout, ...(note ? [`\n---\n${note.text}`] : [])),
    sourceLanguage: source ?? 'auto',
    textBlocks,
    textBoxes,
    ...(unclear.length && { unclearBlocks: unclear.map(asPrinted) }),
    contentType,
    layout,
    ...(note && { tippingInfo: note.tippingInfo }),
  };
}
