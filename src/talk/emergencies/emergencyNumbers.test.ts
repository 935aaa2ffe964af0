/*
 * Checks which countries' emergency numbers are offered, and in what order, from the phone's
 * position, its time zone and a saved trip. askAt sets the position and the geocoder's answer
 * before it calls countriesToCall with a request that names no country, so the other sources alone
 * decide.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { setNetwork } from '@/platform/network/network.node';
import { localToday } from '@/trips/facts/tripDates';

import { saveTrip } from '../offline/savedTrips.testkit';
import { countriesToCall } from './emergencyNumbers';

const TOKYO = { latitude: 35.68, longitude: 139.77 };
const GENEVA = { latitude: 46.2, longitude: 6.14 };
const AT_SEA = { latitude: 35, longitude: -40 };

beforeEach(() => {
  setTimeZone('Europe/Berlin');
  scriptBackend();
});

/** The phone's clock is still the one at home. */
const askAt = (at: typeof TOKYO | null, name: () => Promise<unknown>) => {
  jest.spyOn(location, 'lastKnown').mockResolvedValue(at as never);
  jest.spyOn(location, 'placeAt').mockImplementation(name as never);
  return countriesToCall('My wife has collapsed');
};
const called = (isoCountryCode: string) => async () => ({ isoCountryCode });
const failing = () => Promise.reject(new Error('no geocoder'));

// DE comes from the Berlin time zone and appears just where no country is found around the phone;
// otherwise the clock is left out.
test.each([
  ['without a network', TOKYO, failing, ['JP']],
  ['beside a border, where the place has a name', GENEVA, called('fr'), ['FR']],
  ['beside a border, where it has none', GENEVA, failing, ['CH', 'FR']],
  ['where the phone has no position', null, failing, ['DE']],
  ['far from any land', AT_SEA, failing, ['DE']],
])('the numbers are those of where one is: %s', async (_, at, name, countries) => {
  expect(await askAt(at, name)).toEqual(countries);
});

test('nobody waits for the name of a place that doesn’t come', async () => {
  // Not awaited yet: the name never comes, so the clock must first pass the time limit.
  const asked = askAt(GENEVA, () => new Promise(() => undefined));
  await clock.advance(1000);
  expect(await asked).toEqual(['CH', 'FR']);
});

test('offline in Japan, the saved trip to Denmark comes second', async () => {
  setNetwork({ connected: false, reachable: false });
  const trip = { id: 4, name: 'Denmark', from_date: localToday(), trip: { country_codes: ['dk'] } };
  await saveTrip(trip, [[]]);
  // The position gives JP. DK comes from the trip twice, as byTrip and onTrip, and the Set keeps
  // it once.
  expect(await askAt(TOKYO, failing)).toEqual(['JP', 'DK']);
});
