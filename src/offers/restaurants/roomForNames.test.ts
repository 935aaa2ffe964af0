import { roomForNames } from './roomForNames';

const [ramiro, besideIt, belem] = [
  [-9.1357, 38.7205],
  [-9.1368, 38.7206],
  [-9.2032, 38.6975],
] as [number, number][];

test.each([
  ['from afar', 11, [false, false, true]],
  ['from near', 18, [true, true, true]],
])('markers have their names where they hide no other: %s', (_, zoom, expected) => {
  expect(roomForNames([ramiro, besideIt, belem], zoom)).toEqual(expected);
});
