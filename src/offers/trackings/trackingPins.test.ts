import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';
import type { HotelOffer, HotelRoom, HotelSearchParams } from '@/records/hotelOffer';
import type { CruiseTracking, HotelTracking, PriceTracking } from '@/records/priceTracking';

import { partnerPage } from '../partners/partnerSites';
import { roomsOfTracking, trackingBookingUrl } from './bookTracking';
import { flightToTrack, hotelToTrack } from './offersToTrack';
import { hotelOfferPhotos, offerPhotos, roomFromSummary } from './offerPhotos';
import type { NewTracking } from './trackingCalls';
import { trackingFor } from './trackingFor';
import { findTrackedRoom, roomMatchesPin, trackingPin } from './trackingPin';

const tracking = (more: object) =>
  ({ id: 1, kind: 'flight', currency: 'EUR', ...more }) as PriceTracking;

test.each([
  [{ flight_numbers: ['TP1', 'LH22'] }, 'TP1 · LH22'],
  [{ flight_numbers: [] }, ''],
  [{ kind: 'hotel', room_name: 'Double', board: '' }, 'Double'],
  [
    { kind: 'hotel', room_name: 'Double', last_offer_summary: { room: 'Doppelzimmer' } },
    'Doppelzimmer',
  ],
  [{ kind: 'cruise', cabin_category: 'balcony' }, 'Balcony'],
  [{ kind: 'cruise', cabin_category: '' }, ''],
])('%j trackings %j', (more, pin) => {
  expect(trackingPin('en', tracking(more))).toBe(pin);
});

test.each([
  [{ room_name: ' double ', board: '' }, true],
  [{ room_name: 'Double', board: 'BREAKFAST' }, true],
  [{ room_name: 'Double', board: 'Room only' }, false],
  [{ room_name: 'Doppelzimmer', board: '' }, false],
  [{ room_name: '', board: 'Breakfast' }, false],
])('a room is found again by what the hotel calls it: %j', (pin, isIt) => {
  const room = { name: 'Doppelzimmer', name_original: 'Double', board: 'Breakfast' };
  expect(roomMatchesPin(room, pin)).toBe(isIt);
});

test.each([
  ['in the same language', { board: 'Breakfast', refundable: true }, 'flex'],
  ['in another language', { board: 'Mit Frühstück', refundable: true }, 'flex'],
  ['with a board that only a dearer room still has', { board: 'Half board' }, undefined],
  ['that can’t be cancelled any more', { board: 'Breakfast', refundable: false }, undefined],
  ['with any board, by its price', { board: '' }, 'fixed'],
  ['of another name', { room_name: 'Loft', board: 'Breakfast' }, undefined],
])('among the rooms of today, a tracked one is found %s', (_, pin, offerId) => {
  const double = { name: 'Double room', name_original: 'Double' };
  const rooms: HotelRoom[] = [
    { ...double, offerId: 'fixed', board: 'Room only', refundable: false, price: 870 },
    { ...double, offerId: 'flex', board: 'Breakfast', refundable: true, price: 1010 },
    { name: 'Suite', offerId: 'suite', board: 'Half board', refundable: true, price: 1500 },
  ];
  expect(findTrackedRoom(rooms, { room_name: 'Double', ...pin }, 900)?.offerId).toBe(offerId);
});

test('each photo is shown once, those of the room first', () => {
  const hotel = { thumbnail: 'a', photos: ['c', ...'defghijk'] } as HotelOffer;
  const room = { name: '', photos: ['a', 'b'] } as HotelRoom;
  expect(hotelOfferPhotos(hotel, room).join('')).toBe('abcdefgh');
  expect(offerPhotos({ photos: [''], thumbnail: 'a' })).toEqual(['a']);
  expect(offerPhotos({ photos: null })).toEqual([]);
  expect(roomFromSummary({ price: 120 })).toBeNull();
});

const OWN = 'https://www.carnival.com/book';
test.each([
  ['its own site', { booking_url: OWN }, OWN],
  ['the latest offer', { last_offer_summary: { booking_url: OWN } }, OWN],
  ['the page of the ship', { product_url: OWN }, OWN],
  ['another line', { booking_url: 'https://princess.com/', product_url: OWN }, null],
  ['a name that ends alike', { booking_url: 'https://notcarnival.com/' }, null],
  ['somebody before the host', { booking_url: 'https://carnival.com@x.example/' }, null],
])('a cruise is booked with its line alone: %s', (_, more, url) => {
  const cruise = tracking({ kind: 'cruise', sailing_id: 'carnival:1', ...more }) as CruiseTracking;
  expect(trackingBookingUrl(cruise)).toBe(url && partnerPage(url));
});

test('only the same room with the same board counts as tracked, and only for the same trip', () => {
  const room = { kind: 'hotel', hotel_id: 'h1', room_name: 'Double', board: 'Room only' } as const;
  const known = [tracking({ ...room, user_trip_preference_id: null })];
  expect(trackingFor(known, room)).toBe(known[0]);
  expect(trackingFor(known, { ...room, board: 'Breakfast' })).toBeUndefined();
  expect(trackingFor(known, { ...room, user_trip_preference_id: 5 })).toBeUndefined();
});

test('whichever flight costs the least is tracked for each route of a day', () => {
  const cheapest: NewTracking = { kind: 'flight', depart_date: '2099-03-05', flight_numbers: [] };
  const known = [tracking({ ...cheapest, origin: 'LIS' })];
  expect(trackingFor(known, { ...cheapest, origin: 'MAD' })).toBeUndefined();
});

test('children are spread over the rooms, and nobody is left alone without need', () => {
  const rooms = (adults: number, ...children_ages: number[]) =>
    roomsOfTracking({ rooms: 2, adults, children_ages } as HotelTracking);
  expect(rooms(2, 6, 9)).toEqual([
    { adults: 1, children: [6] },
    { adults: 1, children: [9] },
  ]);
  expect(rooms(3, 4)).toEqual([
    { adults: 2, children: [] },
    { adults: 1, children: [4] },
  ]);
});

test('a found offer is tracked for the people who were searched for', () => {
  const end = (iataCode: string) => ({ iataCode, at: '2027-01-05T10:00' });
  const segment = { carrierCode: 'tp', number: '1 2', departure: end('CDG'), arrival: end('LIS') };
  const itineraries = [{ duration: 'PT2H', segments: [{ ...segment, duration: 'PT2H' }] }];
  const offer = { itineraries, price: { total: 300, currency: 'EUR' } } as FlightOffer;
  const search = {
    start_date: '2027-01-05',
    end_date: '2027-01-09',
    adults: 2,
    children_ages: '5',
  };
  const flight = flightToTrack(offer, search as FlightSearchParams);
  expect(flight).toMatchObject({
    flight_numbers: ['TP12'],
    origin_iata: 'CDG',
    destination_iata: 'LIS',
    one_way: true,
    adults: 2,
    children_ages: [5],
    initial_price: 300,
    currency: 'EUR',
  });
  expect(flight).not.toHaveProperty('return_date');

  const room_configs = '[{"adults":2,"children":[4]},{"adults":1,"children":[]}]';
  const offers = [{ id: '1', price: { total: 600, currency: 'EUR' } }];
  const hotel = { hotelId: 'h1', name: 'Borges', photos: [], offers };
  const stay = { room_configs, city: 'Lisbon' } as HotelSearchParams;
  expect(hotelToTrack(hotel, stay)).toMatchObject({
    adults: 3,
    rooms: 2,
    children_ages: [4],
    initial_price: 600,
    destination: 'Lisbon',
  });
});
