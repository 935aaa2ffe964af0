import type { FlightOffer } from '@/records/flightOffer';
import type { HotelOffer } from '@/records/hotelOffer';
import type { DayItinerary } from '@/records/trip';
import { addDays } from '../planner/guide/calendar';
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeEach(async () => {
  server = await startTestServer({ planSeconds: 0 });
});
afterEach(() => server.close());

const [ann, eve] = ['Ann', 'Eve'].map((given_name) => ({
  title: 'ms',
  gender: 'f',
  given_name,
  family_name: 'Lee',
  born_on: '1990-04-27',
  email: 'ann@example.com',
  phone_number: '1',
}));

const start = addDays(new Date().toISOString().slice(0, 10), 60);

async function traveller() {
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'adam' });
  const phone = openPhone(server.origin, token);
  const list = `/users/${user.id}/user_trip_preferences`;
  return {
    ...phone,
    async plan(query: string) {
      const { user_trip_preference: trip } = await phone.plan(query);
      const path = `${list}/${trip.id}`;
      return {
        days: async () => (await phone.get(path)).day_itineraries as DayItinerary[],
        missed: async () => (await phone.get(path)).date_fit_alerts?.[0].reason.split(': ')[1],
        move: (from_date: string, to_date: string) =>
          phone.call('PATCH', path, {
            user_trip_preference: { from_date, to_date },
            keep_plan: true,
          }),
        async ask(message: string) {
          const { draft } = await phone.get(`${path}/edit`);
          await phone.post(`${path}/drafts/${draft.id}/process_message`, { message });
          await phone.post(`${path}/apply_draft`);
        },
        async track(origin: string) {
          const asked = { user_trip_preference_id: trip.id, origin, adults: 2 };
          const { run } = await phone.post('/trip_concierge_runs', asked);
          await phone.get(`/trip_concierge_runs/${run.id}`);
        },
      };
    },
    /** Pays for the flight that lands the latest. */
    async fly(from: string, to: string, date: string, back = '', people = [ann, eve]) {
      const search = { start_location: from, end_location: to, start_date: date, end_date: back };
      const query = new URLSearchParams({ ...search, adults: `${people.length}` });
      const { flights } = (await phone.get(`/flights/search?${query}`)) as {
        flights: FlightOffer[];
      };
      const landing = ({ itineraries: [there] }: FlightOffer) => there.segments.at(-1)!.arrival.at;
      const offer = flights
        .filter(({ source }) => source === 'DUFFEL')
        .sort((a, b) => landing(b).localeCompare(landing(a)))[0];
      const { booking, client_secret } = await phone.post('/flight_bookings', {
        offer_id: offer.id,
        passengers: people,
      });
      await phone.post(`/card_payments/${client_secret}/charge`);
      await phone.post(`/flight_bookings/${booking.id}/confirm`);
      return { id: booking.id as number, lands: landing(offer) };
    },
    /** Pays for a hotel that isn't this one. */
    async sleepElsewhere(city: string, checkin: string, checkout: string, former: unknown) {
      const search = { city, check_in_date: checkin, check_out_date: checkout, adults: '2' };
      const { hotels } = (await phone.get(`/hotels/search?${new URLSearchParams(search)}`)) as {
        hotels: HotelOffer[];
      };
      const { name, offers } = hotels.find((hotel) => hotel.name !== former)!;
      const { booking, client_secret } = await phone.post('/hotel_bookings', {
        offer_id: offers[0].id,
        guests: [ann],
        occupancy: 2,
        hotel_summary: { name, checkin, checkout },
      });
      await phone.post(`/card_payments/${client_secret}/charge`);
      await phone.post(`/hotel_bookings/${booking.id}/confirm`);
    },
    flightsTracked: async () =>
      (await phone.get('/price_trackings?kind=flight')).trackings.map(
        ({ origin, destination, adults }: Record<string, unknown>) =>
          `${origin} ${destination} ${adults}`,
      ),
  };
}

const namesOf = ({ destinations }: DayItinerary) => destinations!.map(({ name }) => name);

const contentOf = (days: DayItinerary[]) =>
  days.map(({ name, stay, destinations }) => [
    name,
    stay?.name,
    destinations?.map((stop) => [stop.name, stop.visit?.from]),
  ]);

