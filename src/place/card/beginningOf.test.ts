/*
 * Checks the limit of 200 UTF-16 units, of which a castle emoji takes two.
 */
import { beginningOf } from './beginningOf';

test('of a long text the beginning is whole', () => {
  expect(beginningOf('a'.repeat(200))).toBeNull();
  // After 190 characters the cut leaves `**strong w`; the lone `w` goes and the bold is closed.
  expect(beginningOf(`${'word '.repeat(38)}**strong words** and more`)).toMatch(
    / \*\*strong\*\*…$/,
  );
  expect(beginningOf('🏰'.repeat(101))).toBe(`${'🏰'.repeat(100)}…`);
});
