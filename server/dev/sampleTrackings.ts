/*
 * Gives an owner three tracked prices that began thirty days ago: a hotel stay in Rome and two
 * flights there from London. The second flight is picked from a row of candidates by comparing
 * what findPrice says for the start and for now. All three are stored with the same start and
 * currency that the comparison used.
 */
import type { Backend } from '../core/backend';
import { addDays } from '../planner/guide/calendar';
import { allCities } from '../planner/guide/places';
import { findPrice } from '../tracking/findPrice';
import { trackingsOf } from '../tracking/trackings';
import type { Tracked, TrackedFlight } from '../tracking/tracked';

const DAY = 86_400_000;
const TRACKED_FOR = 30 * DAY;

/** Prices that somebody has tracked for a month. Two of them are of one route, to compare. */
export function sampleTrackings(backend: Backend, owner: number, today: string): void {
  const party = { adults: 2, children_ages: [] };
  // Both numbers are days, the second counted from departure: toRome(45, 12) leaves on day 45 and
  // returns on day 57.
  const toRome = (days: number, nights: number): TrackedFlight => ({
    kind: 'flight',
    origin: 'London',
    destination: 'Rome',
    one_way: false,
    ...party,
    depart_date: addDays(today, days),
    return_date: addDays(today, days + nights),
    cabin_class: 'ECONOMY',
    flight_numbers: [],
  });
  // Rome has to be in the guide with at least one stay, or this function throws.
  const [hotel] = allCities().find(({ city }) => city === 'Rome')!.stays;
  const stay: Tracked = {
    kind: 'hotel',
    hotel_id: String(hotel.id),
    hotel_name: hotel.name,
    destination: 'Rome',
    rooms: 1,
    room_name: '',
    board: '',
    ...party,
    checkin: addDays(today, 45),
    checkout: addDays(today, 49),
  };
  const now = backend.now();
  const since = now - TRACKED_FOR;
  const currency = 'EUR';
  const priceAt = (tracked: Tracked, instant: number) => {
    const found = findPrice(tracked, instant, currency);
    return 'price' in found ? found.price : Infinity;
  };
  // Below 1 the price has fallen: 200 then and 150 now give 0.75. The lowest share sorts first.
  const share = (tracked: Tracked) => priceAt(tracked, now) / priceAt(tracked, since);
  // Whoever opens the sample wants to see what a good day to buy looks like.
  const [fallen] = Array.from({ length: 36 }, (_, i) => toRome(70 + 3 * i, 12))
    .map((tracked) => ({ tracked, share: share(tracked) }))
    .sort((a, b) => a.share - b.share);
  // The candidates leave 70 to 175 days from today, so none of them is the flight of day 45.
  for (const tracked of [stay, toRome(45, 12), fallen.tracked])
    trackingsOf(backend).add({ owner, tripId: null, since, currency, tracked });
}