test('a trip begins when its flight has landed, ends before the next one leaves, and forgets both', async () => {
  const adam = await traveller();
  const end = addDays(start, 2);
  const trip = await adam.plan(`Porto ${start} to ${end}`);
  const day = (await trip.days()).at(-1);
  const rosa = { name: 'Aunt Rosa', latitude: 41.15, longitude: -8.61, source: 'pin' };
  const own = { client_key: 'rosa-1', custom_place: rosa };
  const added = await adam.call('POST', `/user_day_itineraries/${day!.id}/stops`, own);
  expect(added.status).toBeLessThan(300);
  const before = contentOf(await trip.days());
  const { id, lands } = await adam.fly('London', 'Porto', start, end);
  const [first, , last] = await trip.days();
  expect(first).toMatchObject({
    arrival_flight_no: expect.stringMatching(/^\w\w \d+/),
    arrival_flight_status: { arrival: { at: lands, airport: { is_airport: true } } },
  });
  const landed = Number(lands.slice(11, 13)) * 60 + Number(lands.slice(14, 16));
  for (const { visit } of first.destinations!)
    if (visit) expect(visit.from).toBeGreaterThan(landed);
  expect((await trip.days()).flatMap(namesOf)).toContain('Aunt Rosa');
  const leaves = last.departure_flight_status!.departure!.at;
  const left = Number(leaves.slice(11, 13)) * 60 + Number(leaves.slice(14, 16));
  for (const { visit } of last.destinations!) if (visit) expect(visit.to).toBeLessThan(left);

  await trip.move(addDays(start, 1), addDays(start, 3));
  expect((await trip.days())[0].arrival_flight_no).toBeFalsy();
  await trip.move(start, end);
  expect((await trip.days())[0].arrival_flight_no).toBeTruthy();
  await adam.post(`/flight_bookings/${id}/cancel`);
  expect(contentOf(await trip.days())).toEqual(before);
});

test('nothing is planned before the landing, and a trip that leaves its flights has its days back', async () => {
  const adam = await traveller();
  const trip = await adam.plan(`Porto ${start} to ${addDays(start, 3)}`);
  const visits = async () => (await trip.days()).map((day) => namesOf(day).slice(0, -1));
  const before = await visits();
  const { lands } = await adam.fly('London', 'Porto', start);
  expect(Number(lands.slice(11, 13))).toBeGreaterThan(20);
  expect((await visits())[0]).toEqual([]);
  await trip.ask('Start two days later');
  expect((await trip.days())[0]).toMatchObject({
    date: addDays(start, 2),
    arrival_flight_no: null,
  });
  expect(await visits()).toEqual(before);

  await trip.ask('Start two days earlier');
  await trip.ask('Swap day 1 and day 2');
  expect((await visits())[0]).toEqual([]);
});

test('who lands on the next day has no bed on the first, also on a trip that is planned later', async () => {
  const adam = await traveller();
  const end = addDays(start, 4);
  const { id, lands } = await adam.fly('London', 'Bangkok', start);
  const trip = await adam.plan(`Bangkok ${start} to ${end}`);
  const days = await trip.days();
  const away = days.filter(({ date }) => date! < lands.slice(0, 10));
  expect(away.length).toBeGreaterThan(0);
  for (const { stay, destinations } of away)
    expect({ stay, destinations }).toEqual({ stay: null, destinations: [] });
  const landing = days[away.length];
  expect(landing.location_to_start).toMatchObject({ is_airport: true });

  // A change since then keeps the days from becoming what they were, but there is a bed again.
  const row = landing.destinations![0].trip_day_destination_id;
  const deleted = await adam.call('DELETE', `/user_day_itineraries/${landing.id}/stops/${row}`);
  expect(deleted.status).toBeLessThan(300);
  await adam.post(`/flight_bookings/${id}/cancel`);
  const beds = (await trip.days()).slice(0, -1).map(({ stay }) => stay?.name);
  expect(beds).toEqual(beds.map(() => landing.stay!.name));
});

const week = Array.from({ length: 7 }, (_, at) => addDays(start, at));

/** What is done on the days, wherever one sleeps. */
const doneOn = (days: DayItinerary[]) =>
  days.map((day) => [day.name, ...namesOf(day).filter((name) => name !== day.stay?.name)]);

