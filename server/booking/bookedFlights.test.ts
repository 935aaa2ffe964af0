/*
 * Plays a buyer against a test server that is started anew for each test: trips are planned,
 * flights and rooms booked, cancelled or missed, and the days read again. Most tests take a
 * snapshot before a booking and compare it with the days afterwards, so the order of the calls is
 * part of what is tested. The first ones follow how flights cut the days short and how these come
 * back. The later ones turn to price trackings, to notes about what was moved or left out, and to
 * bookings that a trip no longer uses.
 */
import type { DayItinerary } from '@/records/trip';
import { addDays } from '../planner/guide/calendar';
import type { RunningServer } from '../startServer';
import { startTestServer } from '../testing/phone';
import { openBuyer, person } from './buyer.testkit';

let server: RunningServer;
beforeEach(async () => {
  server = await startTestServer({ planSeconds: 0 });
});
afterEach(() => server.close());

/**
 * Sixty days ahead, counted in UTC. Tests that move the clock build on this number: 63 days from
 * now is day 4 of a trip that starts here.
 */
const start = addDays(new Date().toISOString().slice(0, 10), 60);

/** Of "2027-03-11T13:45", after midnight. */
const minutesOf = (time: string) => Number(time.slice(11, 13)) * 60 + Number(time.slice(14, 16));

/**
 * The bed of the night can be among these names, so tests that ask what is done on a day take it
 * out first.
 */
const namesOf = ({ destinations }: DayItinerary) => destinations!.map(({ name }) => name);

/**
 * Holds titles, hotels, stops and their hours but no row ids, since a bed that is put back gets a
 * new id while the day still counts as the same.
 */
const contentOf = (days: DayItinerary[]) =>
  days.map(({ name, stay, destinations }) => [
    name,
    stay?.name,
    destinations?.map((stop) => [stop.name, stop.visit?.from]),
  ]);

test('a trip begins when its flight has landed, ends before the next one leaves, and forgets both', async () => {
  const adam = await openBuyer(server.origin);
  const end = addDays(start, 2);
  const trip = await adam.plan(`Porto ${start} to ${end}`);
  const day = (await trip.days()).at(-1);
  // A pin of the traveler's own. Unlike a sight of the guide it may lose its hour to a flight, but
  // never its place on the trip.
  const rosa = { name: 'Aunt Rosa', latitude: 41.15, longitude: -8.61, source: 'pin' };
  const own = { client_key: 'rosa-1', custom_place: rosa };
  const added = await adam.call('POST', `/user_day_itineraries/${day!.id}/stops`, own);
  expect(added.status).toBeLessThan(300);
  // Taken after the pin was added, so cancelling must bring back her stop as well as the planned
  // ones.
  const before = contentOf(await trip.days());
  const { id, lands } = await adam.fly('London', 'Porto', start, end);
  const [first, , last] = await trip.days();
  expect(first).toMatchObject({
    arrival_flight_no: expect.stringMatching(/^\w\w \d+/),
    arrival_flight_status: { arrival: { at: lands, airport: { is_airport: true } } },
  });
  // Stops without a visit have no hour to compare.
  for (const { visit } of first.destinations!)
    if (visit) expect(visit.from).toBeGreaterThan(minutesOf(lands));
  // Looks through all days, because the cut may have left her on another day than the one she was
  // added to.
  expect((await trip.days()).flatMap(namesOf)).toContain('Aunt Rosa');
  const leaves = last.departure_flight_status!.departure!.at;
  for (const { visit } of last.destinations!)
    if (visit) expect(visit.to).toBeLessThan(minutesOf(leaves));

  // The booking keeps its date while the trip goes a day further, so the flight leaves the first
  // day. Moving back picks it up again without a new booking.
  await trip.move(addDays(start, 1), addDays(start, 3));
  expect((await trip.days())[0].arrival_flight_no).toBeFalsy();
  await trip.move(start, end);
  expect((await trip.days())[0].arrival_flight_no).toBeTruthy();
  await adam.post(`/flight_bookings/${id}/cancel`);
  expect(contentOf(await trip.days())).toEqual(before);
});

