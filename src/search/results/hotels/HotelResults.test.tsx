/*
 * Renders HotelResults with four ready hotels and follows them from the list to the map and on to
 * the booking page. The hotels differ in price and position, which shows how each gap affects
 * order and numbering. The route caught from the router is read back with readHotelPage, so
 * writing and reading the address are checked together.
 */
import { fireEvent, render, screen, within } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { router } from '@/core/ui/router';
import { roomConfigs } from '@/offers/hotels/stayParty';
import type { HotelOffer } from '@/records/hotelOffer';

import { readHotelPage } from '../../criteria/hotelResultsRoute';
import { HotelResults } from './HotelResults';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const rooms = [
  { adults: 1, children: [5] },
  { adults: 1, children: [13] },
];
/**
 * Three nights, 28 to 31 March, so a stay of €300 also shows as €100 a night.
 */
const search = {
  check_in_date: '2099-03-28',
  check_out_date: '2099-03-31',
  room_configs: roomConfigs(rooms),
  ratings: '3,4,5',
  city: 'Lisbon',
};
const lisbon = { latitude: 38.7, longitude: -9.1 };
/**
 * Without a total the hotel has no offers and thus no price; an empty place leaves it without
 * coordinates.
 */
const hotel = (name: string, total?: number, place: object = lisbon): HotelOffer => ({
  hotelId: name,
  name,
  photos: [],
  offers: total ? [{ id: name, price: { total, currency: 'EUR' } }] : [],
  ...place,
});

test('hotels stand by their price for the whole stay, with the same numbers on the map', async () => {
  scriptBackend({
    'GET /hotels/date_prices': [200, { dates: [], complete: true }],
    'GET /api/affiliate_config': [200, { enabled: false }],
  });
  // Catches the route instead of navigating, so that its params can be examined below.
  const push = jest.spyOn(router, 'push').mockImplementation(() => undefined);
  const found = [hotel('Full'), hotel('York', 600), hotel('Lost', 450, {}), hotel('Ritz', 300)];
  render(<HotelResults params={search} offers={found} />);

  await screen.findByText('4 properties found');
  const names = screen.getAllByText(/^(Full|York|Lost|Ritz)$/);
  expect(names.map((name) => name.props.children)).toEqual(['Ritz', 'Lost', 'York', 'Full']);
  screen.getByText('€100');
  screen.getByText('€300 total');

  fireEvent.press(screen.getByText('Map'));
  const list = within(screen.getByLabelText('Hotels List'));
  // Lost has no coordinates and drops out of the map's list, so York moves up from third to number
  // 2. Full has no price but keeps its place at the end.
  expect(
    list.getAllByText(/^(\d|Full|York|Lost|Ritz|.* total)$/).map((text) => text.props.children),
  ).toEqual(['1', 'Ritz', '€300 total', '2', 'York', '€600 total', '3', 'Full']);

  fireEvent.press(list.getByRole('button', { name: 'Book Now: York' }));
  const [{ params }] = push.mock.calls[0] as unknown as [{ params: Record<string, string> }];
  expect(readHotelPage(params)).toEqual({
    hotelId: 'York',
    name: 'York',
    search,
    offer: { offerId: 'York', price: 600, currency: 'EUR' },
  });
});
