import { at } from '../engine/tracks.testkit';
import { meansOfTravel } from './meansOfTravel';

it.each([
  ['walking', 1800, 'WALKING', false],
  ['walking', 6000, 'WALKING', true],
  ['bike', 6000, 'BICYCLING', false],
  ['bus', 6000, 'WALKING', true],
  ['bus', 400, 'WALKING', false],
  ['TRANSIT', 6000, 'WALKING', true],
  ['car', 400, 'WALKING', false],
  ['car', 6000, 'DRIVING', false],
  [null, 1800, 'DRIVING', false],
])('on a day by %s one sets out for a place %d m away %s', (means, metres, mode, isByTransit) => {
  expect(meansOfTravel(means, at([0, 0]), at([0, metres]))).toEqual({ mode, isByTransit });
});
