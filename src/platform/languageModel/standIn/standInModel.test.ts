import { standInAssistant } from '@/assistant/standInAssistant.testkit';
import { describeMenuItem, verifyMenuName } from '@/assistant/words/menuItems';
import {
  correctTranscript,
  reviewTranscriptCompleteness,
} from '@/assistant/words/reviewTranscript';
import { translateTableRow } from '@/assistant/words/translateTableRow';
import { translateText } from '@/assistant/words/translateText';
import { analyzeContentType, translateWithContext } from '@/assistant/words/translateWithContext';

beforeAll(async () => void (await standInAssistant('nuvi')));

test('a translation grows and never changes its beginning', async () => {
  const heard: string[] = [];
  const previousTurn = { source: 'Hallo', translation: 'Hello' };
  const { translatedText } = await translateText('Wo ist der Bahnhof?', 'de', 'fr', {
    promptOptions: { previousTurn },
    onPartialResult: (text) => void heard.push(text),
  });
  expect(translatedText).toBe('Où est la gare ?');
  expect(heard.length).toBeGreaterThan(3);
  heard.forEach((text, i) => expect(text.startsWith(heard[i - 1] ?? '')).toBe(true));
});

test('each form of request is answered in its form', async () => {
  const menu = 'ラーメン 900円\n餃子 450円';
  expect(await analyzeContentType(menu)).toBe('menu');
  expect(await analyzeContentType('立入禁止')).toBe('sign');
  expect(await analyzeContentType('Es war einmal. '.repeat(20))).toBe('document');

  const name = { menuDetails: false };
  expect(await translateWithContext('餃子', 'ja', 'de', 'menu', name)).toMatchObject({
    translatedText: 'Teigtaschen',
  });
  const details = {
    description: 'In der Pfanne gebraten.',
    ingredients: ['Mehl', 'Schweinefleisch', 'Kohl', 'Knoblauch'],
    allergens: [
      { name: 'Weizen', level: 'contains' },
      { name: 'Soja', level: 'may_contain' },
      { name: 'Sesam', level: 'may_contain' },
    ],
  };
  expect(await translateWithContext('餃子', 'ja', 'de', 'menu')).toMatchObject(details);
  expect(await describeMenuItem('餃子', 'Teigtaschen', 'de')).toEqual({
    ...details,
    allergenCheck: 'checked',
  });
  expect(await verifyMenuName('餃子', 'Teigtaschen', 'ja', 'de')).toBeNull();
  expect(await verifyMenuName('餃子', 'Suppe', 'ja', 'de')).toBe('Teigtaschen');

  const sign = await translateWithContext('立入禁止', 'ja', 'en', 'sign');
  expect(sign).toMatchObject({
    translatedText: 'No entry',
    description: 'Nobody may go in here.',
  });
  const document = await translateWithContext('今日は開いていますか？', 'ja', 'en', 'document');
  expect(document.translatedText).toBe('Is it open today?');
  const row = await translateTableRow(['Eingang', '8:00', 'Foyer'], 'de', 'en');
  expect(row.translatedCells).toEqual(['Entrance', '8:00', '[German → English] Foyer']);

  expect(await correctTranscript('wo ist der bahnhof', 'de')).toBe('wo ist der bahnhof');
  expect(await correctTranscript('Ticketsare soldon board.', 'en', 'ocr')).toBe(
    'Tickets are sold on board.',
  );
  expect(await reviewTranscriptCompleteness('Wir gehen in die', 'de')).toBe(false);
  expect(await reviewTranscriptCompleteness('Wir gehen.', 'de')).toBe(true);
});
