import { isRtlLanguage } from '@/core/languages/languageCatalog';
import { modelInMemory } from '@/models/modelInMemory';
import { plainPath } from '@/models/plainPath';
import { paddleOcr } from '@/platform/reading/paddleOcr';
import type { PhotoText } from '@/platform/reading/photoLines.types';
import { textRecogniser } from '@/platform/reading/textRecogniser';
import { arabicLineToText } from './arabicLine';
import { OcrError } from './ocrError';
import { paddleOcrModels } from './paddleOcrModels';
import {
  engineLocalesFor,
  mlKitScriptFor,
  ocrEngineFor,
  paddlePackFor,
  RTL_PACKS,
  type PaddlePack,
} from './photoEngines';
import { isPaddleOcrAvailable } from './isPaddleOcrAvailable';
import type { OcrResult } from './photoText.types';
import { toPositionedResult, toSpreadResult } from './positionedResult';

const TAG = '[OCR]';

/** Below these, what the phone's own reader found is doubtful, or can't be read. */
export const LOW_OCR_CONFIDENCE = 0.65;
export const UNREADABLE_OCR_CONFIDENCE = 0.5;
/** The packs are surer of themselves. */
const PADDLE_OCR_THRESHOLDS = { low: 0.85, unreadable: 0.5 };

const WAITING = /(optional module|model) to be downloaded|waiting for the .*model/is;

/** The phone still fetches what it reads photos with. It only says so in words. */
const isOcrModelNotReady = (failure: unknown): boolean =>
  WAITING.test(String((failure as Error | null)?.message ?? failure ?? ''));

const failed = () => new OcrError('failed', 'Text recognition failed. Please try again.');
const notReady = () =>
  new OcrError('not_ready', 'The text reader is still getting ready. Try again in a moment.');

const packInMemory = modelInMemory<PaddlePack>({ tag: TAG, release: () => paddleOcr.release() });

async function readWithPack(uri: string, language: string, pack: PaddlePack): Promise<OcrResult> {
  if (!isPaddleOcrAvailable())
    throw new OcrError(
      'unavailable',
      'This version of the app cannot read photos in this language. Please update the app.',
    );
  const models = await paddleOcrModels.readyModels(pack);
  if (!models)
    throw new OcrError(
      'needs_download',
      'The text reader for this language is not downloaded yet.',
      pack,
      paddleOcrModels.missingBytes([pack]),
    );
  const read = async (): Promise<PhotoText> => {
    await packInMemory.load(pack, async () => pack);
    return paddleOcr.recognize(plainPath(uri), models);
  };
  const found = await packInMemory.inTurn(read).catch((error) => {
    console.error(`${TAG} PaddleOCR ${pack} failed:`, error);
    throw failed();
  });
  console.log(`${TAG} PaddleOCR ${pack}: ${found.lines.length} lines in ${language}`);
  const rtl = RTL_PACKS.includes(pack);
  const inOrder = ({ text, ...line }: PhotoText['lines'][number]) => ({
    ...line,
    text: rtl ? arabicLineToText(text, language) : text,
  });
  return {
    ...toPositionedResult({ ...found, lines: found.lines.map(inOrder) }, rtl),
    engine: 'paddle',
    thresholds: PADDLE_OCR_THRESHOLDS,
  };
}

async function readWithPhone(uri: string, language?: string): Promise<OcrResult> {
  const options = language
    ? { script: mlKitScriptFor(language), languages: engineLocalesFor(language) }
    : {};
  try {
    const found = await textRecogniser.read(uri, options);
    console.log(`${TAG} ${found.lines.length} lines with their places`);
    return toPositionedResult(found, !!language && isRtlLanguage(language));
  } catch (error) {
    if (isOcrModelNotReady(error)) throw notReady();
    console.warn(`${TAG} Reading only the words, as their places failed:`, error);
  }
  const size = await textRecogniser.sizeOf(uri);
  try {
    return toSpreadResult(await textRecogniser.readLines(uri, options), size);
  } catch (error) {
    console.warn(`${TAG} failed:`, error);
    throw isOcrModelNotReady(error) ? notReady() : failed();
  }
}

/** Reads a photo on the phone. What a traveller can do about a failure stands in its `OcrError`. */
export async function recognizeText(uri: string, language?: string): Promise<OcrResult> {
  const engine = language ? ocrEngineFor(language) : 'mlkit';
  if (!engine)
    throw new OcrError('unsupported', 'Photo reading is not available for this language yet.');
  const pack = language && engine === 'paddle' && paddlePackFor(language);
  return pack ? readWithPack(uri, language, pack) : readWithPhone(uri, language);
}
