import { render, screen } from '@testing-library/react-native';

import type { Trip } from '@/records/trip';

import type { Overview } from '../overview/overview.types';
import { LastSign } from './LastSign';

test('a call for help is seen, also when nobody knows whose or when', () => {
  const day = {
    id: 1,
    day_index: 1,
    recent_visited_location_sos: true,
    recent_visited_location: { latitude: 38.71, longitude: -9.14 },
  };
  const trip: Trip = { id: 5, day_itineraries: [day] };
  const pageOf = (more: Partial<Trip>) => ({ trip: { ...trip, ...more } }) as Overview;
  render(<LastSign page={pageOf({ created_by: 'Maya Lindqvist' })} />);
  screen.getByText('Maya Lindqvist · Called for help');
  screen.rerender(<LastSign page={pageOf({})} />);
  screen.getByText('Called for help');
});
