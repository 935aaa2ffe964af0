/*
 * Translates a table's row while keeping its cells apart. Cells without words stay as they are,
 * and the others go to the model in one request, joined by a separator. The answer is split again
 * and put back in place only if the number of pieces fits; otherwise the row comes back as one
 * text without cells.
 */
import { inTargetScript } from './inTargetScript';
import { parseTranslationResponse } from './parseTranslationResponse';
import { buildTableRowPrompt, TABLE_CELL_SEPARATOR } from './photoPrompts';
import {
  askAndRead,
  translateText,
  type TextTranslationResult,
  type TranslateTextOptions,
} from './translateText';

/** Amounts, prices, times, dates and sizes: 12.50, €8, 18:30, 250g. */
export const isNumericCell = (cell: string): boolean =>
  /^[¥$€£₹₽₩]?\d[\d.,:/-]*[\p{L}%°]{0,3}$/u.test(cell.trim());

/**
 * "250g" has a letter but counts as an amount, and a cell with no letter, such as "-", isn't sent
 * either.
 */
const isTextCell = (cell: string) => /\p{L}/u.test(cell) && !isNumericCell(cell);

/** All cells in one request. Without `translatedCells` when the model lost count of them. */
export async function translateTableRow(
  cells: string[],
  source: string,
  target: string,
  options: TranslateTextOptions = {},
): Promise<TextTranslationResult> {
  const originalText = cells.join(TABLE_CELL_SEPARATOR);
  const texts = cells.filter(isTextCell);
  // Expects the translations in the order of the text cells. It shifts them off a copy, so the
  // caller's array stays whole, and an empty translation leaves the original cell.
  const withCells = (translations: string[]): TextTranslationResult => {
    const left = [...translations];
    const translatedCells = cells.map((cell) => (isTextCell(cell) && left.shift()) || cell);
    const translatedText = translatedCells.join(TABLE_CELL_SEPARATOR);
    return { originalText, translatedText, targetLanguage: target, translatedCells };
  };
  if (!texts.length) return withCells([]);
  // A single text needs no separator and no counting, so it takes the ordinary way.
  if (texts.length === 1)
    return withCells([(await translateText(texts[0], source, target, options)).translatedText]);

  const read = (answer: string) =>
    inTargetScript(parseTranslationResponse(answer, texts.join(TABLE_CELL_SEPARATOR)), target);
  const prompt = buildTableRowPrompt(texts, target, source);
  const translatedText = read(
    await askAndRead(prompt, Math.max(256, 2 * originalText.length), options, read),
  );
  // Empty pieces are dropped, so "| Soup | Noodles |" still counts as two.
  const pieces = translatedText
    .split('|')
    .map((piece) => piece.trim())
    .filter(Boolean);
  // With any other count a translation could land in the wrong cell, such as a dish beside another
  // one's price.
  if (pieces.length === texts.length) return withCells(pieces);
  console.warn(
    `[LLM] Table row returned ${pieces.length} cells, expected ${texts.length}; keeping the row as one unit`,
  );
  return { originalText, translatedText, targetLanguage: target };
}
