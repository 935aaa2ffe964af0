import { languageSupport } from '@/languages/languageSupport';
import { paddleOcrModels } from '@/reading/paddleOcrModels';

import { pictureTranslationService } from '../run/pictureTranslationService';

/** Fetches what the last photo needs, then reads it. Why a download failed stands in the pack's state. */
export async function readWithPack(): Promise<void> {
  const download = pictureTranslationService.getState().ocrDownload;
  if (!download) return;
  const { pack, sourceLang } = download;
  try {
    if (sourceLang && !paddleOcrModels.isPackReady(pack)) {
      await languageSupport.download([sourceLang], ['photo']);
      // It has failed, or was stopped.
      if (!paddleOcrModels.isPackReady(pack)) return;
    }
    await pictureTranslationService.downloadOcrPackAndRetry();
  } catch (error) {
    console.warn('[PictureTranslate] Photo reader download failed:', error);
  }
}
