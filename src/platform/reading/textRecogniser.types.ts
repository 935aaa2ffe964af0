import type { PhotoText } from './photoLines.types';

export interface ReadingOptions {
  /** Latin letters unless told otherwise; they are read beside each of the others, too. */
  script?: 'latin' | 'chinese' | 'japanese' | 'korean' | 'devanagari';
  /** As in "zh-CN", the likeliest first. A reader may go by the script alone. */
  languages?: string[];
}

/** The phone's own reader of photos. Its failures say so when it is still being fetched. */
export interface TextRecogniser {
  read(photo: string, options: ReadingOptions): Promise<PhotoText>;
  /** Only what stands there, from a phone that can't say where. */
  readLines(photo: string, options: ReadingOptions): Promise<string[]>;
  /** In pixels. */
  sizeOf(photo: string): Promise<{ width: number; height: number }>;
}
