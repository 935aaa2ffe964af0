import { partyFromRooms, roomConfigs, roomsOf } from '@/offers/hotels/stayParty';
import type { TrackedRoom } from '@/offers/trackings/trackingPin';
import type { HotelSearchParams } from '@/records/hotelOffer';

import { hotelPageRoute, readHotelPage } from './hotelResultsRoute';
import { hotelDetailsPath, hotelSearchPath } from './hotelSearch';

const search: HotelSearchParams = {
  check_in_date: '2025-05-01',
  check_out_date: '2025-05-04',
  room_configs: roomConfigs([{ adults: 2, children: [] }]),
  ratings: '3,4,5',
  city: 'Lisbon',
};
const stay =
  '/hotels/search?check_in_date=2025-05-01&check_out_date=2025-05-04' +
  '&room_configs=%5B%7B%22adults%22%3A2%2C%22children%22%3A%5B%5D%7D%5D&ratings=3%2C4%2C5';

test.each([
  [{}, '&city=Lisbon'],
  [{ latitude: 38.7223, longitude: -9.1393 }, '&latitude=38.7223&longitude=-9.1393&radius=5'],
  [{ latitude: 0, longitude: 0 }, '&latitude=0&longitude=0&radius=5'],
  [{ longitude: -9.1393 }, '&city=Lisbon'],
])('%o is asked for as %s', (place, end) =>
  expect(hotelSearchPath({ ...search, ...place })).toBe(stay + end),
);

test('hotels with any number of stars are asked for without a word of stars', () =>
  expect(hotelSearchPath({ ...search, ratings: '' })).toBe(
    `${stay.replace(/&ratings=.*/, '')}&city=Lisbon`,
  ));

test('the page of a hotel is for everybody in all rooms', () => {
  const rooms = [
    { adults: 1, children: [5] },
    { adults: 2, children: [13] },
  ];
  const path = hotelDetailsPath('7', { ...search, room_configs: roomConfigs(rooms) }, 'EUR');
  expect(path).toContain('&adults=3&rooms=2&children_ages=5%2C13&currency=EUR');
});

test.each([
  ['', 2, 1, []],
  ['[]', 2, 1, []],
  ['{"adults":9}', 2, 1, []],
  ['[null,{"adults":"many","children":[4,"x",-1]}]', 2, 2, [4]],
])('the rooms in an address may be anything: %s', (room_configs, adults, rooms, children_ages) =>
  expect(partyFromRooms(roomsOf({ room_configs }))).toEqual({ adults, rooms, children_ages }),
);

test('who tracks whichever room costs the least comes for none of them', () => {
  const hotel = { hotelId: '7', name: 'York House', offers: [] };
  const pin = { room_name: null, board: null } as unknown as TrackedRoom;
  expect(readHotelPage(hotelPageRoute(search, hotel, pin).params).tracked).toBeUndefined();
});
