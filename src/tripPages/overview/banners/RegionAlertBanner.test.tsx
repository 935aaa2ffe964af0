import { fireEvent, render, screen } from '@testing-library/react-native';

import type { Overview } from '../overview.types';
import { RegionAlertBanner } from './RegionAlertBanner';

test('stops in doubt are named, three at first', () => {
  const destinations = ['Alfama', 'Belém', 'Chiado', 'Sintra', 'Cascais'].map((name, id) => ({
    id,
    day: id + 1,
    name,
    status: id === 3 ? 'needs_review' : 'correcting',
  }));
  const region_alert = { count: 5, correcting: 4, needs_review: 1, destinations };
  render(<RegionAlertBanner page={{ trip: { region_alert } } as Overview} />);
  screen.getByText(/correcting 4 of them\. Please check one yourself/);
  expect(screen.queryByText('Sintra')).toBeNull();
  fireEvent.press(screen.getByText('Show 2 more'));
  screen.getByText('Sintra');
  screen.getByText('Day 4 · Please check');
  fireEvent.press(screen.getByText('Hide this notice'));
  expect(screen.queryByText(/Places to check/)).toBeNull();
});
