/*
 * Tests the bookings list from the scripted backend up to what is on the screen, and mergeBookings
 * by itself. A script maps each request to its answer, or to a list of answers used in turn, where
 * 'lost' is a request that fails on the network. Most screen tests sign in first, since a guest's
 * list is empty without asking. Those that open a dialog also render DialogHost, where the
 * questions and notices appear.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { FlightBooking, HotelBooking } from '@/records/booking';
import { localToday } from '@/trips/facts/tripDates';

import { BookingsListScreen } from './BookingsListScreen';
import { mergeBookings } from './bookingRows';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

/**
 * The route is a list of airports, and each neighbouring pair becomes a slice a day after the one
 * before: LIS, LHR, LIS gives LIS to LHR on May 1 and LHR to LIS on May 2. No route gives no
 * slices. The id is also the day of creation, so a higher one is newer; it has to stay a single
 * digit to make a valid date.
 */
const flight = (id: number, ...route: string[]): FlightBooking => ({
  id,
  status: 'booked',
  currency: 'EUR',
  total_amount: 103.3,
  created_at: `2030-01-0${id}`,
  offer_summary: {
    slices: route.slice(1).map((destination, i) => ({
      origin: route[i],
      destination,
      departing_at: `2030-05-0${i + 1}T09:00`,
    })),
  },
});
/**
 * The overrides are laid on top one level deep: a hotel_summary passed here replaces the whole
 * default one, dates included.
 */
const hotel = (id: number, more: Partial<HotelBooking> = {}): HotelBooking => ({
  id,
  status: 'booked',
  currency: 'EUR',
  total_amount: 200,
  created_at: `2030-01-0${id}`,
  hotel_summary: { name: 'York House', checkin: '2030-05-01', checkout: '2030-05-04' },
  ...more,
});

// A change of planes in MAD leaves just the ends, with no way back. A route that ends where it
// began is a return: its title names the far end, and its last departure is the date back. Without
// slices the title is empty.
test.each([
  [['LIS', 'MAD', 'LHR'], 'LIS → LHR', undefined],
  [['LIS', 'LHR', 'LIS'], 'LIS → LHR', '2030-05-02'],
  [[], '', undefined],
])('a flight by way of %j leads %s, and back on %s', (route, title, to) => {
  const [row] = mergeBookings([flight(1, ...route)], []);
  expect(row).toMatchObject({ title });
  expect(row.to).toBe(to);
});

test('whatever took money is listed, the newest first', () => {
  const states = ['pending_payment', 'paid', 'failed', 'cancelled'] as const;
  // The index shifts the ids to 2 through 5, so the hotels are created on January 2 to 5, in the
  // order of the states.
  const hotels = states.map((status, i) => hotel(i + 2, { status }));
  const rows = mergeBookings([flight(1), flight(4)], hotels);
  // Ids 2 and 5 would be the oldest and newest hotel, but 2 is still pending payment and 4 as a
  // hotel has failed, so both drop out. The "4 booked" left here is the flight.
  expect(rows.map(({ id, status }) => `${id} ${status}`)).toEqual([
    '5 cancelled',
    '4 booked',
    '3 paid',
    '1 booked',
  ]);
});

const FLIGHTS = 'GET /flight_bookings';
const HOTELS = 'GET /hotel_bookings';
const CANCEL = 'POST /hotel_bookings/2/cancel';
/**
 * The booking as the backend tells it after the cancellation, with 190 of the 200 paid given back.
 */
const cancelled = hotel(2, { status: 'cancelled', refund_amount: 190 });

async function press(name: RegExp | string) {
  // A question lies over the list, and its buttons come last.
  fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!);
  // Moves the test clock on, inside act, so that the answers and timers a press sets off have
  // reached the screen before the next line looks at it.
  await act(() => clock.advance(500));
}
/**
 * The first press opens the question from the card, whose button carries the title; the second
 * confirms it in the dialog.
 */
async function cancel() {
  await press('Cancel booking: York House');
  await press('Cancel booking');
}

