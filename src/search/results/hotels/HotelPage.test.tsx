import { act, fireEvent, render, screen, within } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { router } from '@/core/ui/router';
import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import { roomConfigs } from '@/offers/hotels/stayParty';
import type { HotelRoom } from '@/records/hotelOffer';

import { hotelPageRoute, readHotelResults } from '../../criteria/hotelResultsRoute';
import { HotelPage } from './HotelPage';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const DETAILS = 'GET /hotels/details';
const CONFIG = {
  'GET /api/affiliate_config': [
    200,
    { enabled: true, expedia: { enabled: true, camref: 'x' } },
  ] as const,
};
const search = {
  check_in_date: '2099-03-05',
  check_out_date: '2099-03-08',
  room_configs: roomConfigs([
    { adults: 1, children: [5] },
    { adults: 2, children: [] },
  ]),
  ratings: '',
  city: 'Lisbon',
};
const offers = [{ id: 'a', price: { total: 300, currency: 'EUR' } }];
const { params } = hotelPageRoute(search, { hotelId: '7', name: 'York House', offers });
const rooms: HotelRoom[] = [
  { name: 'Loft', price: 100, currency: 'EUR' },
  { offerId: 'a', name: 'Twin', price: 310, currency: 'EUR' },
  { offerId: 'b', name: 'Suite' },
];
const bar = () => within(screen.getByTestId('hotel-book-bar'));

test('the price that one came for stands until the rooms are there, and each room has its own', async () => {
  const { calls } = scriptBackend({
    ...CONFIG,
    [DETAILS]: ['lost', [200, { hotel: { name: 'York House', rooms } }]],
  });
  render(<HotelPage address={params} />);
  await screen.findByText(/^Network connection failed/);
  bar().getByText('€300');

  fireEvent.press(screen.getByText('Try again'));
  await screen.findByText('Select a room');
  expect(calls.at(-1)!.url.search).toContain('adults=3&rooms=2&children_ages=5&currency=EUR');
  screen.getByText('2 rooms · 3 adults, 1 kid');
  bar().getByText('€310');
  bar().getByText('Twin');

  expect(screen.getAllByRole('radio')).toHaveLength(2);
  fireEvent.press(screen.getByRole('radio', { name: /Suite/ }));
  bar().getByText('Suite');
  expect(bar().queryByText(/€/)).toBeNull();
  await act(async () => {});
});

test('who may pay in the app books the chosen room there', async () => {
  const push = jest.spyOn(router, 'push').mockImplementation(() => undefined);
  const twin = { ...rooms[1], currency: undefined, refundable: false, taxes_at_property: 12 };
  scriptBackend({
    ...CONFIG,
    [DETAILS]: [200, { hotel: { name: 'York House', rooms: [twin, rooms[2]] } }],
  });
  render(<HotelPage address={params} />);
  await screen.findByText('Select a room');
  await act(() => session.signIn('token', { id: 1, is_admin: true }));
  fireEvent.press(bar().getByText('Book Now'));
  fireEvent.press(await screen.findByText('Book on Velmora'));
  await act(() => clock.advance(1000));
  expect(push.mock.calls).toEqual([
    [
      {
        pathname: '/checkout/hotel',
        params: {
          offerId: 'a',
          amount: '310',
          currency: 'EUR',
          taxesAtProperty: '12',
          hotelName: 'York House',
          room: 'Twin · Non-refundable',
          refundable: 'false',
          roomName: 'Twin',
          board: '',
          checkin: '2099-03-05',
          checkout: '2099-03-08',
          guests: '3',
          roomConfigs: search.room_configs,
        },
      },
    ],
  ]);
});

test('who comes for a tracked room gets that one, or hears that it is gone', async () => {
  const half = { name: 'Twin', board: 'Half board', refundable: false };
  scriptBackend({
    ...CONFIG,
    [DETAILS]: [
      [
        200,
        { hotel: { name: 'York House', rooms: [...rooms, { ...half, offerId: 'c', price: 400 }] } },
      ],
      [200, { hotel: { name: 'York House', rooms } }],
    ],
  });
  const tracked = { room_name: 'Twin', board: 'Half board', refundable: false };
  const address = hotelPageRoute(search, { hotelId: '7', name: 'York House', offers }, tracked);
  const page = render(<HotelPage address={address.params} />);
  await screen.findByText('Select a room');
  bar().getByText('€400');
  page.unmount();

  render(<HotelPage address={address.params} />);
  await screen.findByText(/^This room is no longer available/);
  screen.getByText('Twin · Half board');
  expect(bar().queryByText(/€/)).toBeNull();
  fireEvent.press(screen.getByRole('radio', { name: /Twin/ }));
  bar().getByText('€310');
});

test('a chosen room stays chosen at its new price, and no other takes its place', async () => {
  const now = (...free: HotelRoom[]) =>
    [200, { hotel: { name: 'York House', rooms: free } }] as const;
  const [, twin, suite] = rooms;
  scriptBackend({
    ...CONFIG,
    [DETAILS]: [now(twin, suite), now(twin, { ...suite, offerId: 'c', price: 420 }), now(twin)],
  });
  render(<HotelPage address={params} />);
  fireEvent.press(await screen.findByRole('radio', { name: /Suite/ }));
  await act(async () => setActive(true));
  bar().getByText('Suite');
  bar().getByText('€420');
  await act(async () => setActive(true));
  expect(bar().queryByText(/Twin|€/)).toBeNull();
});

test('an address that names nobody asks for the same people in the list and on the page', () =>
  expect(readHotelResults({ city: 'Rome' }).search.room_configs).toBe(
    roomConfigs([{ adults: 2, children: [] }]),
  ));
