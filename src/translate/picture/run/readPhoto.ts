import { OcrError } from '@/reading/ocrError';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import type { OcrResult } from '@/reading/photoText.types';
import { recognizeText } from '@/reading/recognizeText';
import { PictureTranslateError } from './pictureTranslateError';

function explained(error: unknown): PictureTranslateError {
  const { kind = 'failed', pack, bytes } = error instanceof OcrError ? error : {};
  if (kind === 'needs_download' && pack)
    return new PictureTranslateError('ocr_needs_download', {
      pack,
      bytes: bytes ?? paddleOcrModels.missingBytes([pack]),
    });
  return new PictureTranslateError(kind === 'needs_download' ? 'ocr_failed' : `ocr_${kind}`);
}

/** The text of a photo. Fails with what the traveller can do when there is none. */
export async function readPhoto(photo: string, language?: string): Promise<OcrResult> {
  let read: OcrResult;
  try {
    read = await recognizeText(photo, language);
  } catch (error) {
    console.warn('[PictureTranslate] The photo could not be read:', error);
    throw explained(error);
  }
  if (!read.text || !read.blocks.length) throw new PictureTranslateError('no_text');
  return read;
}
