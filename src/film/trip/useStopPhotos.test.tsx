import { renderHook } from '@testing-library/react-native';

import type { RoutePoint } from '@/records/trip';

import { useStopPhotos } from './useStopPhotos';

const stop = (name: string, ...urls: string[]) =>
  ({ name, photos_with_attribution: urls.map((url) => ({ url })) }) as RoutePoint;

test.each([
  { film: 'a day', isOfDay: true, shown: ['port', 'castle'] },
  { film: 'a trip', isOfDay: false, shown: [] },
])('a stop without pictures in the film of $film shows $shown', ({ isOfDay, shown }) => {
  const route = [stop('Port', 'port', 'ships'), stop('Bench'), stop('Castle', 'castle')];
  const { result } = renderHook(() =>
    useStopPhotos(route, { id: 1, type: 'trip' }, { isOffline: true, isOfDay }),
  );
  const urlsOf = (at: number) => result.current(route[at]).map(({ url }) => url);
  expect(urlsOf(0)).toEqual(['port', 'ships']);
  expect(urlsOf(1)).toEqual(shown);
});
