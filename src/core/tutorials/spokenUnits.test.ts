/*
 * Checks that several words keep their spaces, and that a single word falls into characters with
 * an emoji left whole.
 */
import { spokenUnits } from './spokenUnits';

test.each([
  ['Copy this trip', ['Copy ', 'this ', 'trip']],
  [' Share ', ['S', 'h', 'a', 'r', 'e']],
  ['旅行👋', ['旅', '行', '👋']],
])('%j is said in units', (text, units) => expect(spokenUnits(text)).toEqual(units));