test.each(week)('another hotel or other dates keep no day cut short: from %s', async (from) => {
  const adam = await traveller();
  const end = addDays(from, 4);
  const florence = await adam.plan(`Florence for two ${from} to ${end}`);
  const before = doneOn(await florence.days());
  const { id } = await adam.fly('London', 'Florence', from, end);
  const among = doneOn(await florence.days());
  expect(among).not.toEqual(before);
  await adam.sleepElsewhere('Florence', from, end, (await florence.days())[0].stay!.name);
  expect(doneOn(await florence.days())).toEqual(among);
  await adam.post(`/flight_bookings/${id}/cancel`);
  expect(doneOn(await florence.days())).toEqual(before);
});

test('the days come back in the language that is read now, and not over a meal that was moved', async () => {
  const adam = await traveller();
  const trip = await adam.plan(`Florence for two ${start} to ${addDays(start, 4)}`);
  const textOf = async (at: number) => (await trip.days())[at].details;
  const before = await textOf(0);
  const first = await adam.fly('London', 'Florence', start);
  await adam.post('/change_locale', { locale: 'de' });
  await adam.post(`/flight_bookings/${first.id}/cancel`);
  expect(await textOf(0)).toContain('Mittagessen');
  await adam.post('/change_locale', { locale: 'en' });
  expect(await textOf(0)).toBe(before);

  const { id } = await adam.fly('London', 'Florence', start);
  await trip.ask('Dinner at nine on day 2');
  await adam.post(`/flight_bookings/${id}/cancel`);
  expect(await textOf(1)).toContain('21:00–');
});

test('a flight of an imported booking stays, whatever else is booked, and leaves with its date', async () => {
  const adam = await traveller();
  const end = addDays(start, 2);
  const trip = await adam.plan(`TP 1352 Lisbon LIS - London LHR ${start} 18:30 - 21:20`);
  const numbers = async () =>
    (await trip.days()).map((day) =>
      [day.arrival_flight_no ?? '', day.departure_flight_no ?? ''].join('|'),
    );
  const planned = doneOn(await trip.days());
  const imported = ['TP 1352|', '|', '|'];
  expect(await numbers()).toEqual(imported);
  const { id } = await adam.fly('London', 'Lisbon', end);
  expect(await numbers()).toEqual(['TP 1352|', '|', expect.stringMatching(/^\|\w\w \d+/)]);
  await adam.post(`/flight_bookings/${id}/cancel`);
  expect(await numbers()).toEqual(imported);
  expect(doneOn(await trip.days())).toEqual(planned);

  await trip.move(addDays(start, 1), addDays(end, 1));
  expect(await numbers()).toEqual(['|', '|', '|']);
  await trip.move(start, end);
  expect((await trip.days())[0]).toMatchObject({
    arrival_flight_no: 'TP 1352',
    arrival_flight_status: {
      departure: { iataCode: 'LIS', at: `${start}T18:30`, airport: { is_airport: true } },
      arrival: { iataCode: 'LHR', at: `${start}T21:20` },
    },
  });
});

// The guide has no page on Manchester.
test.each(['London', 'Manchester'])(
  'what is booked from %s is tracked no more, nor is what the traveler has chosen by hand',
  async (home) => {
    const adam = await traveller();
    const end = addDays(start, 2);
    const trip = await adam.plan(`Porto for two ${start} to ${end}`);
    await trip.track(home);
    const wish = { kind: 'flight', origin: home, adults: 2, depart_date: start };
    await adam.post('/price_trackings', { ...wish, destination: 'Porto', return_date: end });
    await adam.post('/price_trackings', { ...wish, destination: 'Rome' });
    const all = [`${home} Rome 2`, `${home} Porto 2`, `${home} Porto 2`];
    expect(await adam.flightsTracked()).toEqual(all);

    await adam.fly(home, 'Porto', start, '', [ann]);
    expect(await adam.flightsTracked()).toEqual(all);
    await adam.fly(home, 'Porto', start, '', [eve]);
    expect(await adam.flightsTracked()).toEqual([
      `${home} Rome 2`,
      `Porto ${home} 2`,
      `Porto ${home} 2`,
    ]);
    await adam.fly('Porto', home, end);
    expect(await adam.flightsTracked()).toEqual([`${home} Rome 2`]);
  },
);