test('nothing is planned before the landing, and a trip that leaves its flights has its days back', async () => {
  const adam = await openBuyer(server.origin);
  const trip = await adam.plan(`Porto ${start} to ${addDays(start, 3)}`);
  // The last stop of each day is dropped, so that a day with nothing but its bed reads as empty.
  const visits = async () => (await trip.days()).map((day) => namesOf(day).slice(0, -1));
  const before = await visits();
  const { lands } = await adam.fly('London', 'Porto', start);
  // Makes sure the case is the one meant: a landing at 21:00 is minute 1260, past the 1140 after
  // which a day counts as travel only.
  expect(Number(lands.slice(11, 13))).toBeGreaterThan(20);
  expect((await visits())[0]).toEqual([]);
  await trip.ask('Start two days later');
  // The flight stays on its own date, two days before the trip now begins, so the first day has
  // neither its number nor its cut.
  expect((await trip.days())[0]).toMatchObject({
    date: addDays(start, 2),
    arrival_flight_no: null,
  });
  expect(await visits()).toEqual(before);

  await trip.ask('Start two days earlier');
  // The landing binds whichever day comes first, so the swap must not bring sights into the
  // evening of arrival.
  await trip.ask('Swap day 1 and day 2');
  expect((await visits())[0]).toEqual([]);
});

test('who lands late in a hotel that nobody can find still knows their flight', async () => {
  const adam = await openBuyer(server.origin);
  const dates = `Check-in: ${start}\nCheck-out: ${addDays(start, 3)}`;
  const trip = await adam.plan(`Hotel Rosa, Porto\n${dates}`);
  await adam.fly('London', 'Porto', start);
  const flightNow = async () => (await trip.days())[0].arrival_flight_no;
  // Read twice in a row, as the number has to be there on the second reading too.
  expect([await flightNow(), await flightNow()]).toEqual([expect.any(String), expect.any(String)]);
});

test('who lands on the next day has no bed on the first, also on a trip that is planned later', async () => {
  const adam = await openBuyer(server.origin);
  const end = addDays(start, 4);
  // Booked before the trip exists, so planning itself has to find the flight and fit the days to
  // it.
  const { id, lands } = await adam.fly('London', 'Bangkok', start);
  const trip = await adam.plan(`Bangkok ${start} to ${end}`);
  const days = await trip.days();
  const away = days.filter(({ date }) => date! < lands.slice(0, 10));
  // Without this the loop below could pass with no day to look at.
  expect(away.length).toBeGreaterThan(0);
  for (const { stay, destinations } of away)
    expect({ stay, destinations }).toEqual({ stay: null, destinations: [] });
  // The days before the landing lead the list, so their count is the index of the day of landing:
  // one night aboard makes it days[1].
  const landing = days[away.length];
  expect(landing.location_to_start).toMatchObject({ is_airport: true });

  // A change since then keeps the days from becoming what they were, but there is a bed again.
  const row = landing.destinations![0].trip_day_destination_id;
  const deleted = await adam.call('DELETE', `/user_day_itineraries/${landing.id}/stops/${row}`);
  expect(deleted.status).toBeLessThan(300);
  await adam.post(`/flight_bookings/${id}/cancel`);
  // The last day is left out because nobody sleeps there on the day of leaving.
  const beds = (await trip.days()).slice(0, -1).map(({ stay }) => stay?.name);
  // The nights that were spent aboard take the bed of the first night in town, so one hotel name
  // is expected throughout.
  expect(beds).toEqual(beds.map(() => landing.stay!.name));
});

test('what the night aboard takes away finds no room before the landing', async () => {
  const adam = await openBuyer(server.origin);
  const trip = await adam.plan(`Rome ${start} to ${addDays(start, 3)}`);
  const before = contentOf(await trip.days());
  const { id, lands } = await adam.fly('Tokyo', 'Rome', start);
  const [aboard, landing] = await trip.days();
  // The flight has to land on day 2, or there would be no night aboard to test.
  expect(lands.slice(0, 10)).toBe(landing.date);
  expect(aboard.name).toBe('On the way to Rome');
  // Stops without an hour fall out here, and the next line makes sure that some are left to
  // compare.
  const visits = landing.destinations!.flatMap(({ visit }) => visit ?? []);
  expect(visits.length).toBeGreaterThan(0);
  for (const { from } of visits) expect(from).toBeGreaterThan(minutesOf(lands));
  await adam.post(`/flight_bookings/${id}/cancel`);
  expect(contentOf(await trip.days())).toEqual(before);
});

/**
 * Seven dates in a row, so each weekday is once the first day of the trip.
 */
const week = Array.from({ length: 7 }, (_, at) => addDays(start, at));

/** What is done on the days, wherever one sleeps. */
const doneOn = (days: DayItinerary[]) =>
  days.map((day) => [day.name, ...namesOf(day).filter((name) => name !== day.stay?.name)]);

