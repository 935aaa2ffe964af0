/*
 * Checks that a place in the list of stops as it was shown is found again in the list as it is
 * now, for a stop and for a gap between stops.
 */
import { gapNow, stopNow } from './sinceShown';

/** "1a 2b": the place a in row 1, then b in row 2. Without a number there is no row. */
const stopsOf = (day: string) =>
  day
    .split(' ')
    .filter(Boolean)
    .map((stop) => ({ id: parseInt(stop, 10) || undefined, name: stop.at(-1)! }));

// Rows decide while they can be matched: a row with another place is -1. If no row is left, as in
// "7c 8a 9b", the place is found by name.
test.each([
  ['1a 2b 3c', 1, '9x 1a 2b 3c', 2, 'another stop comes before it'],
  ['1a 2b 3c', 1, '1a 3c', -1, 'it is gone'],
  ['1a 2b 3a', 2, '2b 3a', 1, 'the day comes to its place twice'],
  ['1a 2b 3a', 0, '2b 3a', -1, 'the same place comes later, but it is gone'],
  ['1a 2b', 1, '1a 2c', -1, 'its row has got another place'],
  ['1a 2b', 1, '7c 8a 9b', 2, 'the day was planned anew'],
  ['a b a', 2, 'x a b a', 3, 'the backend tells no rows'],
  ['5a 6b 5a', 2, '5a 6b', -1, 'the backend has one id for each place'],
])('of %s, stop %i is in %s at %i: %s', (shown, index, now, at) => {
  expect(stopNow(stopsOf(now), stopsOf(shown), index)).toBe(at);
});

// The gap stays next to a neighbour that is still there: "9x" has come in after "2b", and the
// answer is 1, right behind "2b".
test.each([
  ['1a 2b 3c', 2, '2b 9x 3c', 1],
  ['1a 2b 3c', 2, '1a 3c', 1],
  ['1a 2b', 1, '2b', 0],
  ['', 0, '1a', 0],
])('what goes into the gap of %s at %i goes into %s at %i', (shown, gap, now, at) => {
  expect(gapNow(stopsOf(now), stopsOf(shown), gap)).toBe(at);
});