test('a bed that is paid for ends the watch of its own hotel, and of no other in town', async () => {
  const adam = await traveller();
  const end = addDays(start, 2);
  const search = { city: 'Porto', check_in_date: start, check_out_date: end, adults: '2' };
  const { hotels } = await adam.get(`/hotels/search?${new URLSearchParams(search)}`);
  const nights = { kind: 'hotel', destination: 'Porto', checkin: start, checkout: end };
  const [other, booked] = hotels as HotelOffer[];
  for (const { hotelId: hotel_id } of [other, booked])
    await adam.post('/price_trackings', { ...nights, hotel_id });
  const watched = async () =>
    (await adam.get('/price_trackings?kind=hotel')).trackings.map(
      ({ hotel_name }: { hotel_name: string }) => hotel_name,
    );
  expect(await watched()).toEqual([booked.name, other.name]);
  await adam.sleepElsewhere('Porto', start, end, other.name);
  expect(await watched()).toEqual([other.name]);
});

test('what finds no room beside the flights is named', async () => {
  const adam = await traveller();
  const end = addDays(start, 3);
  const trip = await adam.plan(`Lisbon ${start} to ${end} with our children of 6 and 9`);
  const sights = (await trip.days()).flatMap((day) => namesOf(day).slice(0, -1));
  await adam.fly('London', 'Lisbon', start, end);
  const days = await trip.days();
  const told = days.map(
    ({ details }) => /Left out because there isn’t enough time: [^<]*/.exec(details!)?.[0] ?? '',
  );
  const named = sights.filter((name) => told.join().includes(name!));
  expect(named.length).toBeGreaterThan(0);
  expect(days.flatMap(namesOf).filter((name) => named.includes(name))).toEqual([]);
});

test('a flight home that is booked on the way changes no day that is over', async () => {
  const adam = await traveller();
  const end = addDays(start, 5);
  const trip = await adam.plan(`Porto ${start} to ${end}`);
  await adam.fly('London', 'Porto', start);
  const over = contentOf(await trip.days()).slice(0, 3);
  await adam.post('/dev/clock', { addMs: 63 * 86_400_000 });
  await adam.fly('Porto', 'London', end);
  const days = await trip.days();
  expect(days.at(-1)!.departure_flight_no).toBeTruthy();
  expect(contentOf(days).slice(0, 3)).toEqual(over);
});

test('who arrives the evening before and leaves the day after is only told so once the trip has moved', async () => {
  const adam = await traveller();
  const end = addDays(start, 2);
  const trip = await adam.plan(`Porto ${start} to ${end}`);
  await adam.fly('London', 'Porto', addDays(start, -1), addDays(end, 1));
  await adam.sleepElsewhere('Porto', addDays(start, -1), addDays(end, 1), null);
  expect(await trip.missed()).toBeUndefined();
  await trip.move(addDays(start, 7), addDays(end, 7));
  expect(await trip.missed()).toMatch(/^.+, \w{3} → OPO and OPO → \w{3}$/);
  // What is paid for since then is for the new dates.
  await adam.fly('London', 'Porto', addDays(start, 6));
  expect(await trip.missed()).toMatch(/^.+, \w{3} → OPO and OPO → \w{3}$/);
  await trip.move(start, end);
  expect(await trip.missed()).toMatch(/^\w{3} → OPO$/);
});

test('a trip that was moved tells what is paid for and no trip uses, as long as it is ahead', async () => {
  const adam = await traveller();
  const end = addDays(start, 2);
  const trip = await adam.plan(`Porto ${start} to ${end}`);
  await adam.fly('London', 'Porto', start, end);
  await adam.sleepElsewhere('Porto', start, end, null);
  const [{ id, hotel_summary }] = (await adam.get('/hotel_bookings')).bookings;
  expect(await trip.missed()).toBeUndefined();

  const all = new RegExp(`^${hotel_summary.name}, (\\w{3}) → OPO and OPO → \\1$`);
  await trip.move(addDays(start, 1), addDays(end, 1));
  expect(await trip.missed()).toMatch(all);
  const another = await adam.plan(`Porto ${start} to ${end}`);
  expect(await trip.missed()).toBeUndefined();
  await another.move(addDays(start, 30), addDays(end, 30));
  expect(await trip.missed()).toMatch(all);
  await trip.move(start, end);
  expect(await trip.missed()).toBeUndefined();

  await trip.move(addDays(start, 1), addDays(end, 1));
  await adam.post(`/hotel_bookings/${id}/cancel`);
  expect(await trip.missed()).toMatch(/^\w{3} → OPO and OPO → \w{3}$/);
  await adam.post('/dev/clock', { addMs: 61 * 86_400_000 });
  expect(await trip.missed()).toMatch(/^OPO → \w{3}$/);
});
