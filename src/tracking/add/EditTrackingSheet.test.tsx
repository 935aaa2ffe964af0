/*
 * Plays changes of trackings through the whole sheet against a scripted backend. The first test
 * holds answers back until the sheet has moved on to another tracking. The second takes a flight
 * to another day, through a save that fails and one that succeeds. Where a route is given several
 * replies, they answer its calls in order.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';
import type { FlightTracking, HotelTracking } from '@/records/priceTracking';

import { EditTrackingSheet } from './EditTrackingSheet';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const none = { 'GET /hotels/date_prices': [200, { dates: [], complete: true }] as const };
/**
 * The hotel id is built from the number, so a mix-up between the two stays shows up: 7 gives 'h7'
 * and 8 gives 'h8'.
 */
const stay = (id: number, destination: string, day: string) =>
  ({
    id,
    kind: 'hotel',
    hotel_id: `h${id}`,
    hotel_name: `Hotel ${destination}`,
    destination,
    checkin: `2099-03-${day}`,
    checkout: '2099-03-31',
    rooms: 1,
    adults: 2,
    children_ages: [],
    room_name: 'Suite',
    board: '',
    currency: 'EUR',
    current_price: 900,
  }) as HotelTracking;
const [rome, lisbon] = [stay(7, 'Rome', '10'), stay(8, 'Lisbon', '20')];
const found = (id: string, total: number) => ({
  hotelId: id,
  name: `Found ${id}`,
  offers: [{ id, price: { total, currency: 'EUR' } }],
});

/**
 * A promise that the test settles by hand. Its executor runs at once, so the real resolver is in
 * place before this returns, and act lets React finish the updates that the answer sets off.
 */
function later<T>() {
  let answer: (value: T) => void = () => {};
  const promise = new Promise<T>((done) => (answer = done));
  return { promise, answer: (value: T) => act(async () => answer(value)) };
}
type Reply = readonly [number, unknown];

beforeEach(() => session.store.setState({ user: { id: 1 } }));

test('what was asked for one tracking never reaches the form of another', async () => {
  // The search belongs to Rome and the change to Lisbon. Each is answered only after the sheet has
  // gone on to the other tracking.
  const [search, change] = [later<Reply>(), later<Reply>()];
  const { calls } = scriptBackend({
    ...none,
    'GET /hotels/search': [search.promise, [200, { hotels: [found('h1', 500), found('h8', 600)] }]],
    'GET /hotels/details': [
      200,
      { hotel: { rooms: [{ name: 'Twin', board: 'Breakfast', price: '700', currency: 'USD' }] } },
    ],
    'PATCH /price_trackings/8': change.promise,
  });
  const close = jest.fn();
  // The host for dialogs stands beside the sheet, so that a notice would be rendered in the same
  // tree.
  const sheet = (tracking: HotelTracking) => (
    <>
      <EditTrackingSheet tracking={tracking} onClose={close} />
      <DialogHost />
    </>
  );
  const { rerender } = render(sheet(rome));
  fireEvent.press(await screen.findByText('Search Hotels'));
  await screen.findByText('Hotels in Rome');

  // Another id means another key in the sheet, so Rome's form is dropped while its search is still
  // open.
  rerender(sheet(lisbon));
  await search.answer([200, { hotels: [found('h7', 100)] }]);
  expect(screen.queryByText('Found h7')).toBeNull();
  fireEvent.press(screen.getByText('Search Hotels'));
  // The hotel of the tracking comes first, though another costs less.
  const hotels = await screen.findAllByText(/^Found/);
  // The found 'h8' has the hotel_id of the Lisbon tracking, which is what isWanted compares; it
  // leads at 600 before 'h1' at 500.
  expect(hotels.map(({ props }) => props.children)).toEqual(['Found h8', 'Found h1']);
  fireEvent.press(screen.getByLabelText('See rooms: Found h8'));
  const room = await screen.findByLabelText('Track this: Twin, Breakfast');
  await act(async () => fireEvent.press(room));
  // Place and day come from the Lisbon tracking, but price and currency come from the room: the
  // text '700' is sent as the number 700, in USD instead of EUR.
  expect(calls.at(-1)).toMatchObject({
    name: 'PATCH /price_trackings/8',
    body: {
      destination: 'Lisbon',
      checkin: '2099-03-20',
      hotel_id: 'h8',
      room_name: 'Twin',
      board: 'Breakfast',
      initial_price: 700,
      currency: 'USD',
    },
  });

  // The save for Lisbon is still open here. Its answer must not close the sheet, which shows Rome
  // by then.
  rerender(sheet(rome));
  await change.answer([200, { tracking: lisbon }]);
  expect(close).not.toHaveBeenCalled();
  // Throws if the button is missing, so this also checks that Rome's form is there to be used.
  screen.getByText('Search Hotels');
});

