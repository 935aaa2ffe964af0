import { dayStops, tripStops } from './routeStops';

/** A point so many kilometres north of the first. */
const at = (km: number) => ({ latitude: 40 + km / 111, longitude: 0 });

test.each([
  ['bus', [0, 1, 4], ['walking', 'bus', undefined]],
  ['walking', [0, 3, 20], ['walking', 'car', undefined]],
])('on a day by %s', (transportation_mode, way, modes) => {
  const record = {
    id: 1,
    transportation_mode,
    destinations: [...way.map(at), { name: 'nowhere' }],
  };
  expect(dayStops({ record }).map(({ mode }) => mode)).toEqual(modes);
});

test.each(['walking', 'boat'])('the way back from a day inland does not begin with %s', (mode) => {
  const days = [
    { routePoint: { ...at(0), leg_transportation_mode: 'walking' } },
    { routePoint: { ...at(30), leg_transportation_mode: 'train' } },
    { routePoint: { ...at(1), leg_transportation_mode: mode } },
  ];
  expect(tripStops(days).map(({ mode }) => mode)).toEqual(['train', 'train', undefined]);
});

test('between the places of two days on foot people walk only a short way', () => {
  const days = [0, 1, 4, 5].map((km) => ({
    routePoint: { ...at(km), leg_transportation_mode: 'walking' },
  }));
  expect(tripStops(days).map(({ mode }) => mode)).toEqual(['walking', 'car', 'walking', undefined]);
});
