/*
 * Checks the blank between Latin sentences, its absence between Chinese ones, and that undefined
 * is skipped.
 */
import { joinSentences } from './joinSentences';

test('sentences stand apart as their language has it', () => {
  expect(joinSentences(['First Lisbon.', undefined, 'Leave by 9.'])).toBe(
    'First Lisbon. Leave by 9.',
  );
  expect(joinSentences(['首先到 Lisbon。', '请出发。'])).toBe('首先到 Lisbon。请出发。');
});
