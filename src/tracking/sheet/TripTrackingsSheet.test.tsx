import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';

import { TripTrackingsSheet } from './TripTrackingsSheet';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const stay = { city: 'Porto', checkin: '2099-03-05', checkout: '2099-03-08' };
const offers = [{ id: 'a', price: { total: 300, currency: 'EUR' } }];

test('a hotel of the trip is tracked for its nights and its people, and the trip hears of it', async () => {
  session.store.setState({ user: { id: 1 }, token: 'token' });
  const tracking = { id: 8, kind: 'hotel', hotel_name: 'Ritz', user_trip_preference_id: 5 };
  const { calls } = scriptBackend({
    'GET /price_trackings': [
      'lost',
      [200, { trackings: [], trip_context: { stays: [stay], no_of_adults: 3 } }],
    ],
    'GET /hotels/search': [200, { hotels: [{ hotelId: 'r', name: 'Ritz', offers }] }],
    'GET /hotels/date_prices': [200, { dates: [], complete: true }],
    'POST /price_trackings': [201, { tracking: { ...tracking, ...stay } }],
  });
  const hear = jest.fn();
  render(
    <>
      <TripTrackingsSheet
        visible
        trip={{ id: 5 }}
        initialAction={{ type: 'add', kind: 'hotel' }}
        onTrackingsChanged={hear}
        onClose={() => {}}
      />
      <DialogHost />
    </>,
  );
  fireEvent.press(await screen.findByText('Try again'));
  fireEvent.press(await screen.findByText('Search Hotels'));
  const track = await screen.findByLabelText('Track cheapest room: Ritz');
  await act(async () => fireEvent.press(track));
  expect(calls.at(-1)!.body).toMatchObject({
    destination: 'Porto',
    checkin: stay.checkin,
    checkout: stay.checkout,
    user_trip_preference_id: 5,
    adults: 3,
    initial_price: 300,
  });
  expect(hear).toHaveBeenLastCalledWith([expect.objectContaining({ id: 8, label: 'Ritz' })]);
  await screen.findByText('Now tracking this hotel');
});

test('a stay moves to another of the trip, and the flight home to where the traveller is', async () => {
  session.store.setState({ user: { id: 1 }, token: 'token' });
  const next = { city: 'Faro', checkin: '2099-03-08', checkout: '2099-03-12' };
  const home = { id: 9, kind: 'flight', origin: 'Faro', destination: 'Paris', one_way: true };
  const room = { id: 8, kind: 'hotel', hotel_name: 'Ritz', destination: 'Porto', ...stay };
  const trip_context = { stays: [stay, next], arrival_city: 'Porto', departure_city: 'Faro' };
  const trackings = [home, room].map((one) => ({ ...one, user_trip_preference_id: 5 }));
  const answer = [200, { trackings, trip_context }] as const;
  scriptBackend({ 'GET /price_trackings': [answer, answer] });
  const open = (id: number) =>
    render(
      <TripTrackingsSheet
        visible
        trip={{ id: 5 }}
        initialAction={{ type: 'edit', id }}
        onClose={() => {}}
      />,
    );
  open(room.id);
  fireEvent.press(await screen.findByRole('radio', { name: /^Faro/ }));
  screen.getByDisplayValue('Faro');
  screen.unmount();

  open(home.id);
  const destination = await screen.findByDisplayValue('Paris');
  fireEvent.changeText(destination, '');
  fireEvent(destination, 'focus');
  await screen.findByText('Current location');
});
