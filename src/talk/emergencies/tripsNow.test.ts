/*
 * Checks the choice among three trips that are under way at once, saved on the phone and looked up
 * without a network. The same question is asked three times, while first a position and then a
 * watcher are added, and either addition outweighs what decided before.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { location } from '@/platform/location/location';
import { setNetwork } from '@/platform/network/network.node';
import { noteWatchers } from '@/safety/watch/lastWatchers';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import { saveTrip } from '../offline/savedTrips.testkit';
import { findOwnTripNow } from './tripsNow';

const today = localToday();
const dates = (begun: number) => ({
  from_date: dateAfter(today, -begun)!,
  to_date: dateAfter(today, 3)!,
});

test('of trips under way, the one that somebody watches over is meant, else the nearest', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  scriptBackend();
  setNetwork({ connected: false, reachable: false });
  await session.start();
  await session.signIn('token', { id: 7 });
  await saveTrip({ id: 1, name: 'Europe', country_codes: ['JP'], ...dates(9) }, [[]]);
  await saveTrip({ id: 2, name: 'Lisbon', country_codes: ['PT'], ...dates(1) }, [[]]);
  await saveTrip({ id: 3, name: 'Porto', country_codes: ['PT'], ...dates(5) }, [[]]);
  const found = async () => (await findOwnTripNow(7))?.id;
  // Without a position the latest start wins: Lisbon began 1 day ago, Porto 5 and Europe 9.
  expect(await found()).toBe(2);
  const tokyo = { latitude: 35.68, longitude: 139.77 };
  jest.spyOn(location, 'lastKnown').mockResolvedValue(tokyo as never);
  // JP matches the position, so Europe leads despite its earliest start.
  expect(await found()).toBe(1);
  noteWatchers(3, 1);
  expect(await found()).toBe(3);
});
