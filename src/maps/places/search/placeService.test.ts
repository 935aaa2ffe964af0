import { ENV } from '@/core/client/env';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { setBuildValue } from '@/platform/app/build.node';

import { startTestServer } from '../../../../server/testing/phone';
import { resolveMapLink } from '../location/resolveMapLink';
import { parseLocationInput } from '../reading/parseLocationInput';
import { gaodeLocationToWgs, gcjToWgs, wgsToGcj } from './chinaCoordinates';

// Has to run before placeService is loaded. Imports are hoisted above this line, which is why that
// module is required below.
setBuildValue('amapKey', 'amap-key');
// Reads the build's settings when it is loaded.
const { findPosition, suggestPlaces } =
  require('./placeService') as typeof import('./placeService');

const names = (places: Awaited<ReturnType<typeof suggestPlaces>>) =>
  places.map(({ placePrediction }) => placePrediction.text?.text);

test('the local backend finds places, positions and the ends of short links', async () => {
  const server = await startTestServer();
  const send = globalThis.fetch;
  // Only the backend's address is replaced; other addresses go through unchanged.
  globalThis.fetch = (address, init) =>
    send(String(address).replace(ENV.API_URL, server.origin), init);
  try {
    // Being in China must not change the results here, since none of these queries has Chinese
    // characters.
    for (const isInChina of [false, true]) {
      const find = (query: string, searchType: 'hotels' | 'flights' | 'destinations' | 'all') =>
        suggestPlaces(query, { searchType, near: null, isInChina });
      const [tower] = await find('tour eiffel', 'all');
      expect(names([tower])).toEqual(['Eiffel Tower, Paris, France']);
      const at = await findPosition(tower.placePrediction.placeId!, isInChina);
      // Two digits allow a difference of less than 0.005 degrees.
      expect(at?.latitude).toBeCloseTo(48.858, 2);
      expect(names(await find('lisb', 'flights'))).toEqual(
        expect.arrayContaining(['Lisbon, Portugal', expect.stringContaining('(LIS)')]),
      );
      expect(names(await find('Heidelb', 'destinations'))[0]).toBe('Heidelberg, Germany');
      expect((await find('paris', 'hotels')).length).toBeGreaterThan(2);
      expect(await find('xyzzy', 'all')).toEqual([]);
    }
    const address = await resolveMapLink('https://maps.app.goo.gl/BelemTower');
    expect(parseLocationInput(address!)).toMatchObject({ ok: true, name: 'Belém Tower' });
    expect(await resolveMapLink('http://127.0.0.1/secret')).toBeNull();
  } finally {
    // Restored even when an expectation fails, or later tests would send their requests to a
    // closed server.
    globalThis.fetch = send;
    await server.close();
  }
});

test('Chinese words go to Amap, whose places are put back where they are', async () => {
  // Keeps the warning about the lost answer out of the test output.
  jest.spyOn(console, 'warn').mockImplementation();
  const tip = {
    id: 'B1',
    name: '故宫',
    district: '北京市',
    address: [],
    location: '116.397128,39.916527',
  };
  // The second tip has an empty list for its id and must not show up among the suggestions.
  const tips = [tip, { id: [], name: '北京' }];
  // Amap answers the first search and is lost for the second, which then has to come from the
  // backend.
  const { calls } = scriptBackend({
    'GET /v3/assistant/inputtips': [[200, { tips }], 'lost'],
    'GET /places/autocomplete': [200, { suggestions: [{ placePrediction: { placeId: 'b' } }] }],
  });
  const find = () => suggestPlaces('故宫', { searchType: 'all', near: null, isInChina: true });
  // The tip's 39.916527, 116.397128 shifted back: about 0.0014 degrees south and 0.0062 west.
  const position = { latitude: 39.9151256, longitude: 116.3908861 };
  expect(await find()).toMatchObject([{ placePrediction: { placeId: 'gaode:B1' }, position }]);
  expect(await find()).toEqual([{ placePrediction: { placeId: 'b' } }]);
  // Each service gets its own key and no other.
  expect(calls.map(({ url }) => [url.host, url.searchParams.get('key')])).toEqual([
    ...[
      ['restapi.amap.com', 'amap-key'],
      ['restapi.amap.com', 'amap-key'],
    ],
    [new URL(ENV.API_URL).host, null],
  ]);
  // Nothing that the app sends to its own backend in headers may reach Amap.
  expect(calls[0].headers).toBeUndefined();
});

test('positions on Chinese maps', () => {
  const shifted = wgsToGcj({ latitude: 39.9, longitude: 116.4 });
  expect(shifted.latitude).toBeCloseTo(39.9014035, 7);
  expect(shifted.longitude).toBeCloseTo(116.4062428, 7);
  // Going there and back must agree to within 0.00000005 degrees, which checks that the number of
  // corrections is enough.
  const back = gcjToWgs(shifted);
  expect(back.latitude).toBeCloseTo(39.9, 7);
  expect(back.longitude).toBeCloseTo(116.4, 7);
  // Latitude 53.55 lies exactly on the border of the shifted area, which counts as outside.
  const edge = { latitude: 53.55, longitude: 100 };
  expect(wgsToGcj(edge)).toEqual(edge);
  // The text has the longitude first, and Paris is outside the area, so the numbers only change
  // places.
  expect(gaodeLocationToWgs('2.3522,48.8566')).toEqual({ latitude: 48.8566, longitude: 2.3522 });
  for (const text of ['', '116.4', 'a,b', [], undefined])
    expect(gaodeLocationToWgs(text)).toBeNull();
});
