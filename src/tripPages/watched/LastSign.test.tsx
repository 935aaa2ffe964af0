/*
 * Renders LastSign with hand-made trips and checks what it leaves out when something isn't known,
 * and that its count of the time follows the clock. The pages hold nothing but a trip, as that is
 * all the component reads from them.
 */
import { act, render, screen } from '@testing-library/react-native';

import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import type { Trip } from '@/records/trip';

import type { Overview } from '../overview/overview.types';
import { LastSign } from './LastSign';

/**
 * It has a place but no time of the sign, so the tests that use it as it stands get no "ago".
 */
const day = {
  id: 1,
  day_index: 1,
  recent_visited_location_sos: true,
  recent_visited_location: { latitude: 38.71, longitude: -9.14 },
};

test('a call for help is seen, also when nobody knows whose or when', () => {
  const trip: Trip = { id: 5, day_itineraries: [day] };
  const pageOf = (more: Partial<Trip>) => ({ trip: { ...trip, ...more } }) as Overview;
  render(<LastSign page={pageOf({ created_by: 'Maya Lindqvist' })} />);
  screen.getByText('Maya Lindqvist · Called for help');
  screen.rerender(<LastSign page={pageOf({})} />);
  screen.getByText('Called for help');
});

test('whoever looks again after a night is not told that the sign came just now', () => {
  const at = clock.now();
  const heard = { ...day, recent_visited_location_updated_at: new Date(at).toISOString() };
  render(<LastSign page={{ trip: { id: 5, day_itineraries: [heard] } } as unknown as Overview} />);
  screen.getByText('just now');
  // Only the time jumps, by nine hours of 3,600,000 ms, and no timer fires, as on a phone that
  // slept. Coming back to the app has to be enough for a new count.
  jest.spyOn(Date, 'now').mockReturnValue(at + 9 * 3_600_000);
  act(() => setActive(true));
  screen.getByText('9 hours ago');
});

test('as long as no day has a place, nobody is said to have been heard of', () => {
  // The object is there but its coordinates are null, which must not pass for a sign.
  const recent_visited_location = { latitude: null, longitude: null };
  const trip = { id: 5, day_itineraries: [{ id: 1, recent_visited_location }] };
  render(<LastSign page={{ trip } as unknown as Overview} />);
  expect(screen.toJSON()).toBeNull();
});