test('what can’t be loaded hides nothing, what was only paid is booked, and a cancellation is told as it went', async () => {
  await session.signIn('token', { id: 1 });
  // The hotels are asked for four times: on opening, on "Try again", and once after each failed
  // cancellation to see how the booking stands. The third answer still says booked, so the refusal
  // is told; the fourth says cancelled, so the lost answer counts as a success.
  scriptBackend({
    [FLIGHTS]: ['lost', [200, { bookings: [{ ...flight(1, 'LIS', 'LHR'), status: 'paid' }] }]],
    'POST /flight_bookings/1/confirm': [200, { booking: flight(1, 'LIS', 'LHR') }],
    [HOTELS]: [
      [200, { bookings: [hotel(2)] }],
      [200, { bookings: [hotel(2)] }],
      [200, { bookings: [hotel(2)] }],
      [200, { bookings: [cancelled] }],
    ],
    [CANCEL]: [[422, { error: 'Too late to cancel' }], 'lost'],
  });
  render(
    <>
      <BookingsListScreen />
      <DialogHost />
    </>,
  );
  // The hotels are there although the flights failed, and the error is told beside them.
  await screen.findByText('York House');
  screen.getByText(/^Network connection failed/);
  expect(screen.queryByText('No bookings yet')).toBeNull();
  await press('Try again');
  // The retry brings a flight that was only paid, and the list confirms it before showing it,
  // which is why two rows read "Booked" further down.
  screen.getByText('LIS → LHR');
  screen.getByText('EUR 103.30');

  await cancel();
  screen.getByText('Too late to cancel');
  await press('OK');
  // A refused cancellation leaves both the flight and the hotel as they were.
  expect(screen.getAllByText('Booked')).toHaveLength(2);

  // The booking is cancelled, and only the answer is lost.
  await cancel();
  screen.getByText('Canceled');
  screen.getByText('EUR 190.00');
  // Only a booked row can be cancelled, so the button goes together with the old status.
  expect(screen.queryByRole('button', { name: /York House/ })).toBeNull();
  expect(screen.queryByText(/^Network/)).toBeNull();
});

// Each row holds the refundable flag, the terms on the card and the words in the question. Where
// the hotel hasn't said, the card shows no terms, yet the question still says that it depends on
// them.
test.each([
  [false, 'Non-refundable', /you get nothing back of EUR 1728.15/],
  [true, 'Refundable', /you get your money back, less any fees/],
  [undefined, null, /depends on the hotel’s terms/],
])('before a room with refundable: %s is cancelled, it is said what comes back', async (...row) => {
  const [refundable, terms, said] = row;
  await session.signIn('token', { id: 1 });
  const room = hotel(2, {
    refundable,
    total_amount: 1728.15,
    hotel_confirmation_code: 'QX7B2K',
  });
  scriptBackend({ [FLIGHTS]: [200, { bookings: [] }], [HOTELS]: [200, { bookings: [room] }] });
  render(
    <>
      <BookingsListScreen />
      <DialogHost />
    </>,
  );
  await screen.findByText('York House');
  // The pattern fits both "Refundable" and "Non-refundable"; null stands for a card with neither.
  expect(screen.queryByText(/refundable$/i)?.props.children ?? null).toBe(terms);
  await press('Cancel booking: York House');
  screen.getByText(said);
  // The lines of the message are matched with spaces between them, because the query folds line
  // breaks into single spaces. This also checks their order: title, reference, refund.
  screen.getByText(/^York House Reference QX7B2K /);
  await press('Keep booking');
});

