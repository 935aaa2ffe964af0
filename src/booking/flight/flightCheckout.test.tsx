import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { tellBooked } from '../payment/whatBecame';
import { FlightCheckoutScreen } from './FlightCheckoutScreen';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const search = { start_location: 'LIS', end_location: 'LHR', start_date: '2030-01-20' };
const flights = [
  {
    id: 'dearer',
    source: 'DUFFEL',
    price: { total: 200, currency: 'EUR' },
    itineraries: [{ segments: [{ carrierCode: 'VA', number: '1' }] }],
  },
];

test('a child who is older than the search has said is priced anew before anybody pays', async () => {
  await session.signIn('token', { id: 1, is_admin: true, full_name: 'Ann Lee', email: 'a@b.c' });
  let answer = (_: readonly [number, object]) => {};
  const { calls, names } = scriptBackend({
    'GET /saved_passengers': [200, { passengers: [] }],
    'GET /flights/search': ['lost', new Promise((done) => (answer = done))],
    'POST /saved_passengers': [200, {}],
    'POST /flight_bookings': [422, { error: 'Sold out' }],
  });
  const address = { offerId: 'old', flightNumbers: 'VA1', amount: '100', currency: 'EUR' };
  const party = { adults: '1', childrenAges: '5', searchParams: JSON.stringify(search) };
  render(<FlightCheckoutScreen address={{ ...address, ...party }} />);
  const settle = () => act(() => clock.advance(0));
  const type = (field: string, position: number, text: string) =>
    fireEvent.changeText(screen.getAllByLabelText(field)[position], text);
  const pay = async (price: string) => {
    fireEvent.press(screen.getByRole('button', { name: `Pay ${price}` }));
    await settle();
  };
  await settle();
  type('First name', 1, 'Leo');
  type('Last name', 1, 'Lee');
  type('Email', 1, 'a@b.c');
  for (const position of [0, 1]) {
    type('Phone', position, '+351 912 345 678');
    fireEvent.press(screen.getAllByText('Male')[position]);
  }
  type('Date of birth', 0, '04/27/2019');
  type('Date of birth', 1, '04/27/2015');
  await pay('EUR 103.30');
  screen.getByText('At least one traveler has to be 18 or older.');
  expect(names()).toEqual(['GET /saved_passengers']);

  type('Date of birth', 0, '04/27/1990');
  await settle();
  screen.getByText('Traveler 2 · child, age 14');
  screen.getByText(/^Network connection failed/);

  await pay('EUR 103.30');
  type('First name', 1, 'Leon');
  answer([200, { flights }]);
  await settle();
  expect(names()).not.toContain('POST /flight_bookings');
  expect(calls.at(-1)!.url.searchParams.get('children_ages')).toBe('14');

  await pay('EUR 206.28');
  expect(calls.at(-1)!.body).toMatchObject({
    offer_id: 'dearer',
    passengers: [{ given_name: 'Ann' }, { given_name: 'Leon', born_on: '2015-04-27' }],
  });

  // They are kept for the next booking, also when this one is confirmed once the screen was left.
  fireEvent.press(screen.getAllByText('Save for next time')[0]);
  screen.unmount();
  const payment = { kind: 'flight', bookingId: 1, title: '', total: '', client_key: 'a' };
  tellBooked(payment as never, { id: 1, status: 'booked' } as never);
  await clock.advance(0);
  const kept = calls.filter(({ name }) => name === 'POST /saved_passengers');
  expect(kept.map(({ body }) => body)).toMatchObject([{ passenger: { given_name: 'Leon' } }]);
});
