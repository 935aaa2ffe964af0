/*
 * Presses rows in the trip and destination pickers and checks which identifier reaches the
 * callback and which text tells similar rows apart. Each test renders its own modal with fresh
 * mocks and awaits the first row through a findBy query, since it may not be there right after
 * rendering. The queries that follow are synchronous.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { DestinationSelectionModal } from './DestinationSelectionModal';
import { TripSelectionModal } from './TripSelectionModal';

test('a trip is chosen by its id, with what tells it from the others', async () => {
  const choose = jest.fn();
  const trips = [
    { id: '7', name: 'Japan', region: 'Kyoto', no_of_days: 5, updated_at: '2026-03-04T10:00:00Z' },
    { id: '9', name: 'Japan', region: 'Tokyo', no_of_days: 1 },
  ];
  render(<TripSelectionModal visible trips={trips} onSelectTrip={choose} onClose={jest.fn()} />);
  expect(await screen.findByText(/Kyoto · 5 days · Updated Mar 4/)).toBeVisible();
  // This trip has no updated_at, so its label ends after the length, and a single day is written
  // without the plural.
  fireEvent.press(screen.getByRole('button', { name: 'Japan, Tokyo · 1 day' }), {});
  expect(choose).toHaveBeenCalledWith('9');
});

test('trips that read alike are told apart by their time', async () => {
  const twin = { name: 'Japan', region: 'Kyoto', no_of_days: 5 };
  // A time without a zone is parsed as local, so the row shows 09:05 in whatever zone the test
  // runs.
  const trips = ['09:05', '14:30'].map((time) => ({
    ...twin,
    id: time,
    updated_at: new Date(`2026-03-04T${time}`).toISOString(),
  }));
  render(<TripSelectionModal visible trips={trips} onSelectTrip={jest.fn()} onClose={jest.fn()} />);
  expect(await screen.findByText(/Updated Mar 4 · 09:05/)).toBeVisible();
  expect(screen.getByText(/Updated Mar 4 · 14:30/)).toBeVisible();
});

test('a place is chosen by its stop key, and one without stays where it is', async () => {
  const choose = jest.fn();
  const places = [
    { id: '42', name: 'Eiffel Tower', region: 'Paris' },
    { stop_key: 'c:5', name: 'Our café' },
    { id: 'x', name: 'Nowhere' },
  ];
  render(
    <DestinationSelectionModal
      visible
      destinations={places}
      onSelectDestination={choose}
      onClose={jest.fn()}
    />,
  );
  fireEvent.press(await screen.findByRole('button', { name: 'Eiffel Tower, Paris' }), {});
  fireEvent.press(screen.getByRole('button', { name: 'Our café' }), {});
  fireEvent.press(screen.getByText('Nowhere'), {});
  // The numeric id 42 becomes d:42, a stop_key passes unchanged, and the press on id x adds no
  // call.
  expect(choose.mock.calls).toEqual([['d:42'], ['c:5']]);
});
