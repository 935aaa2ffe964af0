import type { FlightOffer } from '@/records/flightOffer';
import type { HotelOffer } from '@/records/hotelOffer';
import type { Trip, TripListItem, TripStop } from '@/records/trip';
import { addDays } from '../planner/guide/calendar';
import { openPhone, startTestServer } from '../testing/phone';

const ann = {
  title: 'ms',
  gender: 'f',
  given_name: 'Ann',
  family_name: 'Lee',
  born_on: '1990-04-27',
  email: 'ann@example.com',
  phone_number: '1',
};

test('only who may book does, for as many as the price is for, and gets the money back', async () => {
  const server = await startTestServer();
  try {
    const anybody = openPhone(server.origin);
    const enter = async (name: string) =>
      openPhone(server.origin, (await anybody.post('/dev/sample', { name })).token);
    const [adam, maya] = [await enter('adam'), await enter('maya')];
    const date = new Date(Date.now() + 30 * 86_400_000).toISOString().slice(0, 10);
    const search = `start_location=LIS&end_location=LHR&start_date=${date}&adults=2&one_way=true`;
    const { flights } = await adam.get(`/flights/search?${search}`);
    const offer = (flights as FlightOffer[]).find(({ source }) => source === 'DUFFEL')!;

    const book = async (phone: typeof adam, passengers: (object | null)[], offer_id = offer.id) =>
      (await phone.call('POST', '/flight_bookings', { offer_id, passengers })).status;
    expect(await book(maya, [ann, ann])).toBe(403);
    expect(await book(adam, [ann])).toBe(422);
    expect(await book(adam, [ann, null])).toBe(422);
    expect(await book(adam, [ann, { ...ann, born_on: '1990-13-45' }])).toBe(422);
    expect(await book(adam, [ann, ann], 'another')).toBe(422);
    // An adult's price isn't a child's.
    expect(await book(adam, [ann, { ...ann, born_on: '2020-04-27' }])).toBe(422);

    const { booking, client_secret } = await adam.post('/flight_bookings', {
      offer_id: offer.id,
      passengers: [ann, ann],
    });
    // The same on a second phone, and a friend's on the same flight.
    const again = { offer_id: offer.id, passengers: [{ ...ann, phone_number: '2' }, ann] };
    expect((await adam.post('/flight_bookings', again)).client_secret).toBe(client_secret);
    const friends = { offer_id: offer.id, passengers: [ann, { ...ann, given_name: 'Eve' }] };
    expect((await adam.post('/flight_bookings', friends)).booking.id).not.toBe(booking.id);
    const path = `/flight_bookings/${booking.id}`;
    await adam.post(`/card_payments/${client_secret}/charge`);
    const statusNow = async () => (await adam.get('/flight_bookings')).bookings.at(-1).status;
    expect(await statusNow()).toBe('paid');
    expect((await maya.call('POST', `${path}/confirm`)).status).toBe(404);
    const confirmed = await adam.post(`${path}/confirm`);
    expect(await adam.post(`${path}/confirm`)).toEqual(confirmed);
    expect(await book(adam, [ann, ann])).toBe(409);

    const { booking: cancelled } = await adam.post(`${path}/cancel`);
    expect(cancelled).toMatchObject({ status: 'cancelled', refund_amount: offer.price.total });
    expect((await adam.call('POST', `${path}/confirm`)).status).toBe(410);
    expect(await book(adam, [ann, ann])).toBe(200);

    // What has flown is neither cancelled nor paid back.
    const flown = await adam.post('/flight_bookings', friends);
    await adam.post(`/card_payments/${flown.client_secret}/charge`);
    await adam.post(`/flight_bookings/${flown.booking.id}/confirm`);
    await adam.post('/dev/clock', { addMs: 32 * 86_400_000 });
    const late = await adam.call('POST', `/flight_bookings/${flown.booking.id}/cancel`);
    expect([late.status, late.body.error]).toEqual([409, expect.stringContaining('too late')]);
    // Nor sold to whoever has kept its price open.
    expect(await book(adam, [ann, { ...ann, given_name: 'Ida' }])).toBe(422);
  } finally {
    await server.close();
  }
});

test('a trip leads to the hotel that is booked for its nights, until it is cancelled', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'adam' });
    const adam = openPhone(server.origin, token);
    const list = `/users/${user.id}/user_trip_preferences`;
    const [trip] = (await adam.get(list)).trips as TripListItem[];
    const [checkin, checkout] = [trip.from_date!, addDays(trip.from_date!, 1)];
    const nights = async () => {
      const { day_itineraries: days } = (await adam.get(`${list}/${trip.id}`)) as Trip;
      return days!.map(({ stay, location_for_sleep: bed }) =>
        [stay?.name, (bed as TripStop)?.name, stay?.source, stay?.confirmation_number].join(),
      );
    };
    const [first, second, last] = await nights();

    const search = `city=Porto&check_in_date=${checkin}&check_out_date=${checkout}&adults=2`;
    const { hotels } = (await adam.get(`/hotels/search?${search}`)) as { hotels: HotelOffer[] };
    const { name, offers } = hotels.find((hotel) => !first.startsWith(hotel.name))!;
    const wish = { offer_id: offers[0].id, guests: [ann], occupancy: 2 };
    const wrong = [undefined, null, { name }, { name: 5, checkin, checkout }];
    for (const hotel_summary of [...wrong, { name, checkin: checkout, checkout: checkin }])
      expect((await adam.call('POST', '/hotel_bookings', { ...wish, hotel_summary })).status).toBe(
        422,
      );
    const { booking, client_secret } = await adam.post('/hotel_bookings', {
      ...wish,
      hotel_summary: { name, checkin, checkout },
    });
    await adam.post(`/card_payments/${client_secret}/charge`);
    const path = `/hotel_bookings/${booking.id}`;
    const { hotel_confirmation_code: code } = (await adam.post(`${path}/confirm`)).booking;
    const booked = [name, name, 'booking', code].join();
    expect(await nights()).toEqual([booked, second, last]);

    // Whoever travels a day later has no bed for that night, unless the trip moves back.
    const moveTo = (from_date: string) =>
      adam.call('PATCH', `${list}/${trip.id}`, {
        user_trip_preference: { from_date, to_date: addDays(from_date, 2) },
      });
    await moveTo(checkout);
    expect((await nights())[0]).toBe(first);
    await moveTo(checkin);
    expect((await nights())[0]).toBe(booked);
    await adam.post(`${path}/cancel`);
    expect((await nights())[0]).toBe(first);
  } finally {
    await server.close();
  }
});
