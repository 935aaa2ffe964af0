/*
 * Checks how `languageAround` weighs the traveller's position against their trips, with location,
 * address lookup and readiness replaced by spies. The first table needs only the country codes of
 * a trip. The second group saves a whole trip in the cache and lets the time and the position pick
 * the stop. Spies are restored after each test, while the saved trip, the user and the network
 * state stay.
 */
import * as address from '@/core/location/ipLocation';
import { session } from '@/core/session/session';
import { setNetwork } from '@/platform/network/network.node';
import { location } from '@/platform/location/location';
import * as readiness from '@/saving/ready/tripReadiness';
import { tripCache } from '@/trips/copies/tripCache';

import { languageAround } from './firstLanguages';

/**
 * With `country` null there is neither a last known nor a current position, and the address lookup
 * finds nothing either, so only the trip can answer.
 */
function travel(country: string | null, countryCodes: string[]) {
  const at = country ? { latitude: 1, longitude: 1, timestamp: Date.now() } : null;
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(location, 'permission').mockResolvedValue('granted' as never);
  jest.spyOn(location, 'lastKnown').mockResolvedValue(at as never);
  jest.spyOn(location, 'current').mockResolvedValue(null);
  jest.spyOn(location, 'placeAt').mockResolvedValue({ isoCountryCode: country } as never);
  jest.spyOn(address, 'getApproximateLocation').mockResolvedValue(null);
  jest.spyOn(readiness, 'refreshReadiness').mockResolvedValue();
  const trips = [{ id: 1, active: true, countryCodes }] as unknown as readiness.ReadinessTrip[];
  jest.spyOn(readiness, 'getReadiness').mockReturnValue({ trips } as readiness.TripReadiness);
}
afterEach(() => jest.restoreAllMocks());

// The app's own language is skipped: in the US English drops out and the trip's first country
// gives "fr". With GB and US nothing else is left, hence null.
test.each([
  ['JP', ['FR'], 'ja'],
  ['US', ['FR', 'DE'], 'fr'],
  [null, ['IT'], 'it'],
  ['GB', ['US'], null],
])('in %s with a trip to %j it is %s', async (country, countryCodes, language) => {
  travel(country, countryCodes);
  expect(await languageAround()).toBe(language);
});

describe('without a network, on a trip from Lisbon to Seville', () => {
  const lisbon = { id: 11, latitude: 38.71, longitude: -9.13, visit: { from: 540, to: 600 } };
  const seville = { id: 12, latitude: 37.38, longitude: -5.99, visit: { from: 900, to: 960 } };
  // Without a network the stops can only come from this saved copy. Its id has to be the one that
  // `travel` reports.
  beforeAll(async () => {
    setNetwork({ connected: false });
    session.store.setState({ user: { id: 1 } });
    const days = [[lisbon], [lisbon, seville], [seville]].map((destinations, i) => ({
      id: i + 1,
      day_index: i + 1,
      destinations,
    }));
    const details = new Map([
      [11, { timezone: 'Europe/Lisbon' }],
      [12, { timezone: 'Europe/Madrid' }],
    ]);
    const trip = { id: 1, type: 'user_trip', from_date: '2026-06-08', no_of_days: 3 } as const;
    await tripCache.saveTrip({ ...trip, country_codes: ['PT', 'ES'] }, days, { details });
  });

  // The second day has both stops, so there the hour decides: 09:00Z is still Lisbon, 16:00Z
  // already Seville. In the last row the day says Seville, but the position in Lisbon wins.
  test.each([
    ['2026-06-08T12:00Z', null, 'pt'],
    ['2026-06-09T09:00Z', null, 'pt'],
    ['2026-06-09T16:00Z', null, 'es'],
    ['2026-06-10T12:00Z', null, 'es'],
    ['2026-06-10T12:00Z', lisbon, 'pt'],
  ])('at %s, seen at %j, it is %s', async (now, seen, language) => {
    // Two countries, because a trip with a single one is answered at once and its stops are never
    // looked at.
    travel(null, ['PT', 'ES']);
    jest.spyOn(Date, 'now').mockReturnValue(Date.parse(now));
    const at = seen && { ...seen, timestamp: Date.parse(now) };
    // Has to follow `travel`, which sets the same spy to null. The place lookup still yields no
    // country, so the coordinates themselves are matched with the stops.
    jest.spyOn(location, 'lastKnown').mockResolvedValue(at as never);
    expect(await languageAround()).toBe(language);
  });
});
