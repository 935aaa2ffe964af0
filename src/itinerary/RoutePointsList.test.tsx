import { fireEvent, render, screen } from '@testing-library/react-native';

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
