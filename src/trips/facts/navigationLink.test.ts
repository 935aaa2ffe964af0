import { chinaStore } from '@/core/client/knownInChina';
import { clock } from '@/platform/clock/clock';

import { generateNavigationLink } from './navigationLink';

const tower = { name: 'Tower & Café', latitude: 38.69, longitude: -9.21 };

test.each([
  [false, tower, { destination: '38.69,-9.21', destination_label: 'Tower & Café' }],
  [false, { name: 'Tower', latitude: 0, longitude: 0 }, { destination: 'Tower' }],
  [true, tower, { query: 'Tower & Café', geoobj: '-9.21|38.69' }],
])('a way to a place (in China: %s) %j', async (isInChina, place, query) => {
  const timestamp = clock.now();
  chinaStore.state = {
    answer: { isInChina, location: null, detectionMethod: 'geolocation', timestamp },
  };
  const link = new URL(await generateNavigationLink(place));
  expect(link.hostname).toBe(isInChina ? 'www.amap.com' : 'www.google.com');
  expect(Object.fromEntries(link.searchParams)).toMatchObject(query);
});
