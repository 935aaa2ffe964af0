/*
 * Plays random stories of planning, booking, moving, copying and cancelling against a test server
 * and compares every trip with a small model kept here. The model is two lists, the trips and what
 * is paid for; each event changes them along with the server, and then all trips are read and
 * checked. At the end everything is cancelled and the trips move back, which must restore the
 * plans that nobody altered. The seed decides all choices, and the story of events is part of each
 * failure.
 */
import type { DayItinerary } from '@/records/trip';
import { addDays } from '../planner/guide/calendar';
import { startTestServer } from '../testing/phone';
import { openBuyer, person } from './buyer.testkit';

const start = addDays(new Date().toISOString().slice(0, 10), 60);
/**
 * The dates start 60 days ahead, so no booking has begun and each can be cancelled. With three
 * nights, the first two starts overlap and the others stand apart.
 */
const DATES = [0, 1, 7, 30, 180].map((days) => addDays(start, days));
const NIGHTS = 3;
/** The guide knows only one of them. */
const HOTELS = { Porto: 'Hotel Rosa', Florence: 'Hotel Davanzati' };
type Town = keyof typeof HOTELS;

interface Planned {
  trip: Awaited<ReturnType<Awaited<ReturnType<typeof openBuyer>>['plan']>>;
  town: Town;
  /**
   * The date it was first planned for. Moves don't update it, because the papers keep their nights
   * and the trip returns here at the end.
   */
  from: string;
  /** Where its papers say that one sleeps. */
  papers?: string;
  /** The hotel where it was planned to sleep, if no room was paid for then. */
  hotel?: unknown;
  /** What is done on its days, as long as nobody has changed that. */
  done?: string;
}

interface Paid {
  town: Town;
  from: string;
  to: string;
  /** None: it is a flight. */
  hotel?: string;
  cancel: () => Promise<unknown>;
  code?: string;
}

/**
 * A missing part leaves its space: a hotel from a document without a number reads "Hotel Rosa
 * document " with a space at the end, just as `papers` is built.
 */
const bedOf = ({ stay }: DayItinerary) =>
  [stay?.name, stay?.source, stay?.confirmation_number].join(' ');

/**
 * A bed becomes `false` instead of vanishing, so its place among the sights counts but the hotel's
 * name doesn't.
 */
const doneOn = (days: DayItinerary[]) =>
  days
    .flatMap(({ stay, destinations }) =>
      destinations!.map(({ name }) => name !== stay?.name && name),
    )
    .join();

