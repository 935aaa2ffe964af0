/*
 * Checks which rows a change of a day's stops leads to and how long it is shown. Lists are written
 * as strings, one letter for each stop, and the resulting rows are told as signs and letters.
 */
import { diffStops, stopDiffDuration, stopDiffKey } from './stopDiff';

const SIGNS = { same: '', added: '+', deleted: '-', changed: '~', moved: '>' };

const stopsOf = (names: string) => [...names].map((name) => ({ stop_key: name, name }));

/** "+Y" has come, "-X" is gone, "~YX" has taken the place of X, ">B1" was second. */
const told = (before: string, after: string) =>
  diffStops(stopsOf(before), stopsOf(after))
    .rows.map(
      ({ kind, stop, previous, oldIndex }) =>
        SIGNS[kind] + stop.name + (previous?.name ?? '') + (kind === 'moved' ? oldIndex : ''),
    )
    .join(' ');

// In 'AXZC' to 'AYC' both X and Z followed A, but Y can replace only the first. In 'ABX' to 'BAY'
// the neighbours differ, so X and Y pair by their equal index. The time is that of the longest
// change, not a sum.
test.each([
  ['ABC', 'ACB', 'A C >B1', 350],
  ['AB', 'BA', 'B >A0', 350],
  ['ABC', 'CBA', 'C >B1 >A0', 350],
  ['ABCD', 'DABC', '>D3 A B C', 350],
  ['AXC', 'AYC', 'A ~YX C', 450],
  ['AX', 'YA', '+Y A -X', 550],
  ['XA', 'AY', '-X A +Y', 550],
  ['ABX', 'BAY', 'B >A0 ~YX', 450],
  ['AXZC', 'AYC', 'A ~YX -Z C', 550],
  ['AA', 'A', 'A -A', 550],
  ['ABC', 'ABC', 'A B C', 0],
  ['', '', '', 0],
  ['A', '', '-A', 550],
  ['', 'A', '+A', 350],
])('from %s to %s', (before, after, rows, ms) => {
  expect(told(before, after)).toBe(rows);
  expect(stopDiffDuration(diffStops(stopsOf(before), stopsOf(after)))).toBe(ms);
});

test('a stop without an id goes by its name', () => {
  expect(
    [{ id: 12 }, { name: ' Castle ' }, { place_name: 'Old Town' }, {}].map(stopDiffKey),
  ).toEqual(['d:12', 'n:castle', 'n:old town', 'n:']);
});
