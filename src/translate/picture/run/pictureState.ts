import { createStateStore } from '@/core/tools/createStateStore';
import type { PictureTranslationState } from '../pictureState.types';

export const BEGINNING: PictureTranslationState = {
  isProcessing: false,
  step: 'idle',
  result: null,
  history: [],
  streamTtsMuted: true,
};

export const pictureState = createStateStore(BEGINNING, { name: 'PictureTranslation' });

/** Of a run that has ended. */
export const NO_PHOTO_STREAMED = {
  streamingImageUri: undefined,
  streamingImageWidth: undefined,
  streamingImageHeight: undefined,
  streamingHasBoundingBoxes: undefined,
  streamingTextBoxes: undefined,
} satisfies Partial<PictureTranslationState>;

/** Of texts that are all translated. */
export const NO_TEXT_STREAMED = {
  translationProgress: undefined,
  streamingBlocks: undefined,
  streamingBlockIndex: undefined,
  streamingText: undefined,
  streamingLayout: undefined,
} satisfies Partial<PictureTranslationState>;

export const NO_ERROR = {
  error: undefined,
  errorCode: undefined,
  failedImageUri: undefined,
  ocrDownload: undefined,
} satisfies Partial<PictureTranslationState>;
