import type { PaddlePack } from '@/reading/photoEngines';
import type { NormalizedBox } from '@/reading/photoText.types';

import type {
  PhotoTextLayout,
  PictureTranslationResult,
  TranslatedTextBlock,
} from '../kept/pictureResult.types';

export type PictureStep =
  'idle' | 'capturing' | 'detecting' | 'analyzing' | 'translating' | 'done' | 'error';

export type PictureTranslateErrorCode =
  | 'camera_permission'
  | 'model_missing'
  | 'ocr_not_ready'
  | 'ocr_needs_download'
  | 'ocr_unsupported'
  | 'ocr_unavailable'
  | 'ocr_failed'
  | 'no_text'
  | 'too_unclear'
  | 'numbers_only';

/** A pack without which a photo couldn't be read, and the run that waits for it. */
export interface OcrDownload {
  pack: PaddlePack;
  bytes: number;
  imageUri: string;
  sourceLang?: string;
  targetLang: string;
}

export interface PictureTranslationState {
  isProcessing: boolean;
  step: PictureStep;
  result: PictureTranslationResult | null;
  /** Of this run of the app, the newest first. */
  history: PictureTranslationResult[];
  streamTtsMuted: boolean;
  menuDetailsPending?: boolean;
  runLanguages?: { source?: string; target: string };
  ocrDownload?: OcrDownload;
  error?: string;
  errorCode?: PictureTranslateErrorCode;
  /** The photo that the error is about. */
  failedImageUri?: string;
  streamingImageUri?: string;
  streamingImageWidth?: number;
  streamingImageHeight?: number;
  streamingHasBoundingBoxes?: boolean;
  streamingTextBoxes?: NormalizedBox[];
  streamingLayout?: PhotoTextLayout;
  translationProgress?: { completed: number; total: number };
  /** What is finished, up to the first unit that isn't. */
  streamingBlocks?: TranslatedTextBlock[];
  streamingBlockIndex?: number;
  /** What has been written of the first unfinished unit. */
  streamingText?: string;
}
