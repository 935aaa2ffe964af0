/*
 * Drives a running test server as a buyer and checks which hotel, from which source, each night of
 * a trip shows. Every case notes the planned beds, pays for a room, moves the trip between August
 * and December and looks at the beds again. The same trip is used from step to step, so each
 * expectation rests on the bookings and moves before it.
 */
import type { DayItinerary } from '@/records/trip';
import type { RunningServer } from '../startServer';
import { startTestServer } from '../testing/phone';
import { openBuyer } from './buyer.testkit';

let server: RunningServer;
beforeEach(async () => {
  server = await startTestServer({ planSeconds: 0 });
});
afterEach(() => server.close());

/**
 * Next year's dates lie ahead whenever the tests run, and a night that is over can't be paid for.
 */
const nextYear = new Date().getFullYear() + 1;
const august = [`${nextYear}-08-07`, `${nextYear}-08-11`] as const;
const december = [`${nextYear}-12-27`, `${nextYear}-12-31`] as const;

/**
 * The last day is left out because no night follows it: 7 to 11 August gives four entries, such as
 * "Some Hotel,booking". A day without a bed gives just ",".
 */
const bedsOf = (days: DayItinerary[]) =>
  days.slice(0, -1).map(({ stay }) => [stay?.name, stay?.source].join());

test('who has paid for a room sleeps there on its nights, wherever the trip has been since', async () => {
  const adam = await openBuyer(server.origin);
  const trip = await adam.plan(`Athens for two ${august.join(' to ')}`);
  const planned = await trip.days();
  // The bed is itself a stop of its day, so it is filtered out by name to compare the sights
  // alone.
  const sightsOf = ({ destinations, stay }: DayItinerary) =>
    destinations!.map(({ name }) => name).filter((name) => name !== stay?.name);
  // A day whose bed was removed keeps its last sight when a room is booked.
  const { id: second, stay: removed } = planned[1];
  const row = removed!.trip_day_destination_id;
  await adam.call('DELETE', `/user_day_itineraries/${second}/stops/${row}`);
  const rooms = await adam.roomsIn('Athens', ...august);
  // Neither room is the hotel planned for the first night, so its name there can't be a leftover
  // of the plan.
  const [room, other] = rooms.filter(({ name }) => name !== planned[0].stay!.name);
  await adam.sleep(room, ...august);

  expect(sightsOf((await trip.days())[1])).toEqual(sightsOf(planned[1]));

  await trip.move(...december, { replan: true });
  expect(await trip.missed()).toContain(room.name);
  expect(bedsOf(await trip.days()).join()).not.toContain('booking');
  await trip.move(...august);
  const booked = `${room.name},booking`;
  const back = await trip.days();
  expect(bedsOf(back)).toEqual([booked, booked, booked, booked]);
  expect(await trip.missed()).toBeUndefined();

  const copy = await trip.copy();
  // Bookings are looked up by the trip's owner, so the copy sleeps in the same room without a
  // purchase of its own.
  expect(bedsOf(await copy.days())).toEqual([booked, booked, booked, booked]);
  // Somebody sleeps there now, also after a day out of town.
  await trip.move(...december);
  // The copy is still in August and uses the room, so it isn't missed although this trip has left.
  expect(await trip.missed()).toBeUndefined();
  await trip.move(...august);

  // What is chosen on the trip itself counts more.
  const [{ id, stay }] = back;
  const bed = `/user_day_itineraries/${id}/stops/${stay!.trip_day_destination_id}/place`;
  const google_place_id = `local-${other.hotelId}`;
  // Only one night changes. No room has just been booked, so the traveller's choice outranks the
  // paid room there.
  await adam.call('PUT', bed, { google_place_id, scope: 'night' });
  expect(bedsOf(await trip.days())).toEqual([
    `${other.name},traveler`,
    ...[booked, booked, booked],
  ]);
});

test('the plan suggests its own hotels again where no room is paid for any more', async () => {
  const adam = await openBuyer(server.origin);
  const [from, to] = august;
  const trip = await adam.plan(`Lisbon and Porto for two ${from} to ${to}`);
  const before = await trip.days();
  const bedsNow = async () => bedsOf(await trip.days());
  const suggested = bedsOf(before);
  const rooms = await adam.roomsIn('Porto', from, to);
  const other = rooms.find(({ name }) => before.every(({ stay }) => stay?.name !== name))!;
  const room = await adam.sleep(other, from, to);
  // The room is paid for on all the nights, but only a night near Porto can take it, so the last
  // one is checked.
  expect((await bedsNow()).at(-1)).toBe(`${other.name},booking`);

  await trip.move(...december);
  expect(await bedsNow()).toEqual(suggested);
  await trip.move(...august);
  expect((await bedsNow()).at(-1)).toBe(`${other.name},booking`);
  await room.cancel();
  expect(await bedsNow()).toEqual(suggested);
});

test.each([
  ['booking', '\nBooking number: PAPER77'],
  ['document', ''],
])(
  'who sleeps elsewhere for a while is back in the hotel of their papers: as a %s',
  async (source, number) => {
    const adam = await openBuyer(server.origin);
    const [from, to] = august;
    const trip = await adam.plan(
      `Hotel Sanders, Copenhagen${number}\nCheck-in: ${from}\nCheck-out: ${to}`,
    );
    // The set folds equal nights together: a single entry means that every night has the same bed.
    const bedsNow = async () => [...new Set(bedsOf(await trip.days()))];
    const papers = [`Hotel Sanders,${source}`];
    expect(await bedsNow()).toEqual(papers);

    await trip.move(...december);
    const [inWinter] = await adam.roomsIn('Copenhagen', ...december);
    await adam.sleep(inWinter, ...december);
    expect(await bedsNow()).toEqual([`${inWinter.name},booking`]);
    await trip.move(...august);
    expect(await bedsNow()).toEqual(papers);

    await trip.move(...december, { replan: true });
    const [, inSummer] = await adam.roomsIn('Copenhagen', ...august);
    const room = await adam.sleep(inSummer, ...august);
    await trip.move(...august);
    // Paid rooms are searched before the papers, so this room wins on nights that both cover.
    expect(await bedsNow()).toEqual([`${inSummer.name},booking`]);
    await room.cancel();
    expect(await bedsNow()).toEqual(papers);
  },
);
