import { files } from '@/platform/files/files';
import { photoReader } from '@/platform/reading/textRecogniser.node';

import { paddleOcrModels } from './paddleOcrModels';
import { recognizeText } from './recognizeText';

const photo = `${files.cache}menu.jpg`;
const models = { detModelPath: '/det', recModelPath: '/rec', dictPath: '/dict' };

beforeAll(async () => {
  await files.makeDirectory(files.cache);
  await files.write(photo, '3000x4000');
});
beforeEach(() => {
  for (const say of ['log', 'warn', 'error'] as const)
    jest.spyOn(console, say).mockImplementation();
  Object.assign(photoReader, { readings: [], lines: null, hasPacks: true, asked: [] });
});
afterEach(() => jest.restoreAllMocks());

test('the phone reads its own scripts', async () => {
  photoReader.readings = ['宫保鸡丁\t38元'];
  expect(await recognizeText(photo, 'zh')).toMatchObject({
    text: '宫保鸡丁\n38元',
    imageWidth: 3000,
    hasBoundingBoxes: true,
  });
  expect(photoReader.asked).toMatchObject([
    { script: 'chinese', languages: expect.arrayContaining(['en-US']) },
  ]);
});

test('where places fail the words are still read, unless the reader is yet to come', async () => {
  photoReader.readings = [{ error: 'out of memory' }, { error: 'out of memory' }];
  photoReader.lines = ['Exit', 'Salida'];
  expect(await recognizeText(photo, 'es')).toMatchObject({
    text: 'Exit\nSalida',
    hasBoundingBoxes: false,
  });
  photoReader.lines = null;
  await expect(recognizeText(photo, 'es')).rejects.toMatchObject({ kind: 'failed' });
  photoReader.lines = ['Exit'];
  photoReader.readings = [{ error: 'Waiting for the text optional Module to be downloaded.' }];
  await expect(recognizeText(photo)).rejects.toMatchObject({ kind: 'not_ready' });
});

test('other scripts are read by packs', async () => {
  await expect(recognizeText(photo, 'he')).rejects.toMatchObject({ kind: 'unsupported' });
  photoReader.hasPacks = false;
  await expect(recognizeText(photo, 'ru')).rejects.toMatchObject({ kind: 'unavailable' });
  photoReader.hasPacks = true;
  await expect(recognizeText(photo, 'ru')).rejects.toMatchObject({
    kind: 'needs_download',
    pack: 'eslav',
    bytes: paddleOcrModels.missingBytes(['eslav']),
  });

  jest.spyOn(paddleOcrModels, 'readyModels').mockResolvedValue(models);
  photoReader.readings = ['لاير 12\tياش', { error: 'no memory' }];
  expect(await recognizeText(photo, 'ar')).toMatchObject({
    text: 'شاي\n12 ريال',
    engine: 'paddle',
    thresholds: { low: 0.85 },
  });
  await expect(recognizeText(photo, 'ar')).rejects.toMatchObject({ kind: 'failed' });
});
