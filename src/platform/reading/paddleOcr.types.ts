import type { PhotoText } from './photoLines.types';

/** Plain paths, without "file://". */
export interface PaddleModelPaths {
  /** Finds the lines in a photo. */
  detModelPath: string;
  /** Reads a line. */
  recModelPath: string;
  /** The letters that it knows. */
  dictPath: string;
}

/** Reads photos with downloaded packs, for scripts that the phone's own reader doesn't know. */
export interface PaddleOcr {
  isAvailable(): boolean;
  /** Lines of Arabic come with their letters from left to right, as they are drawn. */
  recognize(photoPath: string, models: PaddleModelPaths): Promise<PhotoText>;
  /** Frees the models that it holds. */
  release(): Promise<void>;
}
