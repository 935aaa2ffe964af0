/*
 * Checks which address leaves the app when a stop is handed to a navigator. The phone is faked by
 * the address schemes it can open, and each test follows the chain from the navigators found,
 * through the means planned for the day, to the address opened last. That covers the fallbacks to
 * a geo address and to the web page, and what is kept back about the traveller's own places.
 */
import { storedChinaAnswer } from '@/core/client/knownInChina';
import { location } from '@/platform/location/location';
import * as phone from '@/platform/sharing/openAddress';
import { clock } from '@/platform/clock/clock';
import { recentTrips } from '@/trips/open/recentTrips';

import { findNavigators, navigateToStop } from './navigators';

/**
 * The name holds "&" and brackets to test the encoding: "&" must become "%26", or it would end the
 * parameter. The latitude is text, which has to work as well as a number.
 */
const tower = { stop_key: 'd:5', name: 'Tour (A&B)', latitude: '48.85', longitude: 2.29 };
/**
 * A place of the traveller's own, whose name must not turn up in any address.
 */
const camp = { stop_key: 'c:7', name: 'Our secret camp', latitude: 48.85, longitude: 2.29 };
const WEB =
  'https://www.google.com/maps/dir/?api=1&origin=current+location&destination=48.85,2.29&travelmode=driving';

/**
 * Matches by the start of the address, so "google" covers "google.navigation:" but not the web
 * page, which begins with "https:".
 */
function phoneWith(...schemes: string[]) {
  jest
    .spyOn(phone, 'canOpenAddress')
    .mockImplementation(async (address) => schemes.some((scheme) => address.startsWith(scheme)));
  return jest.spyOn(phone, 'openAddress').mockResolvedValue();
}
afterEach(() => jest.restoreAllMocks());

// No trip is given, so all go by car. A geo address is only tried without a name, which is why the
// tower goes to the web page where the camp doesn't.
test.each([
  ['google.navigation:', tower, 'google.navigation:q=48.85,2.29(Tour%20(A%26B))&mode=d'],
  ['google.navigation:', camp, 'google.navigation:q=48.85,2.29&mode=d'],
  ['amapuri:', tower, 'amapuri://route/plan/?dlat=48.85&dlon=2.29&dname=Tour%20(A%26B)&dev=1&t=0'],
  ['amapuri:', camp, 'amapuri://route/plan/?dlat=48.85&dlon=2.29&dev=1&t=0'],
  [
    'baidumap:',
    tower,
    'baidumap://map/direction?destination=name:Tour%20(A%26B)|latlng:48.85,2.29&mode=driving&coord_type=wgs84',
  ],
  [
    'baidumap:',
    camp,
    'baidumap://map/direction?destination=48.85,2.29&mode=driving&coord_type=wgs84',
  ],
  ['geo:', camp, 'geo:48.85,2.29?q=48.85,2.29'],
  ['geo:', tower, WEB],
  ['none', camp, WEB],
])(
  'a phone with an app for %s tells it where to go in its own words',
  async (scheme, stop, address) => {
    const opened = phoneWith(scheme);
    const { found } = await findNavigators();
    // The first one found is this app itself. With "geo:" or "none" there is no second, and
    // undefined lets the phone find a way by itself.
    expect(await navigateToStop(stop, found[1])).toBe(true);
    expect(opened.mock.calls).toEqual([[address]]);
  },
);

// On a walking day 2 km are walked, while 7 km become a ride by transit. Google's app address has
// no mode for that, so its web address is used.
test.each([
  ['walking', 7, 'google', WEB.replace('driving', 'transit')],
  ['walking', 7, 'amapuri', 'amapuri://route/plan/?dlat=48.85&dlon=2.29&dev=1&t=1'],
  ['walking', 2, 'google', 'google.navigation:q=48.85,2.29&mode=w'],
  ['bike', 7, 'google', 'google.navigation:q=48.85,2.29&mode=b'],
  ['car', 7, 'google', 'google.navigation:q=48.85,2.29&mode=d'],
  ['boat', 7, 'google', 'google.navigation:q=48.85,2.29&mode=d'],
])(
  'on a day by %s, a stop %d km away is handed to %s as the plan goes there',
  async (means, km, scheme, address) => {
    // A degree of latitude is about 111.2 km, so 7 km put the phone some 0.063 degrees south of
    // the camp, on the same longitude.
    const fix = { latitude: 48.85 - km / 111.2, longitude: 2.29, accuracy: 10, timestamp: 0 };
    // Without a last known place there is no distance to judge, and the means of the day would be
    // left out.
    jest.spyOn(location, 'lastKnown').mockResolvedValue(fix);
    const day = { id: 7, transportation_mode: means };
    recentTrips.keep({ id: 12, type: 'trip', day_itineraries: [day] });
    // The web address for transit is handed over as the app's own, and so must pass the check of
    // what can be opened.
    const opened = phoneWith(scheme, 'https:');
    const { found } = await findNavigators();
    await navigateToStop(camp, found[1], { id: 12, type: 'trip', dayId: 7 });
    expect(opened.mock.calls).toEqual([[address]]);
  },
);

test('a stop without a position opens nothing', async () => {
  const opened = phoneWith('google');
  // 91 lies beyond the pole and "north" is no number: neither may become a target.
  for (const latitude of [91, '', 'north', null])
    expect(await navigateToStop({ ...tower, latitude })).toBe(false);
  expect(opened).not.toHaveBeenCalled();
});

test('an app that refuses gives way to the web page', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // Only the first opening fails; the next one, for the web page, succeeds. The tower has a name,
  // so no geo address is tried in between.
  const opened = phoneWith('google').mockRejectedValueOnce(new Error('No activity'));
  const { found } = await findNavigators();
  expect(await navigateToStop(tower, found[1])).toBe(true);
  expect(opened).toHaveBeenLastCalledWith(WEB);
});

test('nobody in China is sent to Google', async () => {
  phoneWith('google', 'baidu', 'amap');
  const keys = async () => (await findNavigators()).found.map(({ key }) => key);
  // The order is that of the navigators, not that in which the phone's schemes were given.
  expect(await keys()).toEqual(['app', 'google', 'gaode', 'baidu']);
  await storedChinaAnswer.set({ isInChina: true, timestamp: clock.now() });
  // Google's app is still on the phone, and is left out for the stored answer alone.
  expect(await keys()).toEqual(['app', 'gaode', 'baidu']);
});