test.each(week)('another hotel or other dates keep no day cut short: from %s', async (from) => {
  const adam = await openBuyer(server.origin);
  const end = addDays(from, 4);
  const florence = await adam.plan(`Florence for two ${from} to ${end}`);
  const before = doneOn(await florence.days());
  const flight = await adam.fly('London', 'Florence', from, end);
  const days = await florence.days();
  const among = doneOn(days);
  // The flights must really have changed something, or the comparisons below would prove nothing.
  expect(among).not.toEqual(before);
  const rooms = await adam.roomsIn('Florence', from, end);
  await adam.sleep(
    rooms.find(({ name }) => name !== days[0].stay!.name)!,
    from,
    end,
  );
  // Hotel names are not part of the comparison, so the new bed may differ while the cut days must
  // stay as the flights left them.
  expect(doneOn(await florence.days())).toEqual(among);
  await flight.cancel();
  expect(doneOn(await florence.days())).toEqual(before);
});

test('the days come back in the language that is read now, and not over a meal that was moved', async () => {
  const adam = await openBuyer(server.origin);
  const trip = await adam.plan(`Florence for two ${start} to ${addDays(start, 4)}`);
  const textOf = async (at: number) => (await trip.days())[at].details;
  const before = await textOf(0);
  const first = await adam.fly('London', 'Florence', start);
  // Changed between booking and cancelling: the days were put aside in English and have to come
  // back in German, then in English again word for word.
  await adam.post('/change_locale', { locale: 'de' });
  await adam.post(`/flight_bookings/${first.id}/cancel`);
  expect(await textOf(0)).toContain('Mittagessen');
  await adam.post('/change_locale', { locale: 'en' });
  expect(await textOf(0)).toBe(before);

  const { id } = await adam.fly('London', 'Florence', start);
  // This change is made while the flight is booked. Cancelling must not bring back the former day
  // over it, so dinner still begins at 21:00.
  await trip.ask('Dinner at nine on day 2');
  await adam.post(`/flight_bookings/${id}/cancel`);
  expect(await textOf(1)).toContain('21:00–');
});

test('a flight of an imported booking stays, whatever else is booked, and leaves with its date', async () => {
  const adam = await openBuyer(server.origin);
  const end = addDays(start, 2);
  const trip = await adam.plan(`TP 1352 Lisbon LIS - London LHR ${start} 18:30 - 21:20`);
  // Writes a day as arrival, bar, departure: "TP 1352|" has only an arrival, "|" has neither.
  const numbers = async () =>
    (await trip.days()).map((day) =>
      [day.arrival_flight_no ?? '', day.departure_flight_no ?? ''].join('|'),
    );
  const planned = doneOn(await trip.days());
  const imported = ['TP 1352|', '|', '|'];
  expect(await numbers()).toEqual(imported);
  const { id } = await adam.fly('London', 'Lisbon', end);
  expect(await numbers()).toEqual(['TP 1352|', '|', expect.stringMatching(/^\|\w\w \d+/)]);
  // Only the booked flight goes with its cancellation. The imported one belongs to the trip itself
  // and must be left on day 1.
  await adam.post(`/flight_bookings/${id}/cancel`);
  expect(await numbers()).toEqual(imported);
  expect(doneOn(await trip.days())).toEqual(planned);

  await trip.move(addDays(start, 1), addDays(end, 1));
  // The imported flight has a fixed date, so a trip that starts a day later shows it nowhere.
  expect(await numbers()).toEqual(['|', '|', '|']);
  await trip.move(start, end);
  // The number alone would not do: airports and hours from the import must have outlived the time
  // when no day showed them.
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
    const adam = await openBuyer(server.origin);
    const end = addDays(start, 2);
    const trip = await adam.plan(`Porto for two ${start} to ${end}`);
    const asked = { user_trip_preference_id: trip.id, origin: home, adults: 2 };
    const { run } = await adam.post('/trip_concierge_runs', asked);
    await adam.get(`/trip_concierge_runs/${run.id}`);
    const tracked = async () =>
      (await adam.get('/price_trackings?kind=flight')).trackings.map(
        ({ origin, destination, adults }: Record<string, unknown>) =>
          `${origin} ${destination} ${adults}`,
      );
    const wish = { kind: 'flight', origin: home, adults: 2, depart_date: start };
    await adam.post('/price_trackings', { ...wish, destination: 'Porto', return_date: end });
    await adam.post('/price_trackings', { ...wish, destination: 'Rome' });
    // Two were added by hand, yet three are expected, because the run watches a flight to Porto as
    // well. The newest stands first.
    const all = [`${home} Rome 2`, `${home} Porto 2`, `${home} Porto 2`];
    expect(await tracked()).toEqual(all);

    // One seat of the two that are watched for, so everything is still tracked.
    await adam.fly(home, 'Porto', start, '', [person('Ann')]);
    expect(await tracked()).toEqual(all);
    const eve = await adam.fly(home, 'Porto', start, '', [person('Eve')]);
    // Once Eve has a seat too, both adults are on their way. The watches to Porto turn into ones
    // for the way back, and Rome is not touched.
    const waysBack = [`${home} Rome 2`, `Porto ${home} 2`, `Porto ${home} 2`];
    expect(await tracked()).toEqual(waysBack);
    await eve.cancel();
    // With one seat given back the way there is open again.
    expect(await tracked()).toContain(`${home} Porto 2`);
    await adam.fly(home, 'Porto', start, '', [person('Eve')]);
    expect(await tracked()).toEqual(waysBack);
    // Many leave on the day after.
    await adam.fly('Porto', home, addDays(end, 1));
    expect(await tracked()).toEqual([`${home} Rome 2`]);
  },
);

