import { at } from '../engine/tracks.testkit';
import { meansOfTravel } from './meansOfTravel';

it.each([
  ['walking', 1800, 'WALKING'],
  ['walking', 6000, 'DRIVING'],
  ['bike', 6000, 'BICYCLING'],
  ['train', 1800, 'DRIVING'],
  ['car', 400, 'WALKING'],
  [null, 1800, 'DRIVING'],
])('on a day by %s one sets out for a place %d m away %s', (means, metres, mode) => {
  expect(meansOfTravel(means, at([0, 0]), at([0, metres]))).toBe(mode);
});