test('a flight tells its numbers and hours, and a stay who sleeps where and what they get', async () => {
  await session.signIn('token', { id: 1 });
  const segment = (number: string, from: string, leaves: string, to: string, arrives: string) => ({
    carrierCode: 'VA',
    number,
    duration: '',
    departure: { iataCode: from, at: leaves },
    arrival: { iataCode: to, at: arrives },
  });
  // The second flight leaves on the same day as the first, so it gets no date of its own, though
  // it lands a day later and shows "+1". The third leaves on May 3 and gets one.
  const segments = [
    segment('1', 'LIS', '2030-05-01T18:10:00+01:00', 'LHR', '2030-05-01T20:50:00+01:00'),
    segment('2', 'LHR', '2030-05-01T22:15:00+01:00', 'BKK', '2030-05-02T16:35:00+07:00'),
    segment('3', 'BKK', '2030-05-03T00:05:00+07:00', 'HKT', '2030-05-03T01:30:00+07:00'),
  ];
  const party = [{ adults: 2, children: [5] }];
  // Without check-in and check-out there is no line of dates, so the card's facts are exactly the
  // two lines looked for below.
  const hotel_summary = { name: 'York House', room: 'Double room', board: 'Breakfast', party };
  scriptBackend({
    [FLIGHTS]: [200, { bookings: [{ ...flight(1), itineraries: [{ duration: '', segments }] }] }],
    [HOTELS]: [200, { bookings: [hotel(2, { hotel_summary })] }],
  });
  render(<BookingsListScreen />);
  await screen.findByText('1 room · 2 adults, 1 kid\nDouble room · Breakfast');
  // Gathers dates, flight numbers and hours in the order they stand on the screen. The flight has
  // no slices, so its title adds no arrow to the findings.
  const told = screen.getAllByText(/VA|→|^\w{3}, /).map(({ props }) => String(props.children));
  expect(told).toEqual([
    ...['Wed, May 1, 2030', 'VA\u00a01', 'LIS 18:10 → LHR 20:50'],
    ...['VA\u00a02', 'LHR 22:15 → BKK 16:35 +1'],
    ...['Fri, May 3, 2030', 'VA\u00a03', 'BKK 00:05 → HKT 01:30'],
  ]);
});

test('bookings that were seen are there without a network, and news come with it', async () => {
  await session.signIn('token', { id: 1 });
  const answers = (name: string) => {
    const hotel_summary = { name };
    return {
      [FLIGHTS]: [200, { bookings: [flight(1, 'LIS', 'LHR')] }],
      [HOTELS]: [200, { bookings: [hotel(2, { hotel_summary })] }],
    } as const;
  };
  scriptBackend(answers('York House'));
  render(<BookingsListScreen />);
  await screen.findByText('York House');
  // Gives the list time to be stored before the screen goes; the second visit has nothing else to
  // show.
  await act(() => clock.advance(500));
  screen.unmount();

  setNetwork({ connected: false, reachable: false });
  scriptBackend({ [FLIGHTS]: 'lost', [HOTELS]: 'lost' });
  render(<BookingsListScreen />);
  await screen.findByText('York House');
  screen.getByText('LIS → LHR');

  scriptBackend(answers('Hotel Britania'));
  // The new answers are scripted before the network returns, since the return alone makes the list
  // load again, without a press.
  act(() => setNetwork({ connected: true, reachable: true }));
  await screen.findByText('Hotel Britania');
  expect(screen.queryByText(/^Network/)).toBeNull();
});

test('nobody cancels what has begun since the list was opened', async () => {
  await session.signIn('token', { id: 1 });
  // A stay that begins today can still be cancelled. A day later its check-in lies before today,
  // and the button has to go although the screen was never left.
  const checkin = localToday();
  const room = hotel(2, { hotel_summary: { name: 'York House', checkin } });
  scriptBackend({ [FLIGHTS]: [200, { bookings: [] }], [HOTELS]: [200, { bookings: [room] }] });
  render(<BookingsListScreen />);
  await screen.findByRole('button', { name: /York House/ });
  await act(() => clock.advance(24 * 3_600_000));
  expect(screen.queryByRole('button', { name: /York House/ })).toBeNull();
});

test('a cancelled flight leaves the hotel with the same number alone', async () => {
  await session.signIn('token', { id: 1 });
  // This backend leaves out what is empty.
  const { offer_summary: _none, ...bare } = flight(2);
  scriptBackend({
    [FLIGHTS]: [200, { bookings: [bare] }],
    [HOTELS]: [200, { bookings: [hotel(2)] }],
    'POST /flight_bookings/2/cancel': [200, { booking: { ...bare, status: 'cancelled' } }],
  });
  render(
    <>
      <BookingsListScreen />
      <DialogHost />
    </>,
  );
  await screen.findByText('York House');
  await press('Cancel booking: Flight');
  await press('Cancel booking');
  // getByText fails on more than one match, so these two lines prove that one row changed and the
  // other didn't, though both bookings have the id 2.
  screen.getByText('Canceled');
  screen.getByText('Booked');
});
