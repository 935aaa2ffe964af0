/*
 * Checks the hours of a day whose stops are added, removed or moved. Days are planned for a fixed
 * today, a changed list of stops is timed and told again, and the headings in the resulting text
 * are compared. Each result carries its content along and can be changed once more, which is how
 * several tests show that undoing a change brings the former hours back.
 */
import type { DayItinerary, TripStop } from '../../../src/records/trip';
import { planTrip } from '../../testing/planTold';
import { allCities } from '../../planner/guide/places';
import { english } from '../../planner/words/tripWords';
import type { StoredDay } from '../trips';
import { inRows, rowOf, toldOn } from './dayEntries';
import { tellDay } from './tellDay';
import { retimed } from './timeInOrder';

type Day = DayItinerary & Pick<StoredDay, 'content'>;

/**
 * Throws when nothing could be planned, so that a failing query is not taken for a trip without
 * days.
 */
function planned(query: string): Day[] {
  const result = planTrip({ query, focusTags: [], today: '2027-01-05' });
  if (!('planned' in result)) throw new Error(query);
  const days = result.planned.chapters.flatMap((chapter) => chapter.days);
  return days.map((day) => {
    const stops: TripStop[] = day.destinations;
    // Numbers the stops 1, 2, 3 within their day. This has to come before inRows, since the
    // entries point to their stops by these numbers.
    for (const [at, stop] of stops.entries()) stop.trip_day_destination_id = at + 1;
    return { ...(day as unknown as DayItinerary), content: inRows(day.content, rowOf) };
  });
}

/**
 * A text without headings makes match return null, which becomes an empty list here.
 */
const headings = ({ details }: Pick<DayItinerary, 'details'>) =>
  (details!.match(/<strong>.*?<\/strong>/g) ?? []).map((text) => text.replace(/<.*?>/g, ''));

function withStops({ content, ...record }: Day, destinations: TripStop[]): Day {
  const before = { id: 1, tripId: 1, record, content, routePoint: {} } as StoredDay;
  const changed = { ...before, record: { ...record, destinations } };
  // What was told comes from the day before the change, so that retimed still knows the entries of
  // stops that have left, such as a restaurant whose meal stays behind.
  const after = tellDay(retimed(changed, toldOn(before), 6), {
    words: english,
    month: 6,
    people: 1,
  });
  return { ...after.record, content: after.content };
}

test.each([
  '5 days in Lisbon from 3 May 2027',
  '4 days in Tokyo with kids from 10 October 2027',
  '9 days in Italy from 3 May 2027',
  '2 days in San Francisco and 3 days in Seoul from 3 May 2027',
])('days that nobody has changed keep their hours: %s', (query) => {
  // Even an unchanged list goes through the whole retiming, so this fails as soon as the scheduler
  // and the planner disagree about a single hour.
  for (const day of planned(query))
    expect(headings(withStops(day, day.destinations!))).toEqual(headings(day));
});

/**
 * Row 99 lies beyond the numbers that planned hands out, so an added stop cannot be confused with
 * a planned one.
 */
const place = (name: string, latitude: number, longitude: number): TripStop => ({
  id: 1,
  stop_key: 'c:1',
  stop_kind: 'custom',
  trip_day_destination_id: 99,
  name,
  latitude,
  longitude,
});

test('a visit ends when its place closes, and is as long as before once there is time again', () => {
  const [day] = planned('4 days in Istanbul from 5 May 2027');
  const stops = day.destinations!;
  const kiosk = place('Kiosk', 41.01, 28.98);
  const fuller = withStops(day, stops.toSpliced(3, 0, kiosk));
  // The kiosk pushes the palace so late that closing time cuts the visit short. The entry keeps
  // the full length as `wanted`, from which the visit can grow again.
  expect(headings(fuller)).toContainEqual(expect.stringMatching(/–18:00 Topkapı Palace/));
  // Compared by name, because retiming returns new stop objects and the kiosk put in is no longer
  // the same one.
  const left = fuller.destinations!.filter(({ name }) => name !== kiosk.name);
  expect(headings(withStops(fuller, left))).toEqual(headings(day));
});

// What has been lunch may run until 900 plus its own minutes: a table of 90 minutes until 990,
// which is 16:30, if the place is open that long.
test('lunch gets late for a visit that joins before it, and stays lunch', () => {
  const day = planned('4 days in Istanbul from 3 May 2027')[2];
  const shop = place('Shop', 41.04, 29);
  for (const at of [0, 1, 2]) {
    const told = headings(withStops(day, day.destinations!.toSpliced(at, 0, shop)));
    // The whole filtered list is compared, so a second lunch or dinner would fail as well.
    expect(told.filter((entry) => /Lunch|Dinner/.test(entry))).toEqual([
      expect.stringContaining('Lunch at Karaköy Lokantası'),
      expect.stringMatching(/Dinner$/),
    ]);
  }
});

