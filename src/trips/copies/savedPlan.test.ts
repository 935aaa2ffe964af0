/*
 * Checks how a saved trip takes over newer plans, with times as hours of one morning and a day's
 * stops as the letters of a short string. Before each test a copy of hour 1 is saved with the days
 * ab and cd and a picture on each stop. The tests then feed it news through takePlan, the phone's
 * own changes through updateDays and whole downloads through saveTrip, and read the days back as
 * text such as 1ab,2cd. They share the one tripCache, so the copy is cleared after each test.
 */
import type { DayItinerary, Trip } from '@/records/trip';

import { tripCache } from './tripCache';

const mine = { id: 42, type: 'user_trip' } as const;
/**
 * One digit only: 10 would give T010, which is no time, and a time that can't be parsed counts as
 * unknown.
 */
const at = (hour: number) => `2026-05-01T0${hour}:00:00Z`;
const photo = { url: 'https://img/a.jpg' };
/**
 * The index is the id unless `more` says otherwise: day(2, 3, 'ec', { day_index: 1 }) is day 2 in
 * the first place, with the stops 101 and 99.
 */
const day = (id: number, hour: number, names: string, more: Partial<DayItinerary> = {}) => ({
  id,
  day_index: id,
  updated_at: at(hour),
  destinations: [...names].map((name) => ({ id: name.charCodeAt(0), name })),
  ...more,
});
const trip = (hour: number, days: DayItinerary[], more: Partial<Trip> = {}): Trip => ({
  ...mine,
  updated_at: at(hour),
  state: 'planned',
  day_itineraries: days,
  ...more,
});
const withPhotos = (saved: DayItinerary) => ({
  ...saved,
  destinations: saved.destinations!.map((stop) => ({ ...stop, photos_with_attribution: [photo] })),
});

/** The stops of each day of the copy, in their order. */
async function planned(): Promise<string> {
  const days = [...((await tripCache.getTrip(mine))?.dayItineraries ?? [])];
  return days
    .map(([index, { destinations }]) => `${index}${destinations!.map(({ name }) => name).join('')}`)
    .join();
}
const save = (hour: number, ...days: DayItinerary[]) =>
  tripCache.saveTrip(trip(hour, days, { styled_map_url: 'https://img/map.png' }), days, {
    images: new Map([photo.url, 'https://img/map.png'].map((url) => [url, `file:///${url}`])),
  });

beforeEach(() => save(1, withPhotos(day(1, 1, 'ab')), withPhotos(day(2, 1, 'cd'))));
afterEach(() => tripCache.clearAll());

test('a copy takes the days that are newer, and stays as old as its pictures', async () => {
  // The first day has gone, the second has come in its place, and one is new.
  const days = [day(2, 3, 'ec', { day_index: 1 }), day(3, 3, 'f', { day_index: 2 })];
  expect(await tripCache.takePlan(mine, { trip: trip(3, days, { no_of_days: 2 }) })).toBe(true);
  expect(await planned()).toBe('1ec,2f');
  const copy = await tripCache.getTrip(mine);
  expect(copy?.trip).toMatchObject({
    updated_at: at(1),
    no_of_days: 2,
    styled_map_url: 'file:///https://img/map.png',
    day_itineraries: days.map(({ id }) => ({ id })),
  });
  // Stop c was in day 2 before and keeps its picture; e is new to that day and has none.
  const [joined, kept] = copy!.dayItineraries.get(1)!.destinations!;
  expect(joined.photos_with_attribution).toBeUndefined();
  expect(kept.photos_with_attribution).toMatchObject([{ localPath: `file:///${photo.url}` }]);
});

test('a change of one’s own doesn’t leave the copy behind, and another phone’s does', async () => {
  const asOf = async () => (await tripCache.getTripCacheInfo(mine)).tripUpdatedAt;
  const hear = (hour: number, ...days: DayItinerary[]) =>
    tripCache.takePlan(mine, { trip: trip(hour, days) });
  await tripCache.updateDays(mine, () => [day(1, 2, 'ba')]);
  // Its text was written later.
  await hear(3, day(1, 3, 'ba'), day(2, 1, 'cd'));
  expect(await asOf()).toBe(at(3));
  // Day 2 loses stop d, which was not done here, so the plan moves on to hour 4 while
  // `knownUpdatedAt` stays at 3.
  await hear(4, day(1, 3, 'ba'), day(2, 4, 'c'));
  await tripCache.updateDays(mine, () => [day(1, 5, 'b')]);
  // The same stops as on the phone, but the copy was behind already, 4 against 3, and a change of
  // one's own can't make up for that.
  await hear(5, day(1, 5, 'b'), day(2, 4, 'c'));
  expect(await asOf()).toBe(at(3));
});

test.each<[string, Parameters<typeof tripCache.takePlan>[1]]>([
  ['that came late', { trip: trip(2, [day(1, 2, 'x')]), days: [day(2, 2, 'y')] }],
  ['of a trip that is planned anew', { trip: trip(5, [day(1, 5, 'x')], { state: 'planning' }) }],
  ['that lists no stops', { trip: null, days: [day(1, 5, '', { destinations: undefined })] }],
  ['about another trip', { trip: null, days: [day(9, 5, 'x')] }],
])('an answer %s changes nothing', async (_, news) => {
  await tripCache.takePlan(mine, { trip: trip(3, [day(1, 3, 'ba'), day(2, 3, 'c')]) });
  expect(await tripCache.takePlan(mine, news)).toBe(false);
  expect(await planned()).toBe('1ba,2c');
});

test('a download that asked before the days have changed doesn’t undo that', async () => {
  await tripCache.takePlan(mine, { days: [day(2, 3, 'e')] });
  await save(2, day(1, 2, 'abc'), day(2, 1, 'cd'));
  expect(await planned()).toBe('1abc,2e');
  await tripCache.takePlan(mine, { trip: trip(4, [day(3, 4, 'f', { day_index: 1 })]) });
  await save(3, day(1, 2, 'abc'), day(2, 3, 'e'));
  // The copy's plan of hour 4 is later than the download's 3, so its list of days counts, and days
  // 1 and 2 go.
  expect(await planned()).toBe('1f');
  expect((await tripCache.getTripData(mine))?.updated_at).toBe(at(3));
  await save(5, day(3, 4, 'f', { day_index: 1 }), day(4, 5, 'g', { day_index: 2 }));
  expect(await planned()).toBe('1f,2g');
});
