import { modelManager } from '@/assistant/modelManager';
import { languageModel } from '@/platform/languageModel/languageModel';
import { files } from '@/platform/files/files';
import { photos, setAlbum } from '@/platform/pictures/photos.node';
import { utterances } from '@/platform/speaking/systemVoice.node';
import { OcrError } from '@/reading/ocrError';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import * as reader from '@/reading/recognizeText';
import { translationHistoryService as history } from '../../kept/translationHistoryService';
import { preparePhone, reading, until } from './photoRun.testkit';
import { pictureTranslationService as picture } from './pictureTranslationService';

jest.mock('@/reading/recognizeText', () => ({ __esModule: true, recognizeText: jest.fn() }));
jest.mock('../tipping/tippingCustoms', () => ({
  ...jest.requireActual('../tipping/tippingCustoms'),
  getUserCountryCode: async () => 'CN',
}));

const read = jest.mocked(reader.recognizeText);
const state = picture.getState;
const MENU = reading([
  ['麻婆豆腐', '¥38'],
  ['宫保鸡丁', '¥42'],
  ['花生汤圆', '¥18'],
]);
const kept = async () => (await history.getPictureHistory()).flatMap(({ items }) => items);
const texts = () => state().result?.textBlocks.map(({ translatedText }) => translatedText);

beforeEach(async () => {
  read.mockReset().mockResolvedValue(MENU);
  utterances.length = 0;
  await preparePhone();
});
afterEach(async () => {
  picture.reset();
  await history.clearAllHistory();
  jest.restoreAllMocks();
});

test('a menu, from the camera to what is in its dishes', async () => {
  picture.toggleStreamTtsMuted();
  const result = await picture.translateFromCamera('en', 'zh');
  expect(state()).toMatchObject({ isProcessing: false, step: 'done', menuDetailsPending: true });
  expect(result).toMatchObject({ contentType: 'menu', layout: 'rows', imageWidth: 3000 });
  expect(result!.translatedText).toContain('\n---\nTipping in China');
  expect(result!.textBlocks.map(({ allergenCheck }) => allergenCheck)).toEqual([
    ...['unchecked', 'unchecked', 'unchecked', undefined],
  ]);
  await until(() => !state().menuDetailsPending && utterances.length === 3);
  const [tofu, chicken, dumplings] = state().result!.textBlocks;
  expect(tofu).toMatchObject({
    translatedText: 'Spicy tofu with minced meat',
    description: 'Savoury and a little spicy.',
    allergenCheck: 'checked',
  });
  const contains = (name: string) => ({ name, level: 'contains' });
  expect(chicken.allergens).toContainEqual(contains('peanuts'));
  // The assistant doesn't know this one, but the menu says what is in it.
  expect(dumplings).toMatchObject({
    allergens: [contains('peanuts')],
    allergenCheck: 'unchecked',
  });
  expect(utterances[0]).toMatchObject({ text: 'Spicy tofu with minced meat', language: 'en-US' });

  const [stored] = await kept();
  expect(stored).toEqual(state().result);
  expect(await files.readText(stored.imageUri)).toBe('3000x4000');
});

test('no dish counts as checked if nobody knows how well it was read', async () => {
  const blocks = MENU.blocks.map((block) => ({ ...block, confidence: undefined }));
  read.mockResolvedValue({ ...MENU, blocks });
  await picture.translateFromCamera('en', 'zh');
  await until(() => !state().menuDetailsPending);
  const [tofu] = state().result!.textBlocks;
  expect(tofu).toMatchObject({
    description: 'Savoury and a little spicy.',
    allergenCheck: 'unchecked',
  });
  expect(tofu).not.toHaveProperty('uncertain');
});

/** Holds the next call back until it is told to go on. */
function hold(owner: object, step: string) {
  const spy = jest.spyOn(owner as Record<string, (...args: unknown[]) => unknown>, step);
  const original = spy.getMockImplementation()!;
  const { length } = spy.mock.calls;
  let goOn = () => {};
  const told = new Promise<void>((done) => (goOn = done));
  spy.mockImplementationOnce(async (...args) => {
    await told;
    return original(...args);
  });
  return { isReached: () => spy.mock.calls.length > length, goOn };
}

test.each([
  ['is being read', reader, 'recognizeText'],
  ['waits for the assistant', languageModel, 'load'],
  ['is being kept', files, 'readBytes'],
])('the language changes while a photo %s: only the new result appears', async (_, owner, step) => {
  const { isReached, goOn } = hold(owner, step);
  const former = picture.translateFromGallery('en', 'zh');
  await until(isReached);
  const next = picture.retranslate('de', 'zh');
  goOn();
  expect(await former).toBeNull();
  expect((await next)!.targetLanguage).toBe('de');
  await until(() => !state().menuDetailsPending);
  expect(texts()![0]).toBe('Scharfer Tofu mit Hackfleisch');
  expect(state().history).toHaveLength(1);
  expect((await kept()).map(({ id }) => id)).toEqual([state().result!.id]);
  expect(await files.list(`${files.documents}translation-images`)).toHaveLength(1);
});

