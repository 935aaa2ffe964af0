import { scriptBackend } from '@/core/client/scriptedBackend';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';

import { countriesToCall } from './emergencyNumbers';

const TOKYO = { latitude: 35.68, longitude: 139.77 };
const LISBON = { latitude: 38.71, longitude: -9.14 };

beforeEach(() => {
  setTimeZone('Europe/Berlin');
  scriptBackend();
});

/** Nobody has saved a trip, and the phone's clock is still the one at home. */
const askAt = (at: typeof TOKYO | null, name: () => Promise<unknown>) => {
  jest.spyOn(location, 'lastKnown').mockResolvedValue(at as never);
  jest.spyOn(location, 'placeAt').mockImplementation(name as never);
  return countriesToCall('My wife has collapsed');
};
const called = (isoCountryCode: string) => async () => ({ isoCountryCode });
const unknown = async () => null;
const failing = () => Promise.reject(new Error('no geocoder'));

test.each([
  ['far away', TOKYO, called('JP'), ['JP']],
  ['in the same time zone, or nearly', LISBON, called('pt'), ['PT']],
  ['where the phone has no position', null, unknown, ['DE']],
  ['where nobody knows what the place is called', LISBON, failing, ['DE']],
  ['where only the sun tells that home is far', TOKYO, unknown, []],
])('the numbers are those of where one is: %s', async (_, at, name, countries) => {
  expect(await askAt(at, name)).toEqual(countries);
});

test('nobody waits for the name of a place that doesn’t come', async () => {
  const asked = askAt(LISBON, () => new Promise(() => undefined));
  await clock.advance(1000);
  expect(await asked).toEqual(['DE']);
});
