import { fireEvent, render, screen } from '@testing-library/react-native';

import type { TimingAlert } from '@/records/timingAlert';
import { dateAfter } from '@/trips/facts/tripDates';
import { tripClock } from '@/trips/timing/tripClock';

import { RoutePointsList } from './RoutePointsList';

const days = ['Old town', 'Castle', 'Coast'].map((name, i) => ({ id: 7 + i, day_index: i, name }));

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
  expect(opened).toEqual(rows.map((row) => 6 + Number(row[4])));
});

test('a day at a place of the traveller’s own shows its sign, and what it is near to', () => {
  const castle = { stop_key: 'a', name: 'Castle', latitude: 38.7, longitude: -9.1 };
  const own = { stop_key: 'b', name: 'Our flat', stop_kind: 'custom', icon_key: 'home' };
  render(
    <RoutePointsList
      route={[{ ...own, latitude: 38.71, longitude: -9.1, day_itinerary_id: 7 }]}
      dayItineraries={[{ ...days[0], destinations: [castle] }]}
      onPointClick={() => undefined}
    />,
  );
  screen.getByLabelText('Pinned place');
  screen.getByText(/^Our flat · 1.1 km north of/);
});

test('of a long way the days with an alert stay in sight', () => {
  const far = Array.from({ length: 12 }, (_, i) => ({ id: i, day_index: i, name: `Town ${i}` }));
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
  rerender(show([closed]));
  screen.getByText(/Town 7/);
  screen.getByText(/Prado/);
  expect(screen.queryByText(/Town 8/)).toBeNull();
});

test.each(['Pacific/Kiritimati', 'Pacific/Pago_Pago'])(
  'today’s day is marked by the calendar of %s',
  (timezone) => {
    const today = tripClock(new Date(), timezone).date;
    const dated = days.map((day) => ({ ...day, destinations: [{ id: 1, timezone }] }));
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
    const shown = screen.getAllByText(/^(Old town|Castle|Coast|Today|Tomorrow)$/);
    expect(shown.map(({ props }) => props.children)).toEqual([
      'Old town',
      'Today',
      'Castle',
      'Tomorrow',
      'Coast',
    ]);
  },
);
