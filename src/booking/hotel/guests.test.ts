import type { SavedPassenger } from '@/records/booking';

import { guestFrom, guestsOf, hotelRequest } from './guests';

const ann = { given_name: 'Ann', family_name: 'Lee Park', email: 'ann@example.com' };
const user = { id: 1, full_name: ' Ann  Lee Park ', email: ann.email };

test.each([
  ['3', 3, 3],
  ['10', 10, 8],
  ['4000000000', 72, 8],
  ['0', 1, 1],
  ['many', 1, 1],
])('for %s guests, %i are asked for and the hotel expects %i', (guests, blocks, occupancy) => {
  const address = { offerId: 'a', hotelName: 'York House', checkin: '2030-05-01', guests };
  const all = guestsOf(address, user);
  expect(all).toHaveLength(blocks);
  expect(all[0]).toEqual(ann);
  expect(JSON.parse(JSON.stringify(hotelRequest(address, [ann])))).toEqual({
    offer_id: 'a',
    guests: [ann],
    occupancy,
    hotel_summary: { name: 'York House', checkin: '2030-05-01' },
  });
});

test('the hotel hears which room is booked, with what, and for whom', () => {
  const party = [{ adults: 2, children: [5] }];
  const room = { roomName: 'Double room', board: 'Breakfast', roomConfigs: JSON.stringify(party) };
  const { hotel_summary, guests } = hotelRequest(room, [{ ...ann, email: `${ann.email} ` }]);
  expect(hotel_summary).toMatchObject({ room: 'Double room', board: 'Breakfast', party });
  expect(guests).toEqual([ann]);
});

test('a saved traveller brings no more than the hotel asks for, and keeps an email that is there', () => {
  const saved = { ...ann, given_name: 'Bo', email: '', phone_number: '1' } as SavedPassenger;
  expect(guestFrom(ann, saved)).toEqual({ ...ann, given_name: 'Bo' });
});

test('the family comes first in a name that is written in Japanese', () => {
  const [taro] = guestsOf({}, { ...user, full_name: '山田 太郎' });
  expect(taro).toMatchObject({ given_name: '太郎', family_name: '山田' });
});
