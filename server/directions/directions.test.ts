/*
 * Checks which side turnAt names at one crossing, as seen by somebody who walks through it.
 */
import { turnAt } from './directions';

const ROSSIO = { lat: 38.7139, lng: -9.1394 };
const north = { ...ROSSIO, lat: 38.715 };
const south = { ...ROSSIO, lat: 38.7128 };
const east = { ...ROSSIO, lng: -9.138 };
const west = { ...ROSSIO, lng: -9.1408 };

it.each([
  ['turn-left', north, east],
  ['turn-right', north, west],
  ['turn-left', east, south],
  ['turn-right', west, south],
])('a %s is one for whoever comes along the street', (turn, from, to) => {
  // Coming from the north means heading south, so east lies to the left.
  expect(turnAt({ points: [from, ROSSIO] }, { points: [ROSSIO, to] })).toBe(turn);
});
