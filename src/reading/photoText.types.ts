/** Where something stands on a photo, as fractions of its width and height from 0 to 1. */
export interface NormalizedBox {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface OcrLine {
  text: string;
  boundingBox: NormalizedBox;
  /** The colour behind the text: "#" and six lower-case hexadecimal digits. */
  background?: string;
}

export interface OcrTextBlock extends OcrLine {
  /** From 0 to 1. Not every reader says it. */
  confidence?: number;
  /** How many words were looked up in the reader's dictionary, and how many of them it lacks. */
  dictionary?: { checked: number; unknown: number };
  lines: OcrLine[];
}

/** The text of a photo, in the order in which people read it. */
export interface OcrResult {
  text: string;
  blocks: OcrTextBlock[];
  imageWidth: number;
  imageHeight: number;
  /** Without them the boxes only spread the lines evenly over the photo. */
  hasBoundingBoxes: boolean;
  engine?: 'paddle';
  /** Below which confidence a block is doubtful, and below which it can't be read. */
  thresholds?: { low: number; unreadable: number };
}
