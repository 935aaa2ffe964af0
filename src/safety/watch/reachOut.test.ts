/*
 * Checks which address the dialler gets for a last known place. A number is filled in where the
 * helpers nearby share one; several numbers, or no place at all, leave it empty.
 */
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import * as opener from '@/platform/sharing/openAddress';

import { callForHelp } from './reachOut';

const at = (latitude: number, longitude: number) => Promise.resolve({ latitude, longitude });

test.each([
  ['one number reaches everybody', at(38.71, -9.14), 'tel:112'],
  ['each has their own', at(35.68, 139.77), 'tel:'],
  ['nobody knows where one is', Promise.resolve(null), 'tel:'],
  ['the phone looks for its place for ever', new Promise(() => undefined), 'tel:'],
])('where %s, the dialler opens', async (_, place, address) => {
  const open = jest.fn(async () => undefined);
  jest.spyOn(opener, 'openAddress').mockImplementation(open);
  jest.spyOn(location, 'lastKnown').mockReturnValue(place as never);
  const called = callForHelp();
  // The place in the last case never arrives, so the call must give up waiting within this second.
  await clock.advance(1000);
  await called;
  expect(open.mock.calls).toEqual([[address]]);
});