async function storm(origin: string, seed: number): Promise<void> {
  // The 1 keeps the state from being zero for seed 0, where the generator would stay forever. Seed
  // 1 starts at 7920, and its first roll is 382306320 / 2147483647, about 0.178, which picks the
  // first of two towns, Porto.
  let state = seed * 7919 + 1;
  const roll = () => (state = (state * 48271) % 2147483647) / 2147483647;
  const pick = <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)];
  const story = [`seed ${seed}`];
  const buyer = await openBuyer(origin);
  // The seeds share one server, so trips the buyer already has are removed to match the empty
  // model.
  for (const { id } of (await buyer.get(buyer.list)).trips)
    await buyer.call('DELETE', `${buyer.list}/${id}`);

  const trips: Planned[] = [];
  /** The newest first. */
  let paid: Paid[] = [];

  const events = {
    async plan() {
      const [town, from] = [pick(['Porto', 'Florence'] as const), pick(DATES)];
      const to = addDays(from, NIGHTS);
      const source = pick([null, 'document', 'booking']);
      const number = source === 'booking' ? 'PAPER77' : '';
      const papers = `${HOTELS[town]}, ${town}\nCheck-in: ${from}\nCheck-out: ${to}`;
      const query = source
        ? papers + (number && `\nBooking number: ${number}`)
        : `${town} for two ${from} to ${to}`;
      const trip = await buyer.plan(query);
      story.push(`${trip.id} is planned: ${query}`);
      const days = await trip.days();
      // With a room paid for in this town, the first bed may be that room and says nothing about
      // the plan, so no planned hotel is noted then.
      const isFree = paid.every((one) => !one.hotel || one.town !== town);
      trips.push({
        trip,
        town,
        from,
        papers: source ? `${HOTELS[town]} ${source} ${number}` : undefined,
        hotel: isFree ? days[0].stay?.name : undefined,
        done: paid.every(({ hotel }) => hotel) ? doneOn(days) : undefined,
      });
    },
    async sleep() {
      const [{ town }, from] = [pick(trips), pick(DATES)];
      // Three nights are listed twice to come up half the time. One night covers a trip only in
      // part, and four reach beyond it.
      const to = addDays(from, pick([1, NIGHTS, NIGHTS, NIGHTS + 1]));
      const hotel = pick((await buyer.roomsIn(town, from, to)).slice(0, 6));
      // Nobody buys the same twice.
      const room = await buyer.sleep(hotel, from, to, `Ann ${story.length}`);
      const { cancel, hotel_confirmation_code: code } = room;
      // Put in front because the newest room wins a night, and the check takes the first that
      // fits.
      paid = [{ town, from, to, hotel: hotel.name, code, cancel }, ...paid];
      story.push(`${hotel.name} is paid for: ${code}, ${from} to ${to}`);
    },
    async fly() {
      const [{ town }, from] = [pick(trips), pick(DATES)];
      const to = addDays(from, NIGHTS);
      const people = [person(`Ann ${story.length}`)];
      const { cancel } = await buyer.fly('London', town, from, to, people);
      paid = [{ town, from, to, cancel }, ...paid];
      story.push(`a flight to ${town} is paid for: ${from} to ${to}`);
    },
    async cancel() {
      if (!paid.length) return;
      const one = pick(paid);
      paid = paid.filter((other) => other !== one);
      story.push(`${one.code ?? 'the flight'} is cancelled: ${one.town} from ${one.from}`);
      await one.cancel();
    },
    async move() {
      const [planned, from] = [pick(trips), pick(DATES)];
      const isReplanned = roll() < 0.3;
      // A new plan may bring other sights, so these are no longer compared at the end.
      if (isReplanned) planned.done = undefined;
      story.push(`${planned.trip.id} ${isReplanned ? 'is replanned for' : 'moves to'} ${from}`);
      const how = isReplanned ? { replan: true } : { keep_plan: true };
      await planned.trip.move(from, addDays(from, NIGHTS), how);
    },
    async copy() {
      const { trip, town, from, hotel } = pick(trips);
      const copy = await trip.copy();
      await copy.read();
      story.push(`${copy.id} is a copy of ${trip.id}`);
      // The copy keeps the original's planned date and hotel, but its papers and sights are not
      // part of the model.
      trips.push({ trip: copy, town, from, hotel });
    },
    async tell() {
      const planned = pick(trips);
      const message = pick(['Start two days later', 'Swap day 2 and day 3']);
      planned.done = undefined;
      story.push(`${planned.trip.id}: ${message}`);
      await planned.trip.ask(message);
    },
  };
  const names = Object.keys(events) as (keyof typeof events)[];

  async function look(): Promise<void> {
    // The story stands on both sides, so it never causes a failure but is printed with one.
    const expected = (what: unknown, wanted: unknown) =>
      expect({ story, what }).toEqual({ story, what: wanted });
    const read = await Promise.all(trips.map(({ trip }) => trip.read()));
    // A room is in use if some trip in its town spans the whole stay, from check-in to check-out.
    const isUsed = ({ town, from, to }: Paid) =>
      read.some((trip, at) => {
        const { from_date, to_date } = trip;
        return trips[at].town === town && from_date! <= from && to <= to_date!;
      });
    for (const [at, { trip, town, from, papers, hotel }] of trips.entries()) {
      const { day_itineraries, updated_at, date_fit_alerts: alerts } = read[at];
      // Reading applies the bookings too. A second read must find nothing left to change, so the
      // time of the update stays the same.
      expected((await trip.read()).updated_at, updated_at);
      const days = day_itineraries!;
      const there = paid.filter((one) => one.town === town);
      for (const [i, day] of days.slice(0, -1).entries()) {
        const date = day.date!;
        // The day of check-out is not a night: a stay from the 7th to the 10th covers the 7th, 8th
        // and 9th.
        const room = there.find((one) => one.hotel && one.from <= date && date < one.to);
        // After a move by one day, the papers still cover two of the three nights; the last one
        // falls outside.
        const isInPapers = papers && from <= date && date < addDays(from, NIGHTS);
        if (room) expected(bedOf(day), `${room.hotel} booking ${room.code}`);
        else if (isInPapers) expected(bedOf(day), papers);
        else {
          expected(bedOf(day), expect.not.stringContaining(' booking '));
          if (hotel && day.stay) expected(day.stay.name, hotel);
        }
        const { location_to_start: morning } = days[i + 1];
        // The next day begins where one slept, unless it begins at an airport.
        if (!morning?.is_airport) expected(morning?.name, day.stay?.name);
      }
      const flights = there.filter(({ hotel }) => !hotel);
      const [first, last] = [days[0], days.at(-1)!];
      expected(
        !!first.arrival_flight_no,
        flights.some((one) => one.from === first.date),
      );
      expected(
        !!last.departure_flight_no,
        flights.some((one) => one.to === last.date),
      );
      const missed = paid.filter(
        ({ hotel }) => hotel && alerts?.some(({ reason }) => reason?.includes(hotel)),
      );
      // Alerts are matched by hotel name, so two stays in one hotel both match when only one is
      // missed. Hence just one of them has to be unused.
      if (missed.length) expected(missed.every(isUsed), false);
    }
  }

  // The other events pick from the trips, so one must exist before the first of them.
  await events.plan();
  for (let step = 0; step < 12; step++) {
    // Five extra entries join the seven names: sleeping and moving each get 3 chances in 12,
    // cancelling 2 and the rest 1.
    await events[pick([...names, 'sleep', 'sleep', 'cancel', 'move', 'move'] as const)]();
    await look();
  }
  for (const { cancel } of paid) await cancel();
  paid = [];
  for (const { trip, from } of trips) await trip.move(from, addDays(from, NIGHTS));
  story.push('all is cancelled, and each trip is back');
  await look();
  for (const { trip, done } of trips)
    if (done)
      expect([...story, trip.id, doneOn(await trip.days())]).toEqual([...story, trip.id, done]);
}

test('in whatever order one books, moves and cancels, trips sleep and fly as is paid for', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    // FROM=7 with STORMS=1 plays seed 7 alone.
    const first = Number(process.env.FROM ?? 1);
    const count = Number(process.env.STORMS ?? 10);
    for (let seed = first; seed < first + count; seed++) await storm(server.origin, seed);
  } finally {
    await server.close();
  }
});
