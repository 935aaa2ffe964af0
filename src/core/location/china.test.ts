/*
 * Runs the detection of China on a faked phone, with a table row for each way in which the
 * question can be settled, and checks what the store and a later start of the app report. A second
 * test covers the IP address that stands in for a missing position. The cache is cleared before
 * each test and the spies are restored after it, because the answer is kept in a store and in
 * storage that the tests share.
 */
import { clock } from '@/platform/clock/clock';
import { deviceLocale } from '@/platform/language/locale';
import { location } from '@/platform/location/location';

import { chinaStore, getKnownIsInChina } from '../client/knownInChina';
import { clearChinaDetectionCache, detectChina } from './china';
import { getCurrentPositionSafe } from './position';

const paris = { latitude: 48.9, longitude: 2.4, accuracy: 9, timestamp: 1 };
const xian = { ...paris, latitude: 34.3, longitude: 108.9 };

type Country = Record<string, unknown> | null;
/**
 * A null position also means a denied permission. Each request takes the next of `countries`; a
 * null, or a list that has run out, answers with status 500.
 */
function phone(position: typeof paris | null, timeZone: string, countries: Country[]) {
  jest.spyOn(location, 'permission').mockResolvedValue((position ? 'granted' : 'denied') as never);
  jest.spyOn(location, 'askPermission');
  jest.spyOn(location, 'current').mockResolvedValue(position);
  jest.spyOn(deviceLocale, 'timeZone').mockReturnValue(timeZone);
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    const country = countries.shift();
    return new Response(JSON.stringify(country ?? {}), { status: country ? 200 : 500 });
  });
}

beforeEach(() => clearChinaDetectionCache());
afterEach(() => jest.restoreAllMocks());

/** The last column: what a later start of the app finds stored, where the phone is in Shanghai's zone. */
test.each([
  ['the position', paris, 'Asia/Shanghai', [], false, 'geolocation', false],
  ['the position', xian, 'Europe/Paris', [], true, 'geolocation', true],
  ['the time zone', null, 'Asia/Shanghai', [], true, 'timezone', true],
  ['the address', null, 'Europe/Paris', [{ country_code: 'cn ' }], true, 'ip', true],
  ['the second service', null, 'Europe/Paris', [null, { country: 'US' }], false, 'ip', false],
  ['nothing', null, 'Europe/Paris', [null, null], false, 'default', true],
])('%s tells', async (_, position, zone, countries, isInChina, detectionMethod, later) => {
  // Copied, because the faked fetch takes entries off the list, and the table must stay as it is.
  phone(position, zone, [...countries]);
  // Two calls at once must share one run, which the single look at the permission shows.
  await Promise.all([detectChina(), detectChina()]);
  expect(location.permission).toHaveBeenCalledTimes(1);
  expect(location.askPermission).not.toHaveBeenCalled();
  expect(chinaStore.getState().answer).toMatchObject({ isInChina, detectionMethod });
  expect(await getKnownIsInChina()).toBe(isInChina);

  // Only the answer in memory is dropped, as at a restart. What was stored stays.
  chinaStore.state = { answer: null };
  phone(null, 'Asia/Shanghai', []);
  expect(await getKnownIsInChina()).toBe(later);
  // After a day the stored answer no longer counts, and the time zone of Shanghai says yes in
  // every row.
  await clock.advance(24 * 60 * 60 * 1000);
  expect(await getKnownIsInChina()).toBe(true);
});

test('the address of the phone stands in for a position that it does not find', async () => {
  // The second answer has its latitude as text and no longitude, so it counts as no position.
  phone(null, 'Europe/Paris', [{ latitude: 48.9, longitude: 2.4 }, { latitude: '48.9' }]);
  const find = () => getCurrentPositionSafe({ networkFallback: true });
  expect(await find()).toMatchObject({ latitude: 48.9, accuracy: 50_000, coarse: true });
  expect(await find()).toBeNull();
  expect(await getCurrentPositionSafe()).toBeNull();
});
