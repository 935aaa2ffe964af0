/** A part of a photo, as fractions of its width and height. */
export interface PhotoBox {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface PhotoLine {
  text: string;
  box: PhotoBox;
  /** From 0 to 1. */
  confidence?: number;
  /** The colour behind the text, as in "#f6ecd8". */
  background?: string;
  /** How many words were looked up in the reader's dictionary, and how many of them it lacks. */
  dictionary?: { checked: number; unknown: number };
}

/** What a reader finds on a photo, whose size is in pixels. */
export interface PhotoText {
  width: number;
  height: number;
  lines: PhotoLine[];
}