test('a bed that is paid for ends the watch of its own hotel, and of no other in town', async () => {
  const adam = await openBuyer(server.origin);
  const end = addDays(start, 2);
  const nights = { kind: 'hotel', destination: 'Porto', checkin: start, checkout: end };
  const [other, booked] = await adam.roomsIn('Porto', start, end);
  for (const { hotelId: hotel_id } of [other, booked])
    await adam.post('/price_trackings', { ...nights, hotel_id });
  const watched = async () =>
    (await adam.get('/price_trackings?kind=hotel')).trackings.map(
      ({ hotel_name }: { hotel_name: string }) => hotel_name,
    );
  // Newest first: the hotel that will be booked was added last.
  expect(await watched()).toEqual([booked.name, other.name]);
  await adam.sleep(booked, start, end);
  // The other hotel has the same town and the same nights, so only the hotel itself can tell the
  // two watches apart.
  expect(await watched()).toEqual([other.name]);
});

test('what finds no room beside the flights is named, and so is what has gone to another day', async () => {
  const adam = await openBuyer(server.origin);
  const end = addDays(start, 3);
  const trip = await adam.plan(`Lisbon ${start} to ${end} with our children of 6 and 9`);
  const before = (await trip.days()).map((day) => namesOf(day).filter((n) => n !== day.stay?.name));
  const sights = before.flat();
  await adam.fly('London', 'Lisbon', start, end);
  const days = await trip.days();
  // Gathers each stop that is now on another day, with the text of the day it left. One that went
  // from day 1 to day 3 is expected there after "Moved to day 3: ". Stops that stayed or are gone
  // give nothing.
  const moved = before.flatMap((names, at) =>
    names.flatMap((name) => {
      const to = days.findIndex((day) => namesOf(day).includes(name));
      return to < 0 || to === at ? [] : [[days[at].details, `Moved to day ${to + 1}: `, name]];
    }),
  );
  expect(moved.length).toBeGreaterThan(0);
  // Other names may stand between the heading and this one, but no tag, so both have to be in the
  // same note.
  for (const [details, ...told] of moved) expect(details).toMatch(new RegExp(told.join('[^<]*')));
  const told = days.map(
    ({ details }) => /Left out because there isn’t enough time: [^<]*/.exec(details!)?.[0] ?? '',
  );
  const named = sights.filter((name) => told.join().includes(name!));
  expect(named.length).toBeGreaterThan(0);
  // A name cannot be told as left out and still stand on a day.
  expect(days.flatMap(namesOf).filter((name) => named.includes(name))).toEqual([]);
});

test('a flight home that is booked on the way changes no day that is over', async () => {
  const adam = await openBuyer(server.origin);
  const end = addDays(start, 5);
  const trip = await adam.plan(`Rome ${start} to ${end}`);
  await adam.fly('Naples', 'Rome', start);
  const over = contentOf(await trip.days()).slice(0, 3);
  // Today becomes the fourth day of the trip, so the first three are over.
  await adam.post('/dev/clock', { addMs: 63 * 86_400_000 });
  await adam.fly('Rome', 'Naples', end);
  const days = await trip.days();
  expect(days.at(-1)!.departure_flight_no).toBeTruthy();
  // The snapshot was taken after the flight there was booked, so the days that are over keep the
  // cut it made.
  expect(contentOf(days).slice(0, 3)).toEqual(over);
});