test('while texts come in, another language ends them and their voice', async () => {
  await preparePhone({ pace: () => 20 });
  picture.toggleStreamTtsMuted();
  const shown = new Set<string>();
  const stop = picture.onStateChange(({ streamingBlocks = [] }) =>
    streamingBlocks.forEach(({ translatedText }) => shown.add(translatedText)),
  );
  const former = picture.translateFromGallery('en', 'zh');
  await until(() => state().translationProgress?.completed === 1);
  expect(state()).toMatchObject({ step: 'translating', streamingLayout: 'rows' });
  const next = picture.retranslate('de', 'zh');
  await until(() => state().step === 'done');
  stop();
  expect([await former, (await next)?.id]).toEqual([null, state().result!.id]);
  expect([...shown].filter((text) => /^[A-Z][a-z]+ \w+ with/.test(text))).toHaveLength(1);
  await until(() => utterances.length >= 4);
  expect(utterances.slice(-3).map(({ language }) => language)).toEqual(Array(3).fill('de-DE'));
});

test('what is translated can be read until the result takes its place', async () => {
  const lengths: number[] = [];
  const stop = picture.onStateChange(({ isProcessing, streamingBlocks }) => {
    if (isProcessing) lengths.push(streamingBlocks?.length ?? 0);
  });
  await picture.translateFromGallery('en', 'zh');
  stop();
  expect(lengths.at(-1)).toBe(3);
  expect(state().streamingBlocks).toBeUndefined();
});

test('whoever leaves in the middle hears no more of it, and has the result later', async () => {
  await preparePhone({ pace: () => 20 });
  picture.toggleStreamTtsMuted();
  const result = picture.translateFromGallery('en', 'zh');
  await until(() => utterances.length === 1);
  picture.stopStreamSpeech();
  await until(() => state().step === 'done' && !state().menuDetailsPending);
  expect((await kept()).map(({ id }) => id)).toEqual([(await result)!.id]);
  expect(utterances).toHaveLength(1);
});

test('what was cleared doesn’t come back with its details', async () => {
  await picture.translateFromGallery('en', 'zh');
  await until(() => state().result!.textBlocks[0].description);
  await history.clearPictureHistory();
  await until(() => !state().menuDetailsPending);
  expect(await kept()).toEqual([]);

  await picture.translateFromGallery('en', 'zh');
  await until(() => state().result!.textBlocks[0].description);
  picture.clearHistory();
  expect(state()).toMatchObject({ result: null, history: [], menuDetailsPending: false });
});

test('after a capture that came to nothing, the next one works', async () => {
  const ready = { isProcessing: false, result: null };
  const album = await photos.choose(1);
  setAlbum(album, { camera: false });
  await picture.translateFromCamera('en');
  expect(state()).toMatchObject({ ...ready, step: 'error', errorCode: 'camera_permission' });
  setAlbum([]);
  await picture.translateFromCamera('en');
  expect(state()).toMatchObject({ ...ready, step: 'idle', error: undefined });
  jest.spyOn(photos, 'take').mockRejectedValueOnce(new Error('The camera is in use'));
  await picture.translateFromCamera('en');
  expect(state()).toMatchObject({ ...ready, step: 'error', error: 'The camera is in use' });
  await files.write(album[0].uri, 'no picture');
  setAlbum(album);
  await picture.translateFromGallery('en');
  expect(state()).toMatchObject({ ...ready, step: 'error', errorCode: 'ocr_failed' });
  await files.write(album[0].uri, '3000x4000');
  expect(await picture.translateFromCamera('en', 'zh')).not.toBeNull();
});

test.each([
  ['no_text', reading([])],
  ['numbers_only', reading([['18:30'], ['***']])],
  ['too_unclear', reading([['Entrée'], ['18:30']], { confidence: 0.1 })],
  ['ocr_unsupported', new OcrError('unsupported', '')],
  ['ocr_failed', new Error('broken')],
])('a photo without a text that can be translated: %s', async (errorCode, outcome) => {
  read.mockImplementationOnce(async () => {
    if (outcome instanceof Error) throw outcome;
    return outcome;
  });
  expect(await picture.translateFromCamera('en', 'fr')).toBeNull();
  expect(state()).toMatchObject({ step: 'error', errorCode, isProcessing: false });
  // The photo is still there for another language.
  expect((await picture.retranslate('en', 'zh'))?.contentType).toBe('menu');
  expect(read.mock.calls[1][0]).toBe(read.mock.calls[0][0]);
});

test('a photo waits for the assistant, and is translated as soon as there is one', async () => {
  const isReady = jest.spyOn(modelManager, 'isReady').mockReturnValue(false);
  await picture.translateFromGallery('en', 'zh');
  picture.translateWaiting();
  expect(state()).toMatchObject({ step: 'error', errorCode: 'model_missing' });
  isReady.mockReturnValue(true);
  picture.translateWaiting();
  await until(() => state().result);
  expect(state()).toMatchObject({ step: 'done', errorCode: undefined });
});

test('a photo waits for the download without which it can’t be read', async () => {
  const missing = new OcrError('needs_download', '', 'thai', 12);
  const ensure = jest.spyOn(paddleOcrModels, 'ensure').mockResolvedValue(undefined);
  read.mockRejectedValueOnce(missing).mockRejectedValueOnce(missing);
  await picture.translateFromCamera('en', 'th');
  expect(state().ocrDownload).toMatchObject({ pack: 'thai', bytes: 12, sourceLang: 'th' });
  const cleared = picture.downloadOcrPackAndRetry();
  picture.clearResult();
  expect(await cleared).toBeNull();
  await picture.translateFromCamera('en', 'th');
  expect((await picture.downloadOcrPackAndRetry())?.sourceLanguage).toBe('th');
  expect(ensure).toHaveBeenCalledTimes(2);
});
