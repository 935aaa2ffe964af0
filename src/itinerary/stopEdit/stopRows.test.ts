/*
 * Checks how a removed stop is drawn and numbered from the first dimming to its last line, and how
 * rows get distinct keys. The last of the four stops stands for the night's stay, which has no
 * number.
 */
import type { EditedRow } from './stopEdit';
import { stopRowKeys, stopRows } from './stopRows';

const stops = [1, 2, 3, 4].map((row) => ({ trip_day_destination_id: row, name: `Stop ${row}` }));
const removed = (phase: EditedRow['phase']): EditedRow => ({
  key: 'tdd-2',
  kind: 'remove',
  name: 'Stop 2',
  stop: stops[1],
  index: 1,
  phase,
  reloaded: phase !== 'working',
});
const without = stops.filter((stop) => stop !== stops[1]);

test.each([
  ['while it works', stops, 'working', ['1', '2 dimmed', '3', 'tonight']],
  ['once it is done', stops, 'done', ['1', 'slim', '2', 'tonight']],
  ['in the new day', without, 'done', ['1', 'slim', '2', 'tonight']],
  ['at the end', without, 'out', ['1', '2', 'tonight']],
] as const)('a removed stop %s', (_, day, phase, shown) => {
  const rows = stopRows(day, day.length - 1, removed(phase));
  // Writes a row as its number and look; a row without a number that isn't slim reads "tonight".
  const told = rows.map(({ number, look }) =>
    look === 'slim' ? look : `${number ?? 'tonight'}${look === 'plain' ? '' : ` ${look}`}`,
  );
  expect(told).toEqual(shown);
});

test('a place that the day comes to twice has two rows', () => {
  expect(stopRowKeys([{ id: 7 }, { id: 8 }, { id: 7 }])).toEqual(['d:7', 'd:8', 'd:7#2']);
});
