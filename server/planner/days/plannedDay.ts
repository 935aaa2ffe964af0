/*
 * Turns one scheduled day of a stay into the record that the trip shows. plannedDay makes a stop
 * of each item except breaks, puts the hubs of an arrival before them, and passes the same stops
 * on to the day's text. Headline, name and mode of travel are worked out separately from the same
 * items. The caller shares one set of names between the days of the trip, and still changes some
 * results afterwards, such as where a day starts or ends.
 */
import type { PlannedVisit } from '../../../src/records/trip';
import { kilometres, leavingAt, minutesBetween } from '../guide/distance';
import { firstOpening } from '../guide/openHours';
import { iconOf, placeRecord, withCountry, type GuidePlace } from '../guide/placeRecord';
import { say, tell, town, type Said, type Value } from '../words/said';
import type { TripWords } from '../words/tripWords';
import { dayName, daySummary, workingDayName } from './dayTexts';
import type { Journey } from './journey';
import { nightRecord } from './nightRecord';
import { ownPlace } from './ownPlace';
import type { PlannedDay, PlannedStop } from './plan.types';
import type { StayDay } from './planDays';
import { note, stayEntries } from './stayEntries';
import { wayOut } from './wayOut';

/**
 * The keys are also the modes that modeOf may return, so a new mode needs its icon here.
 */
export const modeIcons = {
  walking: '🚶',
  bike: '🚲',
  bus: '🚌',
  train: '🚆',
  car: '🚗',
  plane: '✈️',
  boat: '⛴️',
};

/** The way that leads to a new town on the first day there. */
export interface Arrival {
  journey: Journey;
  /**
   * These come before the day's own stops, and the day starts at the first. With isOvernight there
   * has to be at least one, as planLegs takes the last for the end of that day.
   */
  hubs: PlannedStop[];
  /** How a town without a station of ours is reached. */
  visit: PlannedVisit;
  /** "From Rome to Florence" */
  title: Said;
  told: Said[];
  /** When one is in the new town, in minutes after midnight by its clocks. */
  inTown: number;
  /** The night is spent on the way. */
  isOvernight: boolean;
}

/**
 * An arrival decides first, then a trip out of town, then the longest hop between neighbouring
 * spots. Hops of 0.5 and 2.5 km exceed 2.2, so the day goes by the city's transit, or by bus if it
 * names none; a longest hop of exactly 2.2 km is still walked.
 */
function modeOf(stay: StayDay, arrival: Arrival | null): keyof typeof modeIcons {
  if (arrival) return arrival.journey.mode;
  const trip = stay.items.find(({ what }) => what.type === 'day_trip')?.what;
  if (trip?.type === 'day_trip') return trip.place.travel;
  // Items without a position drop out, so a hop is measured straight across them.
  const spots = stay.items.flatMap((item) => (item.at ? [item.at] : []));
  const legs = spots.slice(1).map((spot, index) => kilometres(spots[index], spot));
  const far = stay.shortWays ? 0.6 : 2.2;
  return Math.max(0, ...legs) > far ? (stay.city.transit ?? 'bus') : 'walking';
}

type Item = StayDay['items'][number];

/** When the day has the traveller there, who comes from what is on the list before it. */
function visitOf(item: Item, items: Item[]): PlannedVisit {
  const { from, to, at, isWritten } = item;
  // The item must be the very object in the list: for a copy indexOf gives -1, and the slice would
  // hold all but the last item.
  const earlier = items.slice(0, items.indexOf(item));
  // A break is no place to come from, but its end still counts below: one leaves after the last
  // earlier item, break or not.
  const before = earlier.findLast((one) => one.what.type !== 'break');
  const way = wayOut(item, items);
  const minutes = way ?? (at && before?.at ? minutesBetween(before.at, at) : 0);
  return {
    from,
    to,
    ...(isWritten && { is_written: true }),
    ...(way && { way }),
    ...(before && { leave: leavingAt(from, minutes, earlier.at(-1)!.to) }),
  };
}

/** What the day is about: the trip out of town, or the best known of its sights. */
function headline({ city }: StayDay, places: GuidePlace[]): GuidePlace | undefined {
  const out = places.find(({ type }) => type === 'day_trip');
  // The order of the city's sights decides here, not the order of the day.
  const best = city.sights.find(({ id }) => places.some(({ place }) => place.id === id));
  return out ?? (best ? { type: 'sight', place: best } : places[0]);
}

function nameOf(stay: StayDay, arrival: Arrival | null, taken: Set<string>): Value {
  if (stay.kind === 'home') return say('way_home');
  if (stay.kind === 'occasion') return say('occasion_day');
  // Work is asked before the journey, so a full working day keeps its working name even when one
  // arrives on it.
  if (stay.works === 'day') return workingDayName(stay);
  if (stay.kind !== 'journey') return dayName(stay, taken);
  return arrival?.title ?? say('arrival', { place: town(stay.city.city) });
}

export function plannedDay(
  stay: StayDay,
  index: number,
  arrival: Arrival | null,
  namesTaken: Set<string>,
  words: TripWords,
): PlannedDay {
  const { city, day, own } = stay;
  const places = stay.items.flatMap(({ what }): GuidePlace[] => ('place' in what ? [what] : []));
  // A Map keeps the order of insertion, so the stops follow the day's items.
  const visited = new Map(
    stay.items.flatMap((item): [Item, PlannedStop][] => {
      const { what } = item;
      if (what.type === 'break') return [];
      const visit = visitOf(item, stay.items);
      if (what.type === 'own') {
        const place = ownPlace(tell(what.name, words), { type: 'city', city });
        return [[item, { ...place, visit }]];
      }
      const first_opening_time = firstOpening(what.place, day);
      return [[item, { ...placeRecord(what, city), first_opening_time, visit }]];
    }),
  );
  // The bed joins the destinations but not stops_count: five stops and a bed give six destinations
  // and a count of 5. So the count still holds when endOnRoad takes the bed out.
  const stops = [...(arrival?.hubs ?? []), ...visited.values()];
  const { sleep, stay: night } = nightRecord(stay);
  const main = headline(stay, places);
  const mode = modeOf(stay, arrival);
  const name = nameOf(stay, arrival, namesTaken);
  // The start set here is provisional: for every day of a leg but its first, chaptersOf replaces
  // it with the bed of the night before.
  return {
    day_index: index + 1,
    day_number: index + 1,
    date: day.date,
    ...(stay.works && { free_from: stay.begins }),
    content: {
      name: own?.title || name,
      summary: daySummary(stay),
      entries: [...(arrival ? [note(...arrival.told)] : []), ...stayEntries(stay, visited)],
      begins: stay.begins,
      ends: stay.ends,
    },
    trip_region: withCountry(city.city, city.country),
    destinations: sleep ? [...stops, sleep] : stops,
    stops_count: stops.length,
    transportation_mode: mode,
    transportation_mode_icon: modeIcons[mode],
    location_to_start: arrival?.hubs[0] ?? sleep,
    location_for_sleep: sleep,
    stay: night,
    route_point: {
      ...(main
        ? placeRecord(main, city)
        : (sleep ?? placeRecord({ type: 'city', place: city }, city))),
      icon_name: main ? iconOf(main) : 'bed',
      leg_transportation_mode: mode,
    },
  };
}
