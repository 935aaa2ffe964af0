import { modelManager } from '@/assistant/modelManager';
import { session } from '@/core/session/session';
import { shrinkPhoto } from '@/core/tools/shrinkPhoto';
import { clock } from '@/platform/clock/clock';
import { photos } from '@/platform/pictures/photos';
import type { PhonePhoto } from '@/platform/pictures/photos.types';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import type { PictureTranslationResult } from '../../kept/pictureResult.types';
import { translationHistoryService } from '../../kept/translationHistoryService';
import { newId } from '../../lines/newId';
import type { PictureTranslationState } from '../pictureState.types';
import { isPassing, keepPhoto, removePhoto } from './keepPhoto';
import { fillMenuDetails, stopMenuDetails } from './menuDetails';
import { beginRun, endRun } from './pictureRun';
import {
  BEGINNING,
  NO_ERROR,
  NO_PHOTO_STREAMED,
  NO_TEXT_STREAMED,
  pictureState,
} from './pictureState';
import { PictureTranslateError } from './pictureTranslateError';
import { hooks, pictureVoice } from './pictureVoice';
import { translatePhoto } from './translatePhoto';
import type { PictureLanguages } from './translateUnits';

type Outcome = Promise<PictureTranslationResult | null>;

/** Results of this run of the app that are a tap away. */
const RECENT = 20;
const JPEG_QUALITY = 0.8;
/** The smallest print can be read so. What reads photos takes them into memory whole, more than once. */
const LONG_EDGE = 4096;

/** What the traveller is taking or choosing. The languages can still change. */
let capture: PictureLanguages | null = null;
/** The photo on which the last run has failed: another language may read it. */
let failedPhoto: string | null = null;

function fail(error: unknown, photo?: string): void {
  const { code, ocrPack } = error instanceof PictureTranslateError ? error : {};
  const { source, target } = pictureState.state.runLanguages ?? {};
  if (!code) console.warn('[PictureTranslate] Failed:', error);
  pictureState.setState({
    ...NO_PHOTO_STREAMED,
    ...NO_TEXT_STREAMED,
    isProcessing: false,
    step: 'error',
    error: error instanceof Error ? error.message : 'Translation failed',
    errorCode: code,
    failedImageUri: photo,
    ocrDownload:
      ocrPack && photo && target
        ? { ...ocrPack, imageUri: photo, sourceLang: source, targetLang: target }
        : undefined,
  });
}

/** Translates an upright JPEG, in place of whatever is being translated. */
async function translate(photo: string, languages: PictureLanguages): Outcome {
  stopMenuDetails();
  pictureVoice.stop();
  const run = beginRun();
  failedPhoto = null;
  run.show({
    ...NO_PHOTO_STREAMED,
    ...NO_TEXT_STREAMED,
    isProcessing: true,
    step: 'detecting',
    streamingImageUri: photo,
    runLanguages: { source: languages.source, target: languages.target },
    ocrDownload: undefined,
  });
  try {
    await run.after(modelManager.initialize());
    if (!modelManager.isReady()) throw new PictureTranslateError('model_missing');
    const translated = await translatePhoto(photo, languages, run);
    const id = newId();
    const imageUri = await keepPhoto(photo, id);
    if (!run.isCurrent()) {
      if (imageUri !== photo) await removePhoto(imageUri);
      return null;
    }
    const result: PictureTranslationResult = {
      id,
      imageUri,
      ...translated,
      targetLanguage: languages.target,
      timestamp: clock.now(),
    };
    run.show({
      ...NO_PHOTO_STREAMED,
      ...NO_TEXT_STREAMED,
      ...NO_ERROR,
      isProcessing: false,
      step: 'done',
      result,
      history: [result, ...pictureState.state.history].slice(0, RECENT),
    });
    if (imageUri !== photo && isPassing(photo)) void removePhoto(photo);
    translationHistoryService
      .savePictureTranslation(result)
      .catch((error) => console.warn('[PictureTranslate] The result was not kept:', error));
    if (result.contentType === 'menu') void fillMenuDetails(result);
    return result;
  } catch (error) {
    if (!run.isCurrent()) return null;
    failedPhoto = photo;
    fail(error, photo);
    return null;
  }
}

/** The phone reports photos turned and in many forms: one upright JPEG is read, drawn and kept. */
async function uprightJpeg({ uri, width, height }: PhonePhoto): Promise<string> {
  const size = { longEdge: LONG_EDGE, quality: JPEG_QUALITY, width, height };
  try {
    return (await shrinkPhoto(uri, size)).uri;
  } catch (error) {
    console.warn('[PictureTranslate] This is no picture:', error);
    throw new PictureTranslateError('ocr_failed');
  }
}

