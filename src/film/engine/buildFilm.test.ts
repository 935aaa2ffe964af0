import type { DayItinerary, RoutePoint } from '@/records/trip';
import { overviewRoute } from '@/trips/facts/overviewRoute';

import { alongEquator, italy, wholeFilm } from './film.testkit';
import type { Film } from './film.types';
import { frameAt } from './filmFrame';
import { filmStory } from './filmStory';

const holds = ({ moments }: Film) => moments.flatMap((moment) => ('stop' in moment ? moment : []));
const msOfLegs = ({ moments }: Film) =>
  moments.flatMap((moment) => ('leg' in moment ? moment.to - moment.from : []));

test('twelve days in Italy take about a minute, and come to each place once', () => {
  const film = wholeFilm(italy);
  expect(holds(film).map(({ stop }) => film.stops[stop].name)).toEqual(
    italy.route.map(({ name }) => name),
  );
  expect(film.duration).toBeGreaterThan(45_000);
  expect(film.duration).toBeLessThan(70_000);
  // Without gaps.
  film.moments.forEach(({ from }, i) => expect(from).toBe(film.moments[i - 1]?.to ?? 0));
});

test('the marker goes as fast where a road has many points as where it has few', () => {
  const { route, days } = alongEquator(10, 11);
  const at = (longitude: number) => ({ latitude: 0.001, longitude });
  const [straight] = wholeFilm({ route, days }).legs;
  const bends = Array.from({ length: 400 }, (_, i) => at(10 + i / 4000));
  const segment = { ...straight.segment, coordinates: [...bends, at(11)], isFallback: false };
  const film = wholeFilm({ route, days, segments: [segment] });
  const leg = film.moments[1];
  const shares = [0, 0.05, 0.5, 1].map(
    (share) => frameAt(film, leg.from + (leg.to - leg.from) * share).longitude,
  );
  expect(shares.map((longitude) => longitude.toFixed(3))).toEqual([
    '10.000',
    '10.050',
    '10.500',
    '11.000',
  ]);
});

test.each([
  ['a long leg takes longer, but a short one is still seen', [10, 10.01, 40], [1055, 4000]],
  ['days at one place are named one after another', [10, 10, 10.0003, 11], [4000]],
  ['nobody flies to a stop without a position', [10, null, 11], [4000]],
  ['a single stop is named', [10], []],
  ['nothing flies without a stop', [null], []],
])('%s', (_what, longitudes, ms) => {
  const film = wholeFilm(alongEquator(...longitudes));
  const placed = longitudes.filter((longitude) => longitude !== null);
  expect(msOfLegs(film)).toEqual(ms);
  expect(holds(film).map(({ stop }) => stop)).toEqual(placed.map((_, i) => i));
  expect(film.duration).toBe(placed.length * 2000 + ms.reduce((sum, one) => sum + one, 0));
});

test('at a stop the marker looks where it came from, and over the date line it goes the short way', () => {
  const film = wholeFilm(alongEquator(179, -179, 178));
  const at = (time: number) => {
    const { longitude, heading } = frameAt(film, time);
    return [Math.round(Math.abs(longitude)), Math.round(heading)];
  };
  const [, out, stay, back] = film.moments;
  expect([0, (out.from + out.to) / 2, stay.from, stay.to - 1, back.from + 1].map(at)).toEqual([
    [179, 90],
    [180, 90],
    [179, 90],
    [179, 90],
    [179, 270],
  ]);
});

test('a cruise sails through its day at sea, between the ports', () => {
  const days: DayItinerary[] = [
    { id: 1, name: 'Gaudí', overnight_aboard: true, transportation_mode: 'walking' },
    { id: 2, name: 'A day at sea', at_sea: true, overnight_aboard: true },
    { id: 3, name: 'Monaco', transportation_mode: 'walking' },
  ];
  const route: RoutePoint[] = [
    { name: 'Barcelona', latitude: 41.36, longitude: 2.18, day_itinerary_id: 1 },
    { name: 'Port Hercule', latitude: 43.73, longitude: 7.43, day_itinerary_id: 3 },
  ];
  const film = wholeFilm({ route: overviewRoute(route, days), days });
  expect(film.legs.map(({ icon, mode }) => [icon, mode])).toEqual([
    ['⛴️', 'boat'],
    ['⛴️', 'boat'],
  ]);
  expect(filmStory(film, 1, days)).toEqual({
    dayNumber: 2,
    dayCount: 3,
    dayName: 'A day at sea',
    stops: [
      {
        index: 1,
        name: 'A day at sea',
        status: 'current',
        atSea: { from: 'Barcelona', to: 'Port Hercule' },
      },
    ],
    current: expect.objectContaining({ index: 1 }),
    firstPlace: 'Barcelona',
    lastPlace: 'Port Hercule',
  });
});

test.each([
  ['the train that the day is known for', 3, { transportation_mode_icon: '🚆' }, {}, '🚆'],
  ['a car where a day on foot goes too far', 3, { transportation_mode: 'walking' }, {}, '🚗'],
  ['feet where the traveller insists', 3, { transportation_mode_locked: true }, {}, '🚶'],
  ['what the leg itself says', 3, {}, { leg_transportation_mode: 'bus' }, '🚌'],
  ['no plane to the next street', 3, { transportation_mode: 'plane' }, {}, '🚗'],
  ['the ferry from a pier', 30, {}, { is_ferry_terminal: true }, '⛴️'],
])('people travel by %s', (_what, km, day, to, icon) => {
  const { route } = alongEquator(10, 10 + km / 111.2);
  const days = [{ id: 1, transportation_mode: 'walking', transportation_mode_icon: null, ...day }];
  const film = wholeFilm({ route: [route[0], { ...route[1], ...to }], days });
  expect(film.legs[0].icon).toBe(icon);
});

test('who walks a leg on a day by bus is seen walking, for as long as it takes on foot', () => {
  const { route } = alongEquator(10, 10.0153);
  const days = [{ id: 1, transportation_mode: 'bus', transportation_mode_icon: '🚌' }];
  const [byBus] = wholeFilm({ route, days }).legs;
  const way = { ...byBus.segment, isFallback: false, status: 'success' as const, distance: 1700 };
  const legOf = (travelMode: string) =>
    wholeFilm({ route, days, segments: [{ ...way, travelMode, duration: 360 }] }).legs[0];
  expect(legOf('TRANSIT')).toMatchObject({ icon: '🚌', mode: 'bus', way: { timeMinutes: 6 } });
  expect(legOf('WALKING')).toMatchObject({ icon: '🚶', mode: 'walking', way: { timeMinutes: 20 } });
});

test('the story of a day tells what is done and what comes', () => {
  const { route } = alongEquator(10, 11, 12);
  const days = [{ id: 7 }, { id: 8, name: 'Old town' }];
  const ofDay = route.map((stop) => ({ ...stop, day_itinerary_id: null }));
  const film = wholeFilm({ route: ofDay, days: [days[1]] });
  const told = (stop: number) => filmStory(film, stop, days).stops.map(({ status }) => status);
  expect(told(-1)).toEqual(['next', 'next', 'next']);
  expect(told(1)).toEqual(['done', 'current', 'next']);
  expect(filmStory(film, 1, days)).toMatchObject({
    dayNumber: 2,
    dayCount: 2,
    dayName: 'Old town',
  });
  expect(filmStory(film, 1, [{ ...days[1], day_number: 2 }]).dayNumber).toBe(2);
});
