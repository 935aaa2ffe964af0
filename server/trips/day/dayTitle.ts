import type { DayItinerary, RoutePoint, TripStop } from '../../../src/records/trip';
import { dayName, daySummary, isNamedByStops } from '../../planner/days/dayTexts';
import { modeIcons } from '../../planner/days/plannedDay';
import type { Diet } from '../../planner/words/lexicon';
import { iconOf } from '../../planner/guide/placeRecord';
import { cityOf } from '../../planner/guide/places';
import { meansIn } from '../../planner/reading/meansIn';
import { isGentle } from '../../planner/reading/readTaste';
import { readDiets } from '../../planner/reading/readDiets';
import { plainText } from '../../planner/words/plainText';
import { say, town, type Value } from '../../planner/words/said';
import { tripWords, type TripWords } from '../../planner/words/tripWords';
import { placeOf } from '../stops/dayEnds';
import type { StoredDay, StoredTrip } from '../trips';
import { toldOn, type DayEntry } from './dayEntries';
import { dayPlaceOf, frameIn, knownPlace, spotOf, stayOf } from './stopEntries';

/** In which language days are written, for which month where they have no date, and for whom. */
export interface Telling {
  words: TripWords;
  month: number;
  /** The trip is made by car, and so are its ways out of town. */
  byCar?: boolean;
  diets?: Diet[];
  /** For a traveller who can't walk far or climb. */
  gentle?: boolean;
  /** The traveller has said from where they fly to the first town. */
  fliesIn?: boolean;
  /** Children come along, whose days end earlier. */
  hasChildren?: boolean;
  people: number;
  /** Where the trip is, while it is under way: nothing before it changes any more. */
  now?: { date: string; minutes: number };
}

export const peopleOn = ({ no_of_adults, no_of_kids }: StoredTrip['record']): number =>
  Number(no_of_adults ?? 1) + Number(no_of_kids ?? 0);

export const tellingOf = (
  { request, record }: Pick<StoredTrip, 'request' | 'record'>,
  words = tripWords(request.locale),
): Telling => ({
  words,
  month: Number(record.planned_month ?? record.from_date?.slice(5, 7)) || 6,
  diets: readDiets(plainText(request.query)).diets,
  gentle: isGentle(plainText(request.query), request.focusTags),
  byCar: !!meansIn(plainText(request.query), request).byCar,
  fliesIn: !!record.arrival_from,
  hasChildren: Number(record.no_of_kids) > 0,
  people: peopleOn(record),
});

const cityIn = (visits: TripStop[]) =>
  visits.map(({ id, stop_kind }) => (stop_kind ? null : cityOf(Number(id)))).find(Boolean);

const visitsIn = (entries: DayEntry[]) => entries.flatMap(({ stop }) => stop ?? []);

/** A stop as it stands in a sentence. */
function nameOf(entry: DayEntry): Value[] {
  if (entry.is !== 'stop') return [];
  const { types, en_name, name } = entry.stop;
  const isTown = types?.includes('locality') && en_name;
  return [entry.called ?? (isTown ? town(en_name) : (name ?? ''))];
}

/** A journey there or home takes some of the day. */
const isTravelled = (record: DayItinerary, { content: { ends } }: StoredDay): boolean =>
  !!record.needs_arrival_flight || !!record.needs_departure_flight || (ends ?? null) !== null;

/** What the day is called after its stops have changed, and what is said of it. */
export function titleOf(
  record: StoredDay['record'],
  entries: DayEntry[],
  { month, byCar }: Pick<Telling, 'month' | 'byCar'>,
  before: StoredDay,
): Pick<StoredDay['content'], 'name' | 'summary'> {
  const { name, summary } = before.content;
  if (record.at_sea) return { name: say('at_sea'), summary: null };
  const visits = visitsIn(entries);
  const former = visitsIn(toldOn(before));
  const keysOf = (stops: TripStop[]) => stops.map(({ stop_key }) => stop_key).join();
  if (keysOf(visits) === keysOf(former)) return { name, summary };
  const place = town(record.trip_region?.split(', ')[0] ?? '');
  if (!visits.length)
    return {
      name: say(isTravelled(record, before) ? 'own_pace' : 'free_time', { place }),
      summary: null,
    };
  const city = cityIn(visits);
  if (!city) {
    const names = entries.flatMap(nameOf);
    return {
      name: isNamedByStops(name) ? { all: names.slice(0, 2) } : name,
      summary: say('sentence', { text: { all: names } }),
    };
  }
  const stay = stayOf(city, frameIn(record.date, month), entries, byCar);
  const keepsName = cityIn(former) && !isNamedByStops(name);
  return { name: keepsName ? name : dayName(stay, new Set()), summary: daySummary(stay) };
}

/** How one travels on a day that has been given a place out of town, on a trip by car. */
export function meansOf(record: DayItinerary, entries: DayEntry[], { byCar }: Telling) {
  if (!byCar || record.transportation_mode_locked) return {};
  const [out] = entries.flatMap(({ stop }) => {
    const what = stop && dayPlaceOf(stop, 0, byCar);
    return what?.type === 'day_trip' ? what.place.travel : [];
  });
  return out ? { transportation_mode: out, transportation_mode_icon: modeIcons[out] } : {};
}

/** Where the day stands on the road of the whole trip. */
export function pointOf(record: DayItinerary, entries: DayEntry[], was: RoutePoint): RoutePoint {
  const isDriven = record.transportation_mode === 'car';
  const before = isDriven ? { ...was, leg_transportation_mode: 'car' } : was;
  const { day_itinerary_id, leg_transportation_mode } = before;
  const stops = entries.flatMap(({ stop }) => (stop && spotOf(stop) ? [stop] : []));
  const same = stops.some(({ stop_key }) => stop_key === before.stop_key);
  const bed = record.location_for_sleep;
  const main = stops[0] ? placeOf(stops[0]) : bed && typeof bed === 'object' && spotOf(bed) && bed;
  // Nobody may know where the hotel is that they have booked.
  if (same || !main) return before;
  const found = stops[0] && knownPlace(stops[0]);
  return {
    ...main,
    icon_name: found ? iconOf(found) : stops[0] ? 'poi' : 'bed',
    day_itinerary_id,
    leg_transportation_mode,
  };
}
