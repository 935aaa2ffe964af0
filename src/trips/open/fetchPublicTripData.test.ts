import { scriptBackend } from '@/core/client/scriptedBackend';

import { fetchPublicTripData } from './fetchPublicTripData';

const kept = 'GET /public_trips/a%2Fb.json';
const planned = 'GET /trips/a%2Fb/public.json';

test('a shared trip is found in either place, and a token stays one part of the path', async () => {
  scriptBackend({ [kept]: [200, { sharing: {} }], [planned]: [200, { id: 3, name: 'Rome' }] });
  await expect(fetchPublicTripData('a/b')).resolves.toEqual({
    id: 3,
    name: 'Rome',
    share_token: 'a/b',
    type: 'public_trip',
    public_source: 'trip',
  });
});

test('only a token that neither place knows is a trip that is gone', async () => {
  const gone = [404, {}] as [number, unknown];
  const { names } = scriptBackend({ [kept]: [gone, 'lost', [503, {}]], [planned]: [200, {}] });
  const ask = () => fetchPublicTripData('a/b', 'trip');
  await expect(ask()).rejects.toThrow('PUBLIC_TRIP_NOT_FOUND');
  expect(names()).toEqual([planned, kept]);
  await expect(ask()).rejects.toThrow('Network request failed');
  await expect(ask()).rejects.toMatchObject({ status: 503 });
});
