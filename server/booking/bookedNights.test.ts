import type { HotelOffer } from '@/records/hotelOffer';
import type { DayItinerary, UserTrip } from '@/records/trip';
import { openPhone, startTestServer } from '../testing/phone';

type Phone = ReturnType<typeof openPhone>;

const nextYear = new Date().getFullYear() + 1;
const [august, december] = [
  { from_date: `${nextYear}-08-07`, to_date: `${nextYear}-08-11` },
  { from_date: `${nextYear}-12-27`, to_date: `${nextYear}-12-31` },
];
const ann = { given_name: 'Ann', family_name: 'Lee', email: 'ann@example.com' };

async function book(phone: Phone, { name, offers }: HotelOffer, dates: typeof august) {
  const { booking, client_secret } = await phone.post('/hotel_bookings', {
    offer_id: offers[0].id,
    guests: [ann],
    occupancy: 2,
    hotel_summary: { name, checkin: dates.from_date, checkout: dates.to_date },
  });
  await phone.post(`/card_payments/${client_secret}/charge`);
  await phone.post(`/hotel_bookings/${booking.id}/confirm`);
  return () => phone.post(`/hotel_bookings/${booking.id}/cancel`);
}

const bedsOf = (days: DayItinerary[]) =>
  days.slice(0, -1).map(({ stay }) => [stay?.name, stay?.source].join());

test('who has paid for a room sleeps there on its nights, wherever the trip has been since', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'adam' });
    const adam = openPhone(server.origin, token);
    const { from_date, to_date } = august;
    const { user_trip_preference: trip } = await adam.plan(
      `Copenhagen for two ${from_date} to ${to_date}`,
    );
    const path = `/users/${user.id}/user_trip_preferences/${trip.id}`;
    const daysNow = async () => {
      const { day_itineraries: days, date_fit_alerts: alerts } = (await adam.get(path)) as UserTrip;
      return { days: days!, alert: alerts?.[0]?.reason };
    };
    const move = (dates: object, decision: object) =>
      adam.call('PATCH', path, { user_trip_preference: dates, season_check: true, ...decision });

    const planned = (await daysNow()).days;
    const suggested = planned[0].stay!.name;
    const sightsOf = ({ destinations, stay }: DayItinerary) =>
      destinations!.map(({ name }) => name).filter((name) => name !== stay?.name);
    // A day whose bed was removed keeps its last sight when a room is booked.
    const { id: second, stay: removed } = planned[1];
    const row = removed!.trip_day_destination_id;
    await adam.call('DELETE', `/user_day_itineraries/${second}/stops/${row}`);
    const search = { city: 'Copenhagen', check_in_date: from_date, check_out_date: to_date };
    const { hotels } = await adam.get(
      `/hotels/search?${new URLSearchParams({ ...search, adults: '2' })}`,
    );
    const [room, other] = (hotels as HotelOffer[]).filter(({ name }) => name !== suggested);
    await book(adam, room, august);

    expect(sightsOf((await daysNow()).days[1])).toEqual(sightsOf(planned[1]));

    await move(december, { replan: true });
    const inDecember = await daysNow();
    expect(inDecember.alert).toContain(room.name);
    expect(bedsOf(inDecember.days).join()).not.toContain('booking');
    await move(august, { keep_plan: true });
    const booked = `${room.name},booking`;
    const back = await daysNow();
    expect(bedsOf(back.days)).toEqual([booked, booked, booked, booked]);
    // Also with a day out of town.
    expect(back.alert).toBeUndefined();

    const copy = await adam.post(`${path}/clone`);
    const copied = await adam.get(path.replace(`${trip.id}`, `${copy.id}`));
    expect(bedsOf(copied.day_itineraries)).toEqual([booked, booked, booked, booked]);

    // What is chosen on the trip itself counts more.
    const [{ id, stay }] = back.days;
    const bed = `/user_day_itineraries/${id}/stops/${stay!.trip_day_destination_id}/place`;
    const google_place_id = `local-${other.hotelId}`;
    await adam.call('PUT', bed, { google_place_id, scope: 'night' });
    expect(bedsOf((await daysNow()).days)).toEqual([
      `${other.name},traveler`,
      ...[booked, booked, booked],
    ]);
  } finally {
    await server.close();
  }
});

test('a trip planned from papers sleeps in the newest room of each night, and else in that of the papers', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'adam' });
    const adam = openPhone(server.origin, token);
    const { user_trip_preference: trip } = await adam.plan(
      `Hotel Sanders, Copenhagen\nBooking number: PAPER77\nCheck-in: ${august.from_date}\nCheck-out: ${august.to_date}`,
    );
    const path = `/users/${user.id}/user_trip_preferences/${trip.id}`;
    const bedsNow = async () => new Set(bedsOf((await adam.get(path)).day_itineraries));
    const move = async (dates: object, how: object = { keep_plan: true }) => {
      await adam.call('PATCH', path, { user_trip_preference: dates, ...how });
      return bedsNow();
    };
    const roomsOn = async ({ from_date, to_date }: typeof august): Promise<HotelOffer[]> => {
      const search = { city: 'Copenhagen', check_in_date: from_date, check_out_date: to_date };
      return (await adam.get(`/hotels/search?${new URLSearchParams(search)}`)).hotels;
    };
    const papers = new Set(['Hotel Sanders,booking']);
    expect(await bedsNow()).toEqual(papers);

    await move(december);
    const [inWinter] = await roomsOn(december);
    await book(adam, inWinter, december);
    expect(await bedsNow()).toEqual(new Set([`${inWinter.name},booking`]));
    expect(await move(august)).toEqual(papers);

    await move(december, { replan: true });
    const [, inSummer] = await roomsOn(august);
    const cancel = await book(adam, inSummer, august);
    expect(await move(august)).toEqual(new Set([`${inSummer.name},booking`]));
    await cancel();
    expect(await bedsNow()).toEqual(papers);
  } finally {
    await server.close();
  }
});