test('who arrives the evening before and leaves the day after is only told so once the trip has moved', async () => {
  const adam = await openBuyer(server.origin);
  const end = addDays(start, 2);
  const trip = await adam.plan(`Porto ${start} to ${end}`);
  await adam.fly('London', 'Porto', addDays(start, -1), addDays(end, 1));
  const [hotel] = await adam.roomsIn('Porto', addDays(start, -1), addDays(end, 1));
  await adam.sleep(hotel, addDays(start, -1), addDays(end, 1));
  // Flights and room reach a day beyond the trip at both ends, which counts as fitting and is not
  // reported.
  expect(await trip.missed()).toBeUndefined();
  await trip.move(addDays(start, 7), addDays(end, 7));
  expect(await trip.missed()).toMatch(/^1: .+, \w{3} → OPO and OPO → \w{3}$/);
  // What is paid for since then is for the new dates.
  await adam.fly('London', 'Porto', addDays(start, 6));
  expect(await trip.missed()).toMatch(/^1: .+, \w{3} → OPO and OPO → \w{3}$/);
  // At the old dates the first bookings fit again, and what is left over is the flight that was
  // paid for a week later.
  await trip.move(start, end);
  expect(await trip.missed()).toMatch(/^1: \w{3} → OPO$/);
});

// The trip begins in Lisbon and ends in Porto. With flights to Lisbon and back, the one home on
// day 6 leaves from the wrong town; with Porto, it is the one that arrives on day 1.
test.each([
  ['Lisbon', /^6: LIS → \w{3}$/],
  ['Porto', /^1: \w{3} → OPO$/],
])(
  'a trip from Lisbon to Porto tells on its day which flight it misses of those to %s and back',
  async (town, missed) => {
    const adam = await openBuyer(server.origin);
    const end = addDays(start, 5);
    const trip = await adam.plan(`Lisbon and Porto ${start} to ${end}`);
    await adam.fly('Madrid', town, start, end);
    expect(await trip.missed()).toMatch(missed);
  },
);

test('a room is missed where the trip sleeps elsewhere on one of its nights, and not aboard', async () => {
  const adam = await openBuyer(server.origin);
  const end = addDays(start, 5);
  const trip = await adam.plan(`Lisbon and Porto ${start} to ${end}`);
  const [hotel] = await adam.roomsIn('Lisbon', start, end);
  await adam.sleep(hotel, start, end);
  // The room is paid for in Lisbon on all nights, but the trip sleeps in Porto on some. It is told
  // once, on day 1.
  expect(await trip.missed()).toBe(`1: ${hotel.name}`);

  const tokyo = await adam.plan(`Tokyo ${start} to ${end}`);
  await adam.fly('London', 'Tokyo', start);
  const [inTokyo] = await adam.roomsIn('Tokyo', start, end);
  await adam.sleep(inTokyo, start, end);
  // The first night is spent on the plane, so the room is empty then, and yet it must not count as
  // missed.
  expect((await tokyo.days())[0].stay).toBeNull();
  expect(await tokyo.missed()).toBeUndefined();
});

test('a trip that was moved tells what is paid for and no trip uses, as long as it is ahead', async () => {
  const adam = await openBuyer(server.origin);
  const end = addDays(start, 2);
  const trip = await adam.plan(`Porto ${start} to ${end}`);
  await adam.fly('London', 'Porto', start, end);
  const [hotel] = await adam.roomsIn('Porto', start, end);
  const room = await adam.sleep(hotel, start, end);
  expect(await trip.missed()).toBeUndefined();

  // The back reference wants the flight home to end at the airport where the first one began. With
  // the trip a day later, the flight home on the third of the old dates falls on day 2.
  const all = new RegExp(`^1: ${hotel.name} and (\\w{3}) → OPO, 2: OPO → \\1$`);
  await trip.move(addDays(start, 1), addDays(end, 1));
  expect(await trip.missed()).toMatch(all);
  const another = await adam.plan(`Porto ${start} to ${end}`);
  // The second trip has the old dates and uses all three bookings, so the first has nothing more
  // to tell until the other moves away.
  expect(await trip.missed()).toBeUndefined();
  await another.move(addDays(start, 30), addDays(end, 30));
  expect(await trip.missed()).toMatch(all);
  await trip.move(start, end);
  expect(await trip.missed()).toBeUndefined();

  await trip.move(addDays(start, 1), addDays(end, 1));
  await room.cancel();
  // A cancelled room is no longer paid for, so only the flights are left to tell.
  expect(await trip.missed()).toMatch(/^1: \w{3} → OPO, 2: OPO → \w{3}$/);
  // Now it is the day after the first flight, so that one is over and no longer told, while the
  // flight home is still a day ahead.
  await adam.post('/dev/clock', { addMs: 61 * 86_400_000 });
  expect(await trip.missed()).toMatch(/^2: OPO → \w{3}$/);
});
