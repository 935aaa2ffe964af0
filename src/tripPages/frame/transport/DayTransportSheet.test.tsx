/*
 * Runs the sheet against a scripted backend that first refuses a choice and then accepts the same
 * one. It follows the choice through the request to `recentTrips`, where other pages would hear of
 * it.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import type { DayItinerary, Trip } from '@/records/trip';
import { recentTrips } from '@/trips/open/recentTrips';

import { DayTransportSheet } from './DayTransportSheet';

const PATH = 'PATCH /user_day_itineraries/70/update_transportation_mode';
/**
 * Without a `day_index` the cached copy of the trip is left alone, and only the listeners are
 * told.
 */
const day: DayItinerary = { id: 70, transportation_mode: 'walking' };
const trip: Trip = { id: 7, type: 'user_trip', day_itineraries: [day] };

test('a chosen way to get around reaches every page of the trip, a refused one none', async () => {
  const train = { transportation_mode: 'train', transportation_mode_icon: '🚆' };
  // The answers are used in turn: the first press gets the 422, the second the 200.
  const { calls } = scriptBackend({
    [PATH]: [
      [422, { error: 'No trains here' }],
      [200, { ...train, transportation_mode_locked: true }],
    ],
  });
  const heard = jest.fn();
  const stop = recentTrips.onChange(() => ({ id: 7, type: 'user_trip' }), heard);
  render(<DayTransportSheet trip={trip} day={day} visible onClose={() => undefined} />);

  fireEvent.press(await screen.findByRole('radio', { name: 'Train' }));
  await screen.findByText('No trains here');
  expect(heard).not.toHaveBeenCalled();

  // The same row can be pressed again, since a failure also ends the waiting.
  fireEvent.press(screen.getByRole('radio', { name: 'Train' }));
  // While the backend is asked, there is no second choice.
  fireEvent.press(screen.getByRole('button', { name: 'Auto (detect)' }));
  await waitFor(() => expect(heard).toHaveBeenCalled());
  // The backend's answer carries no id; `setDayTransport` adds that of the day.
  const changed = { id: 70, ...train, transportation_mode_locked: true };
  expect(heard.mock.calls).toEqual([[{ day: changed }]]);
  // Two requests for the train and none for "auto": the press during the wait was dropped.
  expect(calls.map(({ body }) => body)).toEqual([
    { transportation_mode: 'train' },
    { transportation_mode: 'train' },
  ]);
  expect(screen.queryByText('No trains here')).toBeNull();
  stop();
});
