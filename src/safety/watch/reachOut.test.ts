import { location } from '@/platform/location/location';
import * as opener from '@/platform/sharing/openAddress';

import { callForHelp } from './reachOut';

test.each([
  ['one number reaches everybody', { latitude: 38.71, longitude: -9.14 }, 'tel:112'],
  ['each has their own', { latitude: 35.68, longitude: 139.77 }, 'tel:'],
  ['nobody knows where one is', null, 'tel:'],
])('where %s, the dialler opens with %j as %s', async (_, at, address) => {
  const open = jest.spyOn(opener, 'openAddress').mockResolvedValue();
  jest.spyOn(location, 'lastKnown').mockResolvedValue(at as never);
  await callForHelp();
  expect(open).toHaveBeenLastCalledWith(address);
});
