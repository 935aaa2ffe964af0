import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { NavigationContext } from 'expo-router/react-navigation';
import { type ComponentProps, useState } from 'react';
import { Text } from 'react-native';

import { purchases } from '@/booking/payment/purchases';
import '@/core/ui/SheetPanel';
import { pushOnce } from '@/core/ui/pushOnce';
import { clock } from '@/platform/clock/clock';

import { flightResultsRoute } from '../criteria/flightResultsRoute';
import { publishSearchFormDates } from '../criteria/searchFormDates';
import type { SearchFormProps } from '../forms/searchForm.types';
import { AddItemSheet } from './AddItemSheet';

const flights = {
  start_location: 'LIS',
  end_location: 'FCO',
  start_date: '2099-03-05',
  end_date: '',
  adults: 3,
  children_ages: '',
  one_way: true,
};
jest.mock('@/core/ui/pushOnce', () => ({ pushOnce: jest.fn() }));
const MockForm = ({ address, onFound }: SearchFormProps) => (
  <Text onPress={() => onFound(flightResultsRoute(flights, { formId: 'form' }))}>
    {`Form ${address.origin ?? ''} ${address.departureDate ?? ''} ${address.noOfAdults ?? ''}`}
  </Text>
);
const mockViews = { Form: (props: SearchFormProps) => <MockForm {...props} /> };
jest.mock('./searchViews', () => ({
  get searchViews() {
    return { flights: mockViews, activities: mockViews };
  },
}));

let comeBack = () => {};
const navigation = {
  addListener: (event: string, listener: () => void) => {
    if (event === 'focus') comeBack = listener;
    return () => {};
  },
} as unknown as ComponentProps<typeof NavigationContext>['value'];

function Trip() {
  const [visible, setVisible] = useState(true);
  return (
    <NavigationContext value={navigation}>
      <Text onPress={() => setVisible(true)}>Open</Text>
      <AddItemSheet
        visible={visible}
        onClose={() => setVisible(false)}
        onReopen={() => setVisible(true)}
        address={{ noOfAdults: '2' }}
        forTrip={{ tripId: 7, dayId: 8 }}
      />
    </NavigationContext>
  );
}
const slideAway = () => act(() => clock.advance(1000));

test('results know the trip; only flights bring the form back, as it was left', async () => {
  render(<Trip />);
  fireEvent.press(await screen.findByRole('button', { name: 'Flights' }));
  fireEvent.press(await screen.findByText(/^Form/));
  await slideAway();
  expect(screen.queryByText(/^Form/)).toBeNull();
  expect(pushOnce).toHaveBeenLastCalledWith({
    pathname: '/search/flight-results',
    params: expect.objectContaining({ end_location: 'FCO', tripId: '7', dayId: '8' }),
  });
  publishSearchFormDates('form', { start_date: '2099-03-06', end_date: '' });
  act(() => comeBack());
  await screen.findByText('Form LIS 2099-03-06 3');

  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  await slideAway();
  fireEvent.press(screen.getByText('Open'));
  fireEvent.press(await screen.findByRole('button', { name: 'Activities' }));
  fireEvent.press(await screen.findByText(/^Form\s+2$/));
  await slideAway();
  act(() => comeBack());
  expect(screen.queryByText(/^Form/)).toBeNull();
});

test('who has bought flights isn’t asked to look for others', async () => {
  render(<Trip />);
  fireEvent.press(await screen.findByRole('button', { name: 'Flights' }));
  fireEvent.press(await screen.findByText(/^Form/));
  await slideAway();
  purchases.add();
  act(() => comeBack());
  expect(screen.queryByText(/^Form/)).toBeNull();
  fireEvent.press(screen.getByText('Open'));
  await screen.findByRole('button', { name: 'Activities' });
});
