/*
 * Checks that names in several languages and scripts find their code, and other words none.
 */
import { languageNamed } from './languageNamed';

test.each([
  ['Japanese', 'ja'],
  ['japonés', 'ja'],
  ['韓国', 'ko'],
  ['日', 'ja'],
  ['일본', 'ja'],
  ['يابانية', 'ja'],
  ['Mandarin', 'zh'],
  ['the morning', undefined],
])('%s is the language "%s"', (said, code) => {
  expect(languageNamed(said)).toBe(code);
});
