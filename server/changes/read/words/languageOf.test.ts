/*
 * Checks that short or shared words keep the language of the talk, while clearer words or another
 * script override it.
 */
import { plainText } from '../../../planner/words/plainText';
import { languageOf } from './languageOf';

test.each([
  ['10 o’clock', 'en', 'en'],
  ['10 am', 'de', 'de'],
  ['merci', 'en', 'en'],
  ['um 10', 'de', 'de'],
  ['no, jueves', 'en', 'es'],
  ['Streich das Museum', 'en', 'de'],
  ['10時で', 'en', 'ja'],
])('"%s" in a talk in "%s" is "%s"', (text, own, language) => {
  expect(languageOf(plainText(text), own)).toBe(language);
});
