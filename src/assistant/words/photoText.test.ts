/*
 * Runs the reading and translating of photo texts against a mocked model, so that each expectation
 * follows from the answer strings given in the test. The table tests hand raw answers straight to
 * the parsers. The asynchronous ones queue answers in the order in which the code will ask for
 * them, then check the result and in places the prompts and token limits that went out. All of
 * them share one mock, so queued answers and recorded calls have to be cleared between tests.
 */
import { generateResponse } from '../llmInferenceService';
import { readAllergens } from './allergens';
import { languages, rows } from './allergenWords.json';
import { describeMenuItem, verifyMenuName } from './menuItems';
import { parseContextualResponse } from './parseContextualResponse';
import { translateTableRow } from './translateTableRow';
import { analyzeContentType, translateWithContext } from './translateWithContext';

// Jest hoists this call above the imports, so the modules under test get the mocked function as
// well.
jest.mock('../llmInferenceService', () => ({ generateResponse: jest.fn() }));
const model = jest.mocked(generateResponse);
/**
 * The reset drops recorded calls and unused answers, so `model.mock.calls[0]` is the first request
 * since the last `answers(...)`. Answers are used up in the order given, one for each request.
 */
const answers = (...all: string[]) => {
  model.mockReset();
  all.forEach((answer) => model.mockResolvedValueOnce(answer));
};
/**
 * The token limits of the requests since the last reset, in the order they were made.
 */
const asked = () => model.mock.calls.map(([, options]) => options?.maxTokens);
const contains = (name: string) => ({ name, level: 'contains' });
const mayContain = (name: string) => ({ name, level: 'may_contain' });

const menu = (lines: string) => `Translation: Pad Thai\n${lines}`;

// Known allergens take the word of the target language. A narrower word of the model stays in
// brackets behind it, as in "Soja (soy sauce)". When nothing is left of the list, the result is
// undefined and not an empty array.
test.each([
  ['Contains:\nMay contain: peanuts', 'en', [mayContain('peanuts')]],
  [
    'Contains: peanuts, soy sauce, pork\nMay contain: none',
    'en',
    [contains('peanuts'), contains('soy sauce')],
  ],
  ['Contains: Peanuts, soy sauce.', 'de', [contains('Erdnüsse'), contains('Soja (soy sauce)')]],
  [
    '**Contains:**\n- eggs\n- [tree nuts]\n\nNote: ask for fish',
    'fr',
    [contains('œufs'), contains('fruits à coque')],
  ],
  [
    'Contains: wheat (gluten) and unspecified nuts',
    'es',
    [contains('trigo'), contains('gluten'), contains('frutos de cáscara (unspecified nuts)')],
  ],
  [
    'Contains: sésamo, キャベツ, 花生',
    'ja',
    [contains('ゴマ'), contains('キャベツ'), contains('ピーナッツ')],
  ],
  ['Contains: sesame seeds', 'zh-TW', [contains('芝麻')]],
  [
    'Contains: anchovies, oysters',
    'ko',
    [contains('생선 (anchovies)'), contains('연체동물 (oysters)')],
  ],
  ['Contains: arachidi, latte, none', 'it', [contains('arachidi'), contains('latte')]],
  ['Contains: fish, milk', 'th', [contains('fish'), contains('milk')]],
  ['Contains: eggplant, coconut, gluten-free noodles', 'ar', undefined],
  ['Description: Fried. It contains: noodles\nContains: shrimp', 'ar', [contains('روبيان')]],
  ['Contains: <comma-separated allergens: peanuts>\nMay contain: <x or "none">', 'en', undefined],
])('allergens of %j in %s', (lines, target, allergens) => {
  expect(parseContextualResponse(menu(lines), { target }).allergens).toEqual(allergens);
});

// Guards the word table itself: in a row, "|" parts the languages in the order of `languages`, and
// "/" parts the spellings of one language, of which the first is the one shown.
test('each allergen has its own word in every language, and each is read again', () => {
  const read = (list: string, target: string) =>
    readAllergens([{ list, level: 'contains' }], target);
  for (const [, , names] of rows) {
    const called = names.split('|').map((name) => name.split('/')[0]);
    // A missing column would shift the later names to the wrong languages, so the count is checked
    // before the names.
    expect(called).toHaveLength(languages.length);
    // English has to stay the first language, because the lookups below start from this column.
    const english = called[0];
    called.forEach((name, i) => {
      expect(read(english, languages[i])).toEqual([contains(name)]);
      // The way back checks only that one allergen is found, not which one it is.
      expect(read(name, 'en')).toHaveLength(1);
    });
  }
});

// Echoed placeholders and empty fields count as missing, a label may follow on the same line, and
// a note such as "[tap]" goes from its ingredient.
test.each([
  [
    'Translation: "Soup"\nDescription:\nIngredients: water [tap], salt',
    'Suppe',
    { translatedText: 'Soup', ingredients: ['water', 'salt'] },
  ],
  [
    'Translation: <translated name>\nDescription: <brief explanation>',
    'Suppe',
    { translatedText: '' },
  ],
  [
    'Translation: No entry Description: Cars stay out.',
    '止まれ',
    { translatedText: 'No entry', description: 'Cars stay out.' },
  ],
  [
    'Translation: No parking\nMon-Fri\nDescription: Move on.',
    '禁止停车\n周一至周五',
    { translatedText: 'No parking\nMon-Fri', description: 'Move on.' },
  ],
  ['Here is the translation: Soup', 'Suppe', { translatedText: 'Soup' }],
  ['Answer: Soup<eos>', 'Suppe', { translatedText: 'Soup' }],
])('fields of %j', (answer, source, fields) => {
  // `toEqual` ignores keys whose value is undefined, so a field may be absent or undefined here.
  expect(parseContextualResponse(answer, { source })).toEqual(fields);
});

