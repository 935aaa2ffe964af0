import type { NormalizedBox, OcrTextBlock } from '@/reading/photoText.types';

/** What is translated in one go. */
export interface LayoutUnit extends OcrTextBlock {
  uncertain?: boolean;
  /** The reader didn't say how sure it is of it. */
  unrated?: boolean;
  /** Put together from capital lines that stand on each other. */
  title?: boolean;
  /** The cells of a table's row. */
  cells?: string[];
  /** On a menu: a heading, or what the dish above is made of. Everything else there is a dish. */
  between?: 'heading' | 'contents';
  /** What a menu prints below this dish. */
  contents?: string;
}

export interface GroupingOptions {
  /** The boxes say where the text stands. */
  positioned: boolean;
  /** The lines that are drawn between texts. */
  rules: NormalizedBox[];
}
