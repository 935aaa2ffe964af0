import { isRtlLanguage } from '@/core/languages/languageCatalog';
import type { PictureTranslationResult } from '@/translate/kept/pictureResult.types';

import { isPriceOnlyText } from '../layout/prices';
import {
  layoutTranslationBoxes,
  type TranslationBoxInput,
  type TranslationBoxLayout,
} from './layoutTranslationBoxes';
import { boxToPixels, containRect, type PixelBox } from './photoBoxes';

/** What is needed to draw translations over a photo, of a result or of a run that goes on. */
export type TranslatedPhoto = Pick<
  PictureTranslationResult,
  | 'imageUri'
  | 'imageWidth'
  | 'imageHeight'
  | 'textBlocks'
  | 'textBoxes'
  | 'unclearBlocks'
  | 'sourceLanguage'
  | 'targetLanguage'
>;

export interface Size {
  width: number;
  height: number;
}

/** Smaller ones could be neither read nor pressed. */
const MIN_BOX_WIDTH = 6;
const MIN_BOX_HEIGHT = 4;
/** Between an unclear text and the line around it. */
const OUTLINE = 2;

/** The boxes say where the text stands. */
export const isPositioned = (result: PictureTranslationResult): boolean =>
  result.hasBoundingBoxes &&
  result.textBlocks.length > 0 &&
  result.imageWidth > 0 &&
  result.imageHeight > 0;

/** How high a photo stands in a column, neither a strip nor a tower. */
export const photoHeight = ({ imageWidth, imageHeight }: TranslatedPhoto, width: number): number =>
  Math.round(Math.min(560, Math.max(220, (width * imageHeight) / imageWidth)));

export interface PlacedTranslation {
  /** Of its block. */
  index: number;
  text: string;
  padding: number;
  place: TranslationBoxLayout;
}

/** Where each translation is drawn. Prices, and what reads the same in both languages, stay as printed. */
export function placeTranslations(photo: TranslatedPhoto, view: Size): PlacedTranslation[] {
  const { textBlocks, textBoxes, imageWidth, imageHeight, sourceLanguage } = photo;
  const rect = containRect(imageWidth, imageHeight, view.width, view.height);
  const drawn: (TranslationBoxInput & { index: number })[] = [];
  textBlocks.forEach(({ originalText, translatedText, boundingBox }, index) => {
    const text = translatedText.trim();
    const box = boxToPixels(boundingBox, rect);
    const isSeen = box.width >= MIN_BOX_WIDTH && box.height >= MIN_BOX_HEIGHT;
    if (!text || text === originalText.trim() || isPriceOnlyText(originalText) || !isSeen) return;
    drawn.push({ index, box, text, originalText, padding: Math.min(4, box.width * 0.04) });
  });
  const texts = textBoxes ?? textBlocks.map((block) => block.boundingBox);
  const places = layoutTranslationBoxes(
    drawn,
    texts.map((box) => boxToPixels(box, rect)),
    { left: rect.offsetX, top: rect.offsetY, width: rect.width, height: rect.height },
    { rtlSource: isRtlLanguage(sourceLanguage) },
  );
  return drawn.map(({ index, text, padding }, i) => ({ index, text, padding, place: places[i] }));
}

/** Around each text that was too unclear. */
export function placeOutlines(photo: TranslatedPhoto, view: Size): PixelBox[] {
  const rect = containRect(photo.imageWidth, photo.imageHeight, view.width, view.height);
  return (photo.unclearBlocks ?? []).map(({ boundingBox }) => {
    const { left, top, width, height } = boxToPixels(boundingBox, rect);
    return {
      left: left - OUTLINE,
      top: top - OUTLINE,
      width: width + 2 * OUTLINE,
      height: height + 2 * OUTLINE,
    };
  });
}
