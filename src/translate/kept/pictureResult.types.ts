import type { NormalizedBox } from '@/reading/photoText.types';

export type PictureContentType = 'menu' | 'sign' | 'label' | 'document' | 'general';

/** How the text of a photo is set: each line for itself, rows with cells, or lines that belong together. */
export type PhotoTextLayout = 'rows' | 'table' | 'paragraphs' | 'parts';

/** How people tip in a country. */
export interface TippingInfo {
  country: string;
  necessary: 'yes' | 'no' | 'appreciated';
  percentage: string;
  guidance: string;
}

interface DishAllergen {
  /** In the language of the translation where the app speaks it, else in English. */
  name: string;
  level: 'contains' | 'may_contain';
}

export interface TranslatedTextBlock {
  originalText: string;
  translatedText: string;
  /** What a sign means, or how a dish is cooked and tastes. */
  description?: string;
  ingredients?: string[];
  allergens?: DishAllergen[];
  /**
   * On a menu's dishes only: whether allergens were looked for. Without "checked" nothing is known
   * about them, and an empty list is no promise.
   */
  allergenCheck?: 'checked' | 'unchecked';
  cells?: string[];
  /** As many as there are cells. */
  translatedCells?: string[];
  boundingBox: NormalizedBox;
  background?: string;
  /** Some of it was hard to read. */
  uncertain?: true;
  /** Nobody knows whether some of it was hard to read. */
  unrated?: true;
}

interface UnclearBlock {
  originalText: string;
  boundingBox: NormalizedBox;
  background?: string;
}

/** A translated photo as it is kept on the phone. */
export interface PictureTranslationResult {
  id: string;
  /** Its own copy, or the photo itself where that couldn't be copied. */
  imageUri: string;
  detectedText: string;
  translatedText: string;
  /** "auto" if none was chosen. */
  sourceLanguage: string;
  targetLanguage: string;
  textBlocks: TranslatedTextBlock[];
  imageWidth: number;
  imageHeight: number;
  hasBoundingBoxes: boolean;
  /** Of everything that was read, also prices and what stays as printed. */
  textBoxes?: NormalizedBox[];
  unclearBlocks?: UnclearBlock[];
  /** None when the photo was only read, as the assistant didn't start. */
  contentType?: PictureContentType;
  layout?: PhotoTextLayout;
  tippingInfo?: TippingInfo;
  timestamp: number;
}
