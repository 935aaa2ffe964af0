/** Plain paths, without "file://". */
export interface PaddleModelPaths {
  /** Finds the lines in a photo. */
  detModelPath: string;
  /** Reads a line. */
  recModelPath: string;
  /** The letters that it knows. */
  dictPath: string;
}

export interface PhotoLine {
  text: string;
  /** As fractions of the photo, from 0 to 1. */
  box: { x: number; y: number; width: number; height: number };
  confidence: number;
}

export interface PhotoText {
  width: number;
  height: number;
  lines: PhotoLine[];
}

/** Reads photos with downloaded packs, for scripts that the phone's own reader doesn't know. */
export interface PaddleOcr {
  isAvailable(): boolean;
  recognize(photoPath: string, models: PaddleModelPaths): Promise<PhotoText>;
  /** Frees the models that it holds. */
  release(): Promise<void>;
}
