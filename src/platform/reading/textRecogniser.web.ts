import { paddleOcr } from './paddleOcr';
import { photoSize } from './photoSize';
import type { TextRecogniser } from './textRecogniser.types';

/** These know Chinese and Latin letters, and so stand in for the reader that a phone has. */
const MODELS = {
  detModelPath: '/vendor/reading/ch_PP-OCRv4_det_infer.onnx',
  recModelPath: '/vendor/reading/ch_PP-OCRv4_rec_infer.onnx',
  dictPath: '/vendor/reading/ppocr_keys_v1.txt',
};

export const textRecogniser = {
  read: (photo) => paddleOcr.recognize(photo, MODELS),
  // One engine does both: where it failed, it would fail again.
  readLines: () => Promise.reject(new Error('This photo could not be read')),
  sizeOf: photoSize,
} satisfies TextRecogniser;
