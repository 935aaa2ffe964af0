import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import { setActive } from '@/platform/app/appState.node';
import type { TripCardPage } from '@/trips/cardPage.types';

import { TripTrackingsPanel } from './TripTrackingsPanel';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const pageOf = (trip: object) =>
  ({ trip, offline: false, reload: async () => {}, reveal: () => 0 }) as unknown as TripCardPage;

test('what is tracked no more, since it was booked, leaves the page', async () => {
  const flight = { id: 3, kind: 'flight', origin: 'Paris', destination: 'Lisbon' };
  const tracking = { ...flight, user_trip_preference_id: 6 };
  scriptBackend({
    'GET /price_trackings': [
      [200, { trackings: [tracking] }],
      [200, { trackings: [] }],
    ],
  });
  await priceTrackings.loadTrip(6);
  const trip = { id: 6, user_id: 1, from_date: '2099-01-01', price_trackings: [] };
  render(<TripTrackingsPanel page={pageOf(trip)} />);
  await screen.findByText(/^Add a flight or a stay/);
});

test('a trip that tells of a set-up alone has its trackings asked for', async () => {
  const flight = { id: 4, kind: 'flight', origin: 'Paris', destination: 'Rome' };
  scriptBackend({
    'GET /price_trackings': [200, { trackings: [{ ...flight, user_trip_preference_id: 7 }] }],
  });
  const tracking_setup = { run_id: 1, status: 'completed' };
  render(<TripTrackingsPanel page={pageOf({ id: 7, user_id: 1, tracking_setup })} />);
  await screen.findByRole('button', { name: 'Flights and stays' });
});

test('whoever looks at the page again sees the prices of now', async () => {
  const flight = { id: 11, kind: 'flight', origin: 'Paris', destination: 'Rome' };
  const at = (current_price: number) => {
    const tracking = { ...flight, current_price, currency: 'EUR', user_trip_preference_id: 11 };
    return [200, { trackings: [tracking] }] as const;
  };
  scriptBackend({ 'GET /price_trackings': [at(300), at(420)] });
  const tracking_setup = { run_id: 1, status: 'completed' };
  render(<TripTrackingsPanel page={pageOf({ id: 11, user_id: 1, tracking_setup })} />);
  await screen.findByText(/€300/);
  await act(async () => setActive(true));
  await screen.findByText(/€420/);
});

test('a flight that no airport is found for gets another destination', async () => {
  const poll_error = { code: 'airport_not_found', location: 'Erewhon' };
  const flight = { id: 5, kind: 'flight', origin: 'Paris', destination: 'Erewhon', poll_error };
  const trackings = [{ ...flight, current_price: null, user_trip_preference_id: 8 }];
  const answer = [200, { trackings }] as const;
  scriptBackend({ 'GET /price_trackings': [answer, answer, answer] });
  const tracking_setup = { run_id: 1, status: 'completed' };
  render(<TripTrackingsPanel page={pageOf({ id: 8, user_id: 1, tracking_setup })} />);
  fireEvent.press(await screen.findByText('Update destination'));
  await screen.findByDisplayValue('Erewhon');
});

test('a trip without trackings says what is missing for them, and asks for it', async () => {
  scriptBackend({});
  const search_criteria = { flight: { destination: 'Rome' }, stays: [{ city: 'Rome' }] };
  const trip = {
    id: 5,
    user_id: 1,
    from_date: '2099-01-01',
    price_trackings: [],
    tracking_setup: { run_id: 1, status: 'completed', search_criteria },
  };
  render(<TripTrackingsPanel page={pageOf(trip)} />);
  screen.getByText(/^No flight is tracked yet/);
  fireEvent.press(screen.getByText('Add departure city'));
  await screen.findByText('Where will you leave from?');
});

test('prices are looked for with the travelers that the trip has by now', async () => {
  const run = [200, { run: { id: 5, status: 'queued' } }] as const;
  const { calls } = scriptBackend({
    'POST /trip_concierge_runs': run,
    'GET /trip_concierge_runs/5': run,
  });
  const tracking_setup = { needs_input: true, origin: 'Paris' };
  const trip = { id: 9, user_id: 1, price_trackings: [], tracking_setup, no_of_adults: 2 };
  const { rerender } = render(<TripTrackingsPanel page={pageOf(trip)} />);
  fireEvent.press(screen.getByText('Track prices'));
  rerender(<TripTrackingsPanel page={pageOf({ ...trip, no_of_adults: 4 })} />);
  fireEvent.press(screen.getByRole('button', { name: 'Track prices' }));
  await screen.findByText(/^Finding flights/);
  expect(calls[0]).toMatchObject({ body: { adults: 4 } });
});
