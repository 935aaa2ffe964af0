/*
 * Feeds small answers to both readers and compares the records that come out.
 */
import { readHotelDetails, readHotelOffers } from './readHotels';

/**
 * The address has to be joined from its lines because `formatted` is null, and the null among the
 * photos has to disappear.
 */
const facts = {
  name: 'York House',
  address: { formatted: null, lines: ['Rua Nova 1', 'Lisbon'] },
  latitude: '38.7',
  longitude: -9.1,
  photos: ['a', null],
};
/**
 * The first has a total of '0' and is dropped, so only 'x' is expected below.
 */
const offers = [
  { id: 'free', price: { total: '0', currency: 'EUR' } },
  { id: 'x', price: { total: '300.50', currency: 'EUR' } },
];

// `toEqual` ignores keys that are undefined, so the missing rating, description and thumbnail
// needn't be listed.
test.each([
  ['plain', { hotelId: 7, ...facts, offers }],
  ['wrapped', { hotel: { id: '7', ...facts }, offers }],
])('a hotel may come %s, with numbers as texts', (_, answer) =>
  expect(readHotelOffers([answer])).toEqual([
    {
      hotelId: '7',
      name: 'York House',
      address: { formatted: 'Rua Nova 1, Lisbon' },
      latitude: 38.7,
      longitude: -9.1,
      photos: ['a'],
      offers: [{ id: 'x', price: { total: 300.5, currency: 'EUR' } }],
    },
  ]),
);

test('a room without a price has none, and takes no other’s', () => {
  const { rooms } = readHotelDetails({
    ...facts,
    rooms: [{ name: 'A', price: '149.6' }, { name: 'B', price: 0 }, { name: 'C' }],
  });
  // A price of 0 and a missing one both end as undefined, behind the room that has a price.
  expect(rooms.map(({ price }) => price)).toEqual([149.6, undefined, undefined]);
});
