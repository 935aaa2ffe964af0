/*
 * Checks the path from a spoken request to a chosen name: filler is stripped, names are scored,
 * and close scores are left for the traveller to settle.
 */
import { nameMatcher } from './nameMatcher';
import { pickBest } from './pickBest';
import { normalizeText, stripFiller } from './stripFiller';

test('names become comparable, and requests are reduced to them', () => {
  expect(normalizeText('Basílica de la Sagrada Família')).toBe('basilica de la sagrada familia');
  expect(normalizeText('Kyoto’s ＴＯＷＥＲ ３')).toBe('kyoto tower 3');
  expect(normalizeText(' … ')).toBe('');
  expect(stripFiller('show me my Kyoto trip')).toBe('kyoto');
  expect(stripFiller('打开我的东京行程')).toBe('东京');
  expect(stripFiller('도쿄의 여행')).toBe('도쿄');
});

test.each([
  ['rome', 'Rome', 1],
  ['kyoto', 'Kyoto and Osaka', 0.888],
  ['东京', '东京行程', 0.883],
  ['lisbon', 'Lisboa', 0.792],
  ['colosseum', 'Colosseo', 0.739],
  ['barcelona', 'Barcelonaa', 0.94],
  ['ベレンの塔', 'ベレンの塔', 1],
  ['roma', 'Rome', 0],
  ['open my trip', 'Rome', 0],
])('"%s" fits %s by %s', (said, name, score) => {
  // "kyoto" is fully found in "Kyoto and Osaka", which it covers by 5 of 13 letters: 0.85 + 0.1 ×
  // 5/13 = 0.888.
  expect(nameMatcher(said)(name)).toBeCloseTo(score, 3);
});

test('the traveller is asked when two names fit alike', () => {
  const pick = (...scores: number[]) => pickBest(scores.map((score) => ({ item: score, score })));
  // A gap of 0.05 keeps both, best first; 0.08 keeps one.
  expect(pick(0.5, 0.85, 0.9)).toEqual([0.9, 0.85]);
  expect(pick(0.9, 0.82)).toEqual([0.9]);
  expect(pick(0.5)).toEqual([]);
  expect(nameMatcher('open my trip', undefined).named).toBe(false);
});
