import { render, screen } from '@testing-library/react-native';

import { Text } from '@/core/ui/Text';
import type { AddItemSheetProps } from '@/search/tab/AddItemSheet';

import type { DayPage } from '../day.types';
import { HotelSearch } from './HotelSearch';

const MockSheet = ({ address }: AddItemSheetProps) => (
  <>
    <Text>{`${address.destination} at ${address.latitude}, ${address.longitude}`}</Text>
    <Text>{`${address.checkInDate} to ${address.checkOutDate}`}</Text>
  </>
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

test('every search for hotels from a day is for all nights of its stay', async () => {
  const stay = { kind: 'hotel', place_key: 'a' };
  const days = [0, 1].map((index) => ({ ...day, id: 7 + index, day_index: index, stay }));
  const trip = { id: 1, from_date: '2099-06-01', day_itineraries: days };
  const place = { date: '2099-06-01' };
  const page = { day: days[0], trip, place, today: '2099-05-01' } as unknown as DayPage;
  render(<HotelSearch page={page} area={null} visible onClose={() => {}} />);
  await screen.findByText('2099-06-01 to 2099-06-03');
});
