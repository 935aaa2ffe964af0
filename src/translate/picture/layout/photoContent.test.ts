import {
  classifyContentTypeHeuristic,
  isCjkDominant,
  isMeaningfulText,
  lacksSourceScript,
  looksLikeAssistantReply,
  ocrCertainty,
} from './photoContent';

test.each([
  [{ confidence: 0.7 }, 'certain'],
  [{ confidence: 0.6 }, 'doubtful'],
  [{ confidence: 0.4 }, 'unreadable'],
  [{ confidence: 0.4, dictionary: { checked: 4, unknown: 2 } }, 'certain'],
  [{ confidence: 0.6, dictionary: { checked: 4, unknown: 3 } }, 'unreadable'],
  [{ confidence: 0.6, dictionary: { checked: 0, unknown: 0 } }, 'doubtful'],
  [{ dictionary: { checked: 4, unknown: 4 } }, 'certain'],
])('a block with %j is %s', (block, certainty) => {
  expect(ocrCertainty(block, 0.65, 0.5)).toBe(certainty);
});

test('numbers and signs leave nothing to translate', () => {
  expect(['12:30', '€ 4,50', '→', 'Tea', '茶'].filter(isMeaningfulText)).toEqual(['Tea', '茶']);
});

test.each([
  ['Coca-Cola', 'zh-TW', true],
  ['カタカナ', 'ja', false],
  ['カタカナ', 'zh', true],
  ['비빔밥', 'KO', false],
  ['Coca-Cola', 'fr', false],
  ['Coca-Cola', undefined, false],
])('whether %j lacks the script of %s', (text, source, lacks) => {
  expect(lacksSourceScript(text, source)).toBe(lacks);
});

const lines = (...texts: string[]) => texts.map((text) => ({ text }));
const long = (length: number) => 'a'.repeat(length);

test.each([
  ['prices behind and beside dishes', lines('Tea ¥12', '面 8元 '), lines('¥9'), [], 'menu'],
  ['one line under prices', lines('Tea'), lines('¥1', '¥2', '¥3'), [], undefined],
  ['a long line', lines(long(200)), [], [], 'document'],
  ['lines that form a long part', lines('a', 'b'), [], lines(long(200)), 'document'],
  ['many full lines', lines(...Array(8).fill(long(40))), [], [], 'document'],
  ['many short lines', lines(...Array(10).fill(long(39))), [], [], undefined],
  ['nothing', [], [], [], undefined],
])('%s', (_, texts, prices, parts, type) => {
  expect(classifyContentTypeHeuristic(texts, prices, parts)).toBe(type);
});

test('a few Chinese signs make no Chinese text', () => {
  expect(['東京 Tower', '東京タワー', ''].map(isCjkDominant)).toEqual([false, true, false]);
});

test.each([
  'Please provide the text you would like me to translate.',
  'Sure! Paste the sentences here and I will gladly translate them.',
  'I need more context.',
  'As an AI language model, I can help.',
  "I'm unable to translate this.",
  'I cannot translate that',
  'The user is asking for a menu.',
])('the model talks: %s', (text) => expect(looksLikeAssistantReply(text)).toBe(true));

test.each([
  'Send us a text\nTranslations at the counter',
  'The users want their order',
  'I need the bill',
  'Please provide the exact fare',
])('the model translates: %s', (text) => expect(looksLikeAssistantReply(text)).toBe(false));