test('a flight moves to another day with the price of that day, in its own cabin', async () => {
  const flight = {
    id: 9,
    kind: 'flight',
    origin: 'London',
    destination: 'Rome',
    one_way: true,
    adults: 2,
    depart_date: '2099-03-05',
    children_ages: [],
    cabin_class: 'BUSINESS',
    flight_numbers: ['BA1'],
    currency: 'EUR',
    current_price: 900,
  } as unknown as FlightTracking;
  const offer = (number: string, total: number) => ({
    id: number,
    price: { total, currency: 'EUR' },
    itineraries: [
      {
        duration: 'PT2H',
        segments: [
          {
            carrierCode: 'BA',
            number,
            duration: 'PT2H',
            departure: { iataCode: 'LHR', at: '2099-03-06T10:00:00' },
            arrival: { iataCode: 'FCO', at: '2099-03-06T13:00:00' },
          },
        ],
      },
    ],
  });
  // The searches give BA 1 at 900 and then BA 2 at 400, the price the strip has for 6 March. The
  // first save is refused and the second goes through.
  const { calls } = scriptBackend({
    'GET /flights/date_prices': [
      200,
      {
        dates: [{ date: '2099-03-06', status: 'ready', price: 400, currency: 'EUR', search: {} }],
        complete: true,
      },
    ],
    'GET /flights/search': [
      [200, { flights: [offer('1', 900)] }],
      [200, { flights: [offer('2', 400)] }],
    ],
    'PATCH /price_trackings/9': [
      [500, { error: 'Not today' }],
      [200, { tracking: flight }],
    ],
  });
  const close = jest.fn();
  render(
    <>
      <EditTrackingSheet tracking={flight} onClose={close} />
      <DialogHost />
    </>,
  );
  await screen.findByText('Tracking: BA1');
  fireEvent.press(screen.getByText('Search Flights'));
  await screen.findByLabelText('Track this: BA 1');
  // Picking the day starts the second search, so the test waits for BA 2 before it tracks
  // anything.
  fireEvent.press(await screen.findByTestId('date-strip-cell-2099-03-06'));
  await screen.findByLabelText('Track this: BA 2');
  fireEvent.press(screen.getByLabelText('Track cheapest: London → Rome'));
  await screen.findByText('Could not save the changes');
  // A refused save leaves the sheet open, which is what makes the second try below possible.
  expect(close).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('OK'));
  await act(async () => fireEvent.press(screen.getByLabelText('Track cheapest: London → Rome')));
  expect(close).toHaveBeenCalled();
  const searches = calls.filter(({ name }) => name === 'GET /flights/search');
  // The cabin has to survive the change of day, so both searches are checked.
  expect(searches.map(({ url }) => url.searchParams.get('cabin_class'))).toEqual([
    'BUSINESS',
    'BUSINESS',
  ]);
  // Tracking the cheapest drops the pin on BA1, hence the empty list. The price is the 400 of the
  // new day, not the 900 the tracking had, and a one-way flight sends null as its return.
  expect(calls.at(-1)!.body).toMatchObject({
    depart_date: '2099-03-06',
    return_date: null,
    cabin_class: 'BUSINESS',
    flight_numbers: [],
    initial_price: 400,
  });
});