async function takePhoto(): Promise<PhonePhoto[]> {
  if (!(await photos.mayUseCamera())) throw new PictureTranslateError('camera_permission');
  return photos.take();
}

async function translateNext(take: () => Promise<PhonePhoto[]>, mine: PictureLanguages): Outcome {
  if (pictureState.state.isProcessing) return null;
  capture = mine;
  const isCurrent = () => capture === mine;
  pictureState.setState({ ...NO_ERROR, isProcessing: true, step: 'capturing' });
  try {
    const [photo] = await take();
    const jpeg = photo && isCurrent() ? await uprightJpeg(photo) : null;
    if (!isCurrent()) return null;
    capture = null;
    if (jpeg) return await translate(jpeg, mine);
    pictureState.setState({ isProcessing: false, step: 'idle' });
  } catch (error) {
    if (isCurrent()) fail(error);
    capture = null;
  }
  return null;
}

/** A photo that is still being translated goes on, and says so. */
const atRest = (more: Partial<PictureTranslationState> = {}): Partial<PictureTranslationState> =>
  pictureState.state.isProcessing ? {} : { step: 'idle', ...more };

/** Whatever is spoken and looked up for the result that was shown. */
function leaveResult(): void {
  pictureVoice.stop();
  stopMenuDetails();
  failedPhoto = null;
}

function reset(): void {
  leaveResult();
  endRun();
  capture = null;
  pictureState.replaceState(BEGINNING);
}

session.onLeaving('account', { forget: reset });

/** Photos of menus, signs and letters, read and translated on the phone. Only the newest run counts. */
export const pictureTranslationService = {
  getState: pictureState.getState,
  onStateChange: pictureState.subscribe,

  translateFromCamera: (target: string, source?: string): Outcome =>
    translateNext(takePhoto, { target, source }),
  translateFromGallery: (target: string, source?: string): Outcome =>
    translateNext(() => photos.choose(1), { target, source }),
  /** The photo that is being translated or shown, in other languages. */
  async retranslate(target: string, source?: string): Outcome {
    if (capture) {
      Object.assign(capture, { target, source });
      return null;
    }
    const { streamingImageUri, result } = pictureState.state;
    const photo = streamingImageUri ?? failedPhoto ?? result?.imageUri;
    return photo ? translate(photo, { target, source }) : null;
  },
  async translateImage(photo: string, target: string, source?: string): Outcome {
    return translate(photo, { target, source });
  },
  /** The photo that failed for want of an assistant, once there is one. */
  translateWaiting(): void {
    const { errorCode, runLanguages } = pictureState.state;
    if (errorCode === 'model_missing' && failedPhoto && runLanguages && modelManager.isReady())
      void translate(failedPhoto, runLanguages);
  },
  /** Fails when the download does. */
  async downloadOcrPackAndRetry(): Outcome {
    const { ocrDownload } = pictureState.state;
    if (!ocrDownload) return null;
    const { pack, imageUri, sourceLang: source, targetLang: target } = ocrDownload;
    await paddleOcrModels.ensure(pack);
    if (pictureState.state.ocrDownload !== ocrDownload) return null;
    return translate(imageUri, { target, source });
  },

  loadFromHistory(result: PictureTranslationResult): void {
    stopMenuDetails();
    failedPhoto = null;
    const { sourceLanguage: source, targetLanguage: target } = result;
    pictureState.setState({ ...NO_ERROR, ...atRest({ runLanguages: { source, target } }), result });
  },
  clearResult(): void {
    leaveResult();
    pictureState.setState({ ...NO_ERROR, ...atRest(), result: null });
  },
  /** What the phone keeps of it has a history of its own. */
  clearHistory(): void {
    leaveResult();
    pictureState.setState({ ...NO_ERROR, ...atRest(), history: [], result: null });
  },

  toggleStreamTtsMuted(): void {
    pictureState.setState({ streamTtsMuted: !pictureState.state.streamTtsMuted });
    if (pictureState.state.streamTtsMuted) pictureVoice.silence();
  },
  stopStreamSpeech: pictureVoice.stop,
  stopMenuDetails,
  // Each answers what takes the function away again.
  setSilentModeCheck: hooks.isSilent.lend,
  setSilentModeAlert: hooks.silentAlert.lend,
  reset,
};
