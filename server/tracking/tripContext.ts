/*
 * Reads from a trip's days where it begins and ends, where it sleeps and who travels.
 * `tripContext` puts this together from `cityOfDay` and `staysOf`; the forms get it in the
 * caller's words, and the choice of what to track uses it with the English names.
 */
import type { TrackingTripContext } from '../../src/records/priceTracking';
import type { Backend } from '../core/backend';
import { addDays } from '../planner/guide/calendar';
import { cityOf } from '../planner/guide/places';
import type { CityRecord } from '../planner/guide/places.types';
import { english } from '../planner/words/tripWords';
import { type StoredDay, tripsOf } from '../trips/trips';

/**
 * The bed is asked before the day's destinations: a day in Rome with a night in Florence counts as
 * Florence. Null if none of them lies in a known city.
 */
function cityOfDay({ record }: StoredDay): CityRecord | null {
  const bed = record.location_for_sleep;
  const places = [typeof bed === 'object' ? bed : null, ...(record.destinations ?? [])];
  for (const place of places) {
    const city = place?.id ? cityOf(Number(place.id)) : null;
    if (city) return city;
  }
  return null;
}

type Stay = NonNullable<TrackingTripContext['stays']>[number];

/**
 * A night without a stay or source gives the text "undefined", which isn't in the list, so it
 * counts as not booked.
 */
const BOOKED = ['document', 'booking'];
export const isBooked = ({ record }: StoredDay) => BOOKED.includes(String(record.stay?.source));

/** At a place of the traveller's own, such as a friend's. */
export const isPinned = ({ record }: StoredDay) => record.stay?.kind === 'pinned';

/** Nobody needs a bed on the night that they spend on the way. */
const isOnRoad = ({ record: { stay, location_for_sleep: bed } }: StoredDay) =>
  !stay && !!bed && typeof bed === 'object' && !!bed.transit_hub_type;

/** Nights in one city after another are one stay, unless only some of them are booked. */
function staysOf(days: StoredDay[], from: string): Stay[] {
  const stays: Stay[] = [];
  // The last day has no night: four days make three. Day `i` is taken as `from` plus `i`, so days
  // must be in order and without gaps.
  for (const [i, day] of days.slice(0, -1).entries()) {
    const city = isOnRoad(day) || isPinned(day) ? null : cityOfDay(day);
    // A skipped night leaves a gap, so the same city after it starts a new stay.
    if (!city) continue;
    const [checkin, checkout] = [addDays(from, i), addDays(from, i + 1)];
    const last = stays.at(-1);
    // Three nights in Rome from 1 May with only the third booked give 1 to 3 May and 3 to 4 May.
    // So the first night of a stay tells whether all of it is booked. On the first day `last` is
    // missing, and `days[-1]` is never read.
    const goesOn = last?.checkout === checkin && isBooked(day) === isBooked(days[i - 1]);
    if (goesOn && last.city === city.city) last.checkout = checkout;
    else stays.push({ city: city.city, checkin, checkout });
  }
  return stays;
}

const pointOf = (city: CityRecord | undefined) =>
  city && { latitude: city.lat, longitude: city.lng };

/** What the forms for a trip's trackings begin with. `place` names its cities. */
export function tripContext(
  backend: Backend,
  tripId: number,
  { place } = english,
): TrackingTripContext {
  // The trip has to exist: an unknown id throws here.
  const trips = tripsOf(backend);
  const { region, from_date, to_date, no_of_adults, no_of_kids, children_ages } =
    trips.get(tripId)!.record;
  const days = trips.days(tripId);
  // Counts the last day too, unlike the stays, since one may leave from a city without sleeping
  // there.
  const known = days.map(cityOfDay).filter((city) => city !== null);
  const [first, last] = [known[0], known.at(-1)];
  return {
    region: region ?? undefined,
    from_date: from_date ?? undefined,
    to_date: to_date ?? undefined,
    arrival_city: first && place(first.city),
    departure_city: last && place(last.city),
    arrival_point: pointOf(first),
    departure_point: pointOf(last),
    round_trip: true,
    stays: from_date
      ? staysOf(days, from_date).map((stay) => ({ ...stay, city: place(stay.city) }))
      : [],
    no_of_adults: no_of_adults ?? undefined,
    no_of_kids: no_of_kids ?? undefined,
    children_ages,
  };
}
