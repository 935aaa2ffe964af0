import { clock } from '@/platform/clock/clock';
import { systemVoice } from '@/platform/speaking/systemVoice';
import { utterances } from '@/platform/speaking/systemVoice.node';
import { recognizeText } from '@/reading/recognizeText';
import type { OcrResult } from '@/reading/photoText.types';
import { preparePhone, reading, until } from './photoRun.testkit';
import { pictureTranslationService as picture } from './pictureTranslationService';

jest.mock('@/reading/recognizeText', () => ({ recognizeText: jest.fn() }));

const page = 'Das Museum ist montags geschlossen. Ist heute geöffnet? ';

async function translated(read: OcrResult, source: string, manner = {}) {
  const assistant = await preparePhone(manner);
  jest.mocked(recognizeText).mockResolvedValue(read);
  utterances.length = 0;
  picture.toggleStreamTtsMuted();
  const result = (await picture.translateFromCamera('en', source))!;
  return { result, asked: assistant.asked(), blocks: result.textBlocks };
}
const spoken = () => utterances.map(({ text }) => text);

afterEach(() => {
  picture.reset();
  jest.restoreAllMocks();
});

test('the rows of a timetable keep their cells, and are read aloud without bars', async () => {
  const rows = [
    ['Eingang', '8:00'],
    ['Ausgang', '9:00'],
    ['Toiletten', '9:30'],
  ];
  const { result, blocks } = await translated(reading(rows), 'de');
  expect(result.layout).toBe('table');
  expect(blocks[0]).toMatchObject({
    translatedText: 'Entrance | 8:00',
    translatedCells: ['Entrance', '8:00'],
  });
  await until(() => utterances.length === 3);
  expect(spoken()[0]).toBe('Entrance, 8:00');
});

test.each([
  [
    'beside the dishes',
    [
      ['Sopa do dia', '3,50'],
      ['Bacalhau à Brás', '12,50'],
      ['Pudim', '4'],
    ],
  ],
  ['on their lines', [['Sopa do dia 3,50'], ['Bacalhau à Brás 12,50'], ['Pudim 4']]],
])('a menu is one without currency signs too: prices %s', async (_, rows) => {
  const { result } = await translated(reading(rows), 'pt');
  expect(result).toMatchObject({ contentType: 'menu', layout: 'rows' });
  expect(result.textBlocks).toHaveLength(3);
});

test('a sign says what it means', async () => {
  const { result } = await translated(reading([['立入禁止'], ['NO ENTRY']]), 'ja');
  expect(result).toMatchObject({
    contentType: 'sign',
    layout: 'parts',
    translatedText: 'No entry',
  });
  expect(result.textBlocks[0].description).toBe('Nobody may go in here.');
});

test('a page of text is checked for misread words, and set in paragraphs', async () => {
  const { result, asked } = await translated(reading(Array(8).fill([page.trim()])), 'de');
  expect(result).toMatchObject({ contentType: 'document', layout: 'paragraphs' });
  expect(result.translatedText).toMatch(/^The museum is closed on Mondays\. Is it open today\?/);
  expect(asked[0]).toContain('correct only recognition mistakes');
});

test('a page is read aloud to its end, however long that takes', async () => {
  const said: string[] = [];
  jest.spyOn(systemVoice, 'speak').mockImplementation(({ text }) => {
    said.push(text);
    return new Promise((end) => clock.after(61_000, () => end('done')));
  });
  await translated(reading([[page.trim()]]), 'de');
  await until(() => said.length);
  await clock.advance(61_000);
  expect(said).toEqual(['The museum is closed on Mondays.', 'Is it open today?']);
});

test('what can’t be translated stays as it is printed, and nobody reads it aloud', async () => {
  const answers = ['sign', 'Please provide the text you want to translate.'];
  const { blocks } = await translated(reading([['入口'], ['出口']], { confidence: 0.6 }), 'zh', {
    told: () => answers.shift(),
  });
  expect(blocks.map(({ translatedText }) => translatedText)).toEqual(['入口', 'Exit']);
  expect(blocks.map(({ uncertain }) => uncertain)).toEqual([undefined, true]);
  await until(() => utterances.length);
  expect(spoken()).toEqual(['Exit']);
});

test('a photo of which nothing could be translated is no result', async () => {
  await preparePhone({ told: () => 'I cannot translate this.' });
  jest.mocked(recognizeText).mockResolvedValue(reading([['出口']]));
  expect(await picture.translateFromCamera('en', 'zh')).toBeNull();
  expect(picture.getState()).toMatchObject({ step: 'error', history: [] });
});

test('without an assistant that loads, the reading stands for itself', async () => {
  const failing = reading([['出口']]);
  await preparePhone();
  jest.mocked(recognizeText).mockResolvedValue(failing);
  const { languageModel } = require('@/platform/languageModel/languageModel');
  languageModel.load.mockRejectedValue(new Error('No memory'));
  const result = await picture.translateFromCamera('en', 'zh');
  expect(result?.translatedText).toBe('[Translation unavailable - LLM not loaded]\n\n出口');
});
