import { withNamedAllergens } from '@/assistant/words/namedAllergens';
import { TABLE_CELL_SEPARATOR } from '@/assistant/words/photoPrompts';
import { translateTableRow } from '@/assistant/words/translateTableRow';
import type { TextTranslationResult } from '@/assistant/words/translateText';
import { translateWithContext } from '@/assistant/words/translateWithContext';
import type { PictureContentType, TranslatedTextBlock } from '../../kept/pictureResult.types';
import { verifyText } from '../../lines/verifyText';
import type { LayoutUnit } from '../layout/layoutUnit.types';
import { looksLikeAssistantReply } from '../layout/photoContent';
import { unitSourceText } from '../layout/photoLayout';
import { isPriceOnlyText, translatePriceText } from '../layout/prices';

/** Shorter texts are translated faster than they are checked. */
const VERIFY_MIN_CHARS = 13;

const needsOcrVerification = (text: string): boolean =>
  [...text.replace(/\s/g, '')].length >= VERIFY_MIN_CHARS;

interface Translating {
  kind: PictureContentType;
  source: string;
  target: string;
  signal: AbortSignal;
  /** Hears the whole translation so far. */
  onPartialResult: (text: string) => void;
}

interface TranslatedUnit {
  block: TranslatedTextBlock;
  /** How it is read aloud. Empty when there is no translation: the other language's voice can't read it. */
  spoken: string;
  /** Why there is none. */
  error?: unknown;
}

const cellsOf = ({ translatedCells }: TextTranslationResult, cells: string[], target: string) =>
  translatedCells?.map((cell, i) =>
    isPriceOnlyText(cells[i]) ? translatePriceText(cells[i], target) : cell,
  );

/** Translates one row, part or paragraph. What fails stays as it is printed. */
export async function translateUnit(
  unit: LayoutUnit,
  { kind, source, target, ...options }: Translating,
): Promise<TranslatedUnit> {
  const { cells, boundingBox, background, uncertain, unrated, between, contents = '' } = unit;
  const printed = unitSourceText(unit);
  const originalText =
    !cells && needsOcrVerification(printed)
      ? await verifyText(printed, source, 'ocr', { signal: options.signal })
      : printed;
  const allergens = (names: string[], known?: TranslatedTextBlock['allergens']) =>
    kind === 'menu' && !cells && !between
      ? {
          allergens: withNamedAllergens(known, [...names, contents], target),
          allergenCheck: 'unchecked' as const,
        }
      : {};
  try {
    const answer = cells
      ? await translateTableRow(cells, source, target, options)
      : await translateWithContext(originalText, source, target, kind, {
          ...options,
          menuDetails: false,
        });
    if (!cells && looksLikeAssistantReply(answer.translatedText))
      throw new Error('Model replied instead of translating');
    const translatedCells = cells && cellsOf(answer, cells, target);
    const translation = translatedCells?.join(TABLE_CELL_SEPARATOR) ?? answer.translatedText;
    const { description, ingredients } = answer;
    return {
      spoken: cells ? translation.replace(/\s*\|\s*/g, ', ') : translation,
      block: {
        originalText,
        translatedText: translation || originalText,
        description,
        ingredients,
        cells,
        translatedCells,
        boundingBox,
        background,
        ...allergens([originalText, translation], answer.allergens),
        ...(uncertain && { uncertain }),
        ...(unrated && { unrated }),
      },
    };
  } catch (error) {
    if (options.signal.aborted) throw error;
    console.warn('[PictureTranslate] A text stays as it is printed:', error);
    return {
      spoken: '',
      error,
      block: {
        originalText,
        translatedText: originalText,
        cells,
        boundingBox,
        background,
        ...allergens([originalText]),
      },
    };
  }
}
