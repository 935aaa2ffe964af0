/*
 * Renders RoutePointsList and checks what a traveller meets: the rows and their labels, the day
 * that a press opens, the days that stay in sight on a long way, and where the signs for today and
 * tomorrow stand. The cases about days and dates share three days, and the dates are set around a
 * given today so that the second day falls on it.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock/clock';
import type { TimingAlert } from '@/records/timingAlert';
import { dateAfter } from '@/trips/facts/tripDates';
import { tripClock } from '@/trips/timing/tripClock';

import { RoutePointsList } from './RoutePointsList';

/**
 * The ids are 7, 8 and 9 for the indexes 0, 1 and 2, so an id taken for an index or a day number
 * is noticed.
 */
const days = ['Old town', 'Castle', 'Coast'].map((name, i) => ({ id: 7 + i, day_index: i, name }));

// Several points of one day become one row. Two points for three days give two rows in the order
// of the points, whereas a single point still gives a row for all three days.
test.each([
  ['several points a day', [7, 7, 8, 8, 9], ['Day 1: Old town', 'Day 2: Castle', 'Day 3: Coast']],
  ['points out of order', [9, 7], ['Day 3: Coast', 'Day 1: Old town']],
  ['days without a point', [8], ['Day 1: Old town', 'Day 2: Castle', 'Day 3: Coast']],
])('a way with %s lists each day once, and opens the day that it names', (_, ids, rows) => {
  const opened: unknown[] = [];
  render(
    <RoutePointsList
      route={ids.map((day_itinerary_id) => ({ day_itinerary_id }))}
      dayItineraries={days}
      onPointClick={(_index, point) => opened.push(point.day_itinerary_id)}
    />,
  );
  const buttons = screen.getAllByRole('button');
  expect(buttons.map((row) => row.props.accessibilityLabel)).toEqual(
    rows.map((row) => `Details for ${row}`),
  );
  buttons.forEach((row) => fireEvent.press(row));
  // The fifth sign of a row is its day number: "Day 3: Coast" gives 3, and 6 + 3 = 9 is the id of
  // that day.
  expect(opened).toEqual(rows.map((row) => 6 + Number(row[4])));
});

test('a day at a place of the traveller’s own shows its sign, and what it is near to', () => {
  // The own place lies 0.01 degrees of latitude further north on the same meridian, which is about
  // the 1.1 km looked for below.
  const castle = { stop_key: 'a', name: 'Castle', latitude: 38.7, longitude: -9.1 };
  const own = { stop_key: 'b', name: 'Our flat', stop_kind: 'custom', icon_key: 'home' };
  render(
    <RoutePointsList
      route={[{ ...own, latitude: 38.71, longitude: -9.1, day_itinerary_id: 7 }]}
      dayItineraries={[{ ...days[0], destinations: [castle] }]}
      onPointClick={() => undefined}
    />,
  );
  screen.getByRole('button', { name: /^Details for Day 1: .*, Pinned place, Our flat/ });
  screen.getByText(/^Our flat · 1.1 km north of/);
});

test('of a long way the days with an alert stay in sight', () => {
  const far = Array.from({ length: 12 }, (_, i) => ({ id: i, day_index: i, name: `Town ${i}` }));
  // The alert's day is matched with day_index, so 7 means Town 7, which is the eighth day.
  const closed = { issue: 'closed_on_day', day: 7, destination_name: 'Prado' } as const;
  const show = (alerts: TimingAlert[]) => (
    <RoutePointsList
      route={far.map(({ id }) => ({ day_itinerary_id: id }))}
      dayItineraries={far}
      timingAlerts={alerts}
      onPointClick={() => undefined}
    />
  );
  const { rerender } = render(show([]));
  expect(screen.queryByText(/Town 7/)).toBeNull();
  screen.getByRole('button', { name: /^Show \d more days$/ });
  // A rerender keeps the state of the list, so it is still folded, and only the alert can have
  // brought the day out.
  rerender(show([closed]));
  screen.getByText(/Town 7/);
  screen.getByText(/Prado/);
  // An alert brings out its own day and does not unfold its neighbours.
  expect(screen.queryByText(/Town 8/)).toBeNull();
});

/** A trip whose second day is today, with places in these time zones on each day. */
function expectTodayMarked(today: string, ...zones: string[][]): void {
  // Takes one list of zones for each of the three days; a list's order is the order of the day's
  // places.
  const dated = days.map((day, i) => ({
    ...day,
    destinations: zones[i].map((timezone, id) => ({ id, timezone })),
  }));
  render(
    <RoutePointsList
      route={days.map(({ id }) => ({ day_itinerary_id: id }))}
      dayItineraries={dated}
      tripType="user_trip"
      isOwner
      fromDate={dateAfter(today, -1)}
      toDate={dateAfter(today, 1)}
      onPointClick={() => undefined}
    />,
  );
  // The texts come in the order in which they are drawn. A sign stands in the first line of its
  // day, above the name, so "Today" right before "Castle" means that it belongs to Castle.
  const shown = screen.getAllByText(/^(Old town|Castle|Coast|Today|Tomorrow)$/);
  expect(shown.map(({ props }) => props.children)).toEqual([
    'Old town',
    'Today',
    'Castle',
    'Tomorrow',
    'Coast',
  ]);
}

// The two zones are 25 hours apart and so never share a date. A list that went by the date of the
// device would fail in at least one of them.
test.each(['Pacific/Kiritimati', 'Pacific/Pago_Pago'])(
  'today’s day is marked by the calendar of %s',
  (zone) => expectTodayMarked(tripClock(new Date(), zone).date, [zone], [zone], [zone]),
);

test('after a night flight the day on which it left is over, though not where it left', () => {
  setTimeZone('Asia/Tokyo');
  // At 08:30 in Tokyo it is 23:30 of the evening before in Lisbon. The first day is thus still
  // running where the flight left, but over in Tokyo, the last place of that day, and the second
  // day has to count as today.
  jest.spyOn(clock, 'today').mockReturnValue(new Date('2026-12-12T08:30+09:00'));
  expectTodayMarked('2026-12-12', ['Europe/Lisbon', 'Asia/Tokyo'], ['Asia/Tokyo'], ['Asia/Tokyo']);
});
