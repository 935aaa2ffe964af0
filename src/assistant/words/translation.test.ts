/*
 * Checks the plain translation path from both ends: what is cut from a model's answer, and what
 * goes into the prompt. The two large tables belong together, one with additions that must go and
 * one with similar-looking text that must stay because the source has it too. A change to the
 * parser has to satisfy both. The remaining tests cover glossary hints, the example turn and the
 * Chinese scripts.
 */
import { glossaryFor, glossaryInstruction } from './glossary';
import { inTargetScript } from './inTargetScript';
import { parseTranslationResponse } from './parseTranslationResponse';
import { buildTranslationPrompt } from './translationPrompt';

// The source helps to tell an addition from content: "Soup soup SOUP" shrinks to one word because
// "Suppe" repeats nothing, while "Bora Bora" in the next table stays.
test.each([
  // answer, source, translation
  ['Translation: Hallo', 'Hello', 'Hallo'],
  ['"Hallo"<end_of_turn>', 'Hello', 'Hallo'],
  ['model\nHallo', 'Hello', 'Hallo'],
  ['Soup soup SOUP', 'Suppe', 'Soup'],
  ['出口 (Chūkǒu)', 'Exit', '出口'],
  ['“Salida” which means exit', 'Exit', 'Salida'],
  ['"Salida" or "Puerta"', 'Exit', 'Salida'],
  ['It translates to "Salida" here.', 'Exit', 'Salida'],
  ['Salida\nThis means the way out.', 'Exit', 'Salida'],
  ['Salida\nThis means "the exit".', 'Exit', 'Salida'],
  ['Salida\nsalida', 'Exit', 'Salida'],
  ['Salida\nPuerta norte', 'Exit', 'Salida\nPuerta norte'],
  ['This means exit\nSalida', 'Exit', 'This means exit\nSalida'],
  ['Welcome https://example.com/a', '欢迎', 'Welcome'],
  ['<unused> <pad>', 'Exit', ''],
])('what the model adds goes: %s', (answer, source, translation) => {
  expect(parseTranslationResponse(answer, source)).toBe(translation);
});

// Brackets, notes, quotes and repeated lines stay here since the source has a counterpart, even in
// other punctuation such as "，含花生". "modelo antiguo" only begins like the "model" line that is cut
// above.
test.each([
  ['modelo antiguo', 'old model'],
  ['Chicken soup (contains peanuts)', '鸡汤（含花生）'],
  ['Chicken soup (contains peanuts)', '鸡汤，含花生'],
  ['Emergency exit (staff only)', 'Notausgang (nur Personal)'],
  ['Bora Bora', 'Bora Bora'],
  ['Bora Bora', 'ボラボラ'],
  [
    'Museum\nMon: 9 to 17\nNote: bring your passport',
    'Museo\nLun: 9 a 17\nNota: traiga su pasaporte',
  ],
  ['Lunch\n12\nDinner\n12', 'Almuerzo\n12\nCena\n12'],
  ['Soup |Noodles', 'Sopa | Fideos'],
  ['Answer: 42', 'Respuesta: 42'],
  ['Pizza "Napoli"', 'Pizza „Napoli“'],
  ['Its name means "red"', 'Su nombre significa rojo'],
  ['Emergency exit (staff only)', 'Notausgang – nur Personal'],
  ['Press <Enter>, then wait', 'Drücken Sie <Enter>, dann warten'],
  ['The word "aloha" means "hello"', 'La palabra «aloha» significa «hola»'],
])('what the text says stays: %s', (answer, source) => {
  expect(parseTranslationResponse(answer, source)).toBe(answer);
});

test('hints are the rarer words, also in the plural', () => {
  // "museum" has one target more than a hint shows, "the" is too common to be hinted at, and
  // "dish" has no target to offer.
  const dictionary = new Map([
    ['museum', ['makumbusho', 'jumba', 'x']],
    ['ticket', ['tiketi']],
    ['the', ['x']],
    ['dish', []],
  ]);
  // The region in "en-GB" does no harm, and the second "TICKETS" adds no further hint. A hint
  // keeps the word as the text has it, here the plural.
  const hints = glossaryFor('The museums and the dishes: tickets, TICKETS!', 'en-GB', dictionary);
  expect(hints).toEqual([
    { source: 'museums', targets: ['makumbusho', 'jumba'] },
    { source: 'tickets', targets: ['tiketi'] },
  ]);
  // The last argument limits the number of hints.
  expect(glossaryFor('museums tickets', 'en', dictionary, 1)).toHaveLength(1);
  expect(glossaryInstruction(hints, 'Swahili')).toMatch(
    /: "museums" = "makumbusho" or "jumba"; "tickets" = "tiketi"\.$/,
  );
});

test('a former turn is an example unless it is too long', () => {
  const prompt = (translation: string) =>
    buildTranslationPrompt('Danke', 'de', 'en', {
      previousTurn: { source: ' Hallo ', translation },
    });
  // The instruction stands only in the first turn, together with the trimmed example; the text to
  // translate comes bare at the end.
  expect(prompt('Hello')).toEqual([
    expect.stringMatching(/ from German to English\..*\n\nHallo$/),
    'Hello',
    'Danke',
  ]);
  // 301 characters are one too many, so the prompt is the same as without a former turn.
  expect(prompt('x'.repeat(301))).toBe(buildTranslationPrompt('Danke', 'de', 'en'));
});

test('Chinese comes in the script of the target', () => {
  // The sample mixes both scripts, so each target shows what it does: "zh-TW" makes all of it
  // traditional, "zh" simplified, and "cmn" leaves it alone.
  expect(['zh-TW', 'zh', 'cmn'].map((target) => inTargetScript('汉语 漢語', target))).toEqual([
    '漢語 漢語',
    '汉语 汉语',
    '汉语 漢語',
  ]);
});