describe('a day in Lisbon', () => {
  // Planned once for all tests of this group. They change copies made by toSpliced, with and map,
  // so none of them sees the stops of another.
  const [, day] = planned('4 days in Lisbon from 3 May 2027');
  const stops = day.destinations!;

  test('a table that comes first waits for lunch, and the day for its evening meal', () => {
    const at = stops.findIndex(({ name }) => name === 'Bonjardim');
    // Bonjardim moves to the front. Although the day could begin earlier, the first hour is that
    // of the table.
    const [first, ...others] = headings(withStops(day, [stops[at], ...stops.toSpliced(at, 1)]));
    expect(first).toBe('12:00–13:30 Lunch at Bonjardim');
    expect(others.at(-1)).toMatch(/^(19|20):\d\d–\d\d:\d\d Dinner$/);
  });

  test('has dinner once, also where another table joins before it', () => {
    const { restaurants } = allCities().find(({ city }) => city === 'Lisbon')!;
    const { id, name, lat, lng } = restaurants.find((one) => one.name === 'Solar dos Presuntos')!;
    // The guide's id and key replace those of a custom stop, so that the restaurant counts as a
    // known place with opening hours.
    const table = { ...place(name, lat, lng), id, stop_key: `d:${id}`, stop_kind: undefined };
    const at = stops.findIndex((stop) => stop.name === 'Bonjardim');
    const told = headings(withStops(day, stops.toSpliced(at, 0, table)));
    // A table without a meal is given one only if nothing else that day has it. Bonjardim keeps
    // dinner, so the newcomer is told as a break.
    expect(told.slice(-2)).toEqual([
      expect.stringContaining('A break at Solar dos Presuntos'),
      expect.stringContaining('Dinner at Bonjardim'),
    ]);
  });

  test.each([
    ['a long visit', place('Oceanarium', 38.7635, -9.0937), /\d Oceanarium$/],
    ['a tower in another country, which gets no hour', place('Tower', 48.858, 2.294), /^Tower$/],
  ])('gets over %s', (_case, added, told) => {
    // Tried at the front, after the first stop and further on, as each place pushes other stops.
    for (const at of [0, 1, 3]) {
      const fuller = withStops(day, stops.toSpliced(at, 0, added));
      expect(headings(fuller)).toContainEqual(expect.stringMatching(told));
      const left = fuller.destinations!.filter(({ name }) => name !== added.name);
      expect(headings(withStops(fuller, left))).toEqual(headings(day));
    }
  });

  test('a long way to a stop is no free time', () => {
    const village = place('Village', 39.02, -9.42);
    const { details } = withStops(day, stops.toSpliced(1, 0, village));
    expect(details).toMatch(/\d Village</);
    // The stop does get an hour, but the paragraph right before it must not offer the time on the
    // road as free.
    expect(details).not.toMatch(/Free time until [\d:.]+<\/p><p><strong>[\d:–]+ Village</);
  });

  test('what the traveler has written stays, and the rest is arranged around it', () => {
    // 960 to 1005 are minutes after midnight, 16:00 to 16:45.
    const written = stops.map((stop, i) =>
      i === 1 ? { ...stop, visit: { from: 960, to: 1005, is_written: true } } : stop,
    );
    const before = { ...day, destinations: written };
    // Without the first stop the tower leads the list, yet it must not move up to the morning.
    // Stops with an hour of their own are scheduled apart from the order of the others.
    const after = withStops(before, written.slice(1));
    expect(headings(after)).toContain('16:00–16:45 Belém Tower');
    expect(after.destinations![0].visit).toMatchObject({ from: 960, is_written: true });
  });

  test.each<[string, Partial<TripStop>]>([
    ['written', { visit: { from: 660, to: 705, is_written: true } }],
    ['booked', { booking: { source: 'reservation', start_time: '11:00' } }],
  ])('an hour that is %s holds wherever its stop is moved', (_case, set) => {
    const tower = { ...stops[1], ...set };
    const before = withStops(day, stops.with(1, tower));
    const others = before.destinations!.toSpliced(1, 1);
    // Puts the tower at each index that the other stops have, also where the order contradicts its
    // hour.
    for (const at of others.keys()) {
      const moved = withStops(before, others.toSpliced(at, 0, before.destinations![1]));
      expect(moved.destinations![at]).toMatchObject({ ...set, visit: { from: 660 } });
      const told = headings(moved);
      expect(told).toContain('11:00–11:45 Belém Tower');
      // Hours are written with two digits, so sorting the headings as text sorts them by time: the
      // day is told by the clock, not in the order of the stops.
      expect(told).toEqual(told.toSorted());
      const row = ({ trip_day_destination_id: id }: TripStop) => id!;
      // The rows were numbered in planned order, so sorting by them undoes the move.
      const back = moved.destinations!.toSorted((one, other) => row(one) - row(other));
      expect(headings(withStops(moved, back))).toEqual(headings(before));
    }
  });
});

test('free time is told anew when a stop has left, and work still ends before the day begins', () => {
  const [, rome] = planned('4 days in Rome from 3 May 2027');
  const without = (day: Day, left: RegExp) =>
    withStops(
      day,
      day.destinations!.filter(({ name }) => !left.test(name!)),
    );
  const freeTimes = ({ details }: DayItinerary) => details!.match(/Free time until [\d:]+/g);
  const before = freeTimes(rome);
  const changed = without(rome, /Castel/);
  expect(freeTimes(changed)).toHaveLength(1);
  // Timing the changed day once more must not alter its free time.
  expect(freeTimes(withStops(changed, changed.destinations!))).toEqual(freeTimes(changed));
  expect(before).toHaveLength(1);

  const [working] = planned('Meetings Monday to Wednesday in London, then free time');
  // The pattern matches names that do not start with Soho or Strand, so only those that do remain.
  const evening = without(working, /^(?!Soho|Strand)/);
  expect(headings(evening)[0]).toMatch(/^1[89]:\d\d–/);
  expect(evening.details).toContain('for your work');
});
