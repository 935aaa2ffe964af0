import type { OcrDownload, PictureTranslateErrorCode } from '../pictureState.types';

const MESSAGES: Record<PictureTranslateErrorCode, string> = {
  camera_permission: 'Camera permission is required to take photos for translation.',
  model_missing:
    'Offline AI model is not downloaded. Please download Dessa or Nuvi in Offline AI settings.',
  ocr_not_ready: 'The text reader is still getting ready on this phone. Try again in a moment.',
  ocr_needs_download:
    'Reading photos in this language needs a download. Download it now while you are online.',
  ocr_unsupported: 'Photo reading is not available for this language yet.',
  ocr_unavailable: 'Update the app to read photos in this language.',
  ocr_failed: 'Could not read text from image. Please try a clearer photo.',
  no_text: 'No text detected in this image. Try taking a photo with visible text.',
  too_unclear: 'The text in this photo is too unclear to translate. Please take a sharper photo.',
  numbers_only: 'No translatable text detected in this image. Only numbers or symbols were found.',
};

/** Why a photo wasn't translated, where the traveller can do something about it. */
export class PictureTranslateError extends Error {
  override name = 'PictureTranslateError';

  constructor(
    readonly code: PictureTranslateErrorCode,
    /** Without it, photos in this language can't be read. */
    readonly ocrPack?: Pick<OcrDownload, 'pack' | 'bytes'>,
  ) {
    super(MESSAGES[code]);
  }
}
