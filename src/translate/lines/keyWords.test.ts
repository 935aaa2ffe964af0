/*
 * Covers the decisions around a translation that need no model: which way it goes, which key words
 * it lost or left in English, and how a verdict is read.
 */
import { conversationRoute } from './conversationRoute';
import { echoedKeyWords, missingKeyWords } from './keyWords';
import { parseSameMeaning } from './speechCheckPrompts';

// Hints need English on the way: "be" has a dictionary, but from "zh" the line goes straight, so
// it gets none.
test.each([
  ['ja', 'zh-TW', { pivot: true }],
  ['en', 'sv', { pivot: false, hintLanguage: 'sv' }],
  ['zh', 'be', { pivot: false }],
  ['es-MX', 'sv', { pivot: true, hintLanguage: 'sv' }],
  ['auto', 'sv', { pivot: false }],
  ['', 'sv', { pivot: false }],
  ['sv', 'en-GB', { pivot: false }],
  ['pt', 'pt-BR', { pivot: false }],
])('the way from %j to %s', (source, target, route) => {
  expect(conversationRoute(source, target, true)).toEqual(route);
  expect(conversationRoute(source, target, false)).toEqual({ pivot: false });
});

// "sleeping" and "sleeps" count as one word by their first five letters. In the last row "pears"
// and the rest are lost too, but three is the limit.
test.each([
  ['Two cats are sleeping on the sofa', 'a dog sleeps on the couch', ['two', 'cats', 'sofa']],
  ['The bus leaves from the museum', 'Buses leave at the museums', []],
  ['One apple, two pears, three plums, four figs', 'Fruit', ['one', 'apple', 'two']],
])('what “%s” lost in “%s”', (text, other, lost) => {
  expect(missingKeyWords(text, other)).toEqual(lost);
});

test('a key word that stays English is not translated', () => {
  const hints = [
    { english: 'sofa', translations: ['Couch'] },
    { english: 'taxi', translations: ['Taxi'] },
  ];
  // "taxi" passes because its hint is the same word, and "cats" has no hint. In the second call
  // the former translation already had "Sofa", so it isn't counted.
  const words = ['sofa', 'taxi', 'cats'];
  expect(echoedKeyWords(words, 'Zwei cats, sofa, Taxi', 'Ein Hund', hints)).toEqual(['sofa']);
  expect(echoedKeyWords(words, 'Das Sofa', 'Ein Sofa', hints)).toEqual([]);
});

test.each([
  ['Same.', 'same'],
  ['SAMEish', null],
  ['**DIFFERENT', 'different'],
  ['Hm', null],
])('the verdict %j', (answer, verdict) => {
  expect(parseSameMeaning(answer)).toBe(verdict);
});
