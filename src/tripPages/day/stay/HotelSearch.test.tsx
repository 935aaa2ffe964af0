import { render, screen } from '@testing-library/react-native';

import { Text } from '@/core/ui/Text';
import type { AddItemSheetProps } from '@/search/tab/AddItemSheet';

import type { DayPage } from '../day.types';
import { HotelSearch } from './HotelSearch';

const MockSheet = ({ address }: AddItemSheetProps) => (
  <Text>{`${address.destination} at ${address.latitude}, ${address.longitude}`}</Text>
);
jest.mock('@/search/tab/AddItemSheet', () => ({
  AddItemSheet: (props: AddItemSheetProps) => <MockSheet {...props} />,
}));

const day = {
  id: 7,
  day_index: 0,
  destinations: [{ name: 'Pena', city: 'Sintra', latitude: 38.79, longitude: -9.39 }],
  location_for_sleep: { name: 'Lisbon', latitude: 38.72, longitude: -9.14 },
};

test('hotels are looked for where the night is, not where most of the day was', async () => {
  const page = { day, trip: null, today: '2099-06-01' } as unknown as DayPage;
  render(<HotelSearch page={page} area="Lisbon" visible onClose={() => {}} />);
  await screen.findByText('Lisbon at 38.72, -9.14');
});