test('a warning that the menu prints stays in the name', async () => {
  answers('Translation: Pesto. Contains: nuts', 'Translation: Pesto\nContains: nuts');
  for (const text of ['Pesto. Contiene: nueces', 'Pesto\nContiene: nueces']) {
    // Without menu details only a name is asked for, so "Contains:" in the answer is part of the
    // printed text and no allergen field.
    const options = { menuDetails: false };
    const { translatedText } = await translateWithContext(text, 'es', 'en', 'menu', options);
    // The `s` flag lets the dot match a line break, so one pattern fits both the one-line and the
    // two-line name.
    expect(translatedText).toMatch(/^Pesto.*\s?Contains: nuts$/s);
  }
});

test('the kind of a text, from whatever the model says', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // Only letters are compared: " Menu." becomes "menu", "It is a document" becomes
  // "itisadocument", and "Hm" holds no known kind.
  answers(' Menu.', 'It is a document', 'Hm');
  const types = [];
  for (let i = 0; i < 3; i++) types.push(await analyzeContentType('x'));
  // Queued after the loop has used up its three answers, so the fourth request is the one that
  // fails.
  model.mockRejectedValueOnce(new Error('stopped'));
  types.push(await analyzeContentType('x'));
  expect(types).toEqual(['menu', 'document', 'general', 'general']);
});

test('a long document is translated in pieces, and nothing of it gets lost', async () => {
  // The first part has 272 characters and the whole text 285, just over the limit of 280, so the
  // cut falls between the two parts.
  const [first, second] = ['Eins zwei drei vier. '.repeat(13).trim(), 'Und Schluss.'];
  // The empty second answer makes the source piece stand in for its translation.
  answers('One.', '');
  const heard: string[] = [];
  const result = await translateWithContext(`${first} ${second}`, 'de', 'en', 'document', {
    onPartialResult: (text) => void heard.push(text),
  });
  expect(result.translatedText).toBe(`One. ${second}`);
  expect(model.mock.calls[1][0]).toEqual([expect.anything(), 'One.', second]);
  // The mock never streams, so the callback is called by hand. By then the second piece is already
  // among the finished ones, which is why the pattern below allows text between "One." and "And".
  model.mock.calls[1][1]!.onPartialResult!('And');
  expect(heard).toEqual([expect.stringMatching(/^One\..* And$/)]);
});

test('a row keeps its cells: numbers as they are, texts in one request', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // Used by the second, third and fourth row; the first row has only numbers and asks for nothing.
  answers('Soup', 'Soup | Noodles', 'Soup');
  const row = async (...cells: string[]) => translateTableRow(cells, 'es', 'en');
  expect((await row('18:30', '€8')).translatedCells).toEqual(['18:30', '€8']);
  expect(model).not.toHaveBeenCalled();
  expect((await row('Sopa', '12.50')).translatedCells).toEqual(['Soup', '12.50']);
  // "250g" isn't sent, and the two translated pieces go to the cells around it.
  expect((await row('Sopa', '250g', 'Fideos')).translatedText).toBe('Soup | 250g | Noodles');
  // One piece came back for two text cells, so there are no `translatedCells` and the answer
  // stands for the whole row.
  expect(await row('Sopa', 'Fideos')).toEqual({
    originalText: 'Sopa | Fideos',
    translatedText: 'Soup',
    targetLanguage: 'en',
  });
});

test('a wrong name is mended by way of English', async () => {
  const check = () => verifyMenuName('夫妻肺片', 'Ehepaar-Lunge', 'zh', 'de');
  answers('OK');
  expect(await check()).toBeNull();
  // The verdict brings no better name, so two more requests follow: one for an English name, one
  // from there to German.
  answers('WRONG:', 'Translation: Sliced beef', 'Translation: Rindfleisch in Scheiben');
  expect(await check()).toBe('Rindfleisch in Scheiben');
  // The short limit belongs to the verdict. 32 is also what `menuNameMaxTokens` gives for the four
  // characters of this name, as 3 × 4 is below its minimum.
  expect(asked()).toEqual([3, 32, 32]);
  expect(model.mock.calls[2][0]).toContain('"Sliced beef"');
});

test('a dish is described in the language of the traveller', async () => {
  // Description and ingredients are kept as the model wrote them, while the allergens come in
  // English and get their German words from the table.
  answers('Description: Scharf.\nIngredients: Rind, Öl\nContains: sesame\nMay contain: peanuts');
  expect(await describeMenuItem('夫妻肺片', 'Rindfleisch', 'de')).toEqual({
    description: 'Scharf.',
    ingredients: ['Rind', 'Öl'],
    allergens: [contains('Sesam'), mayContain('Erdnüsse')],
    allergenCheck: 'checked',
  });
});
