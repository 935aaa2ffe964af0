import type { DayItinerary, RoutePoint, TripStop } from '../../../src/records/trip';
import { dayName, daySummary } from '../../planner/days/dayTexts';
import { modeIcons } from '../../planner/days/plannedDay';
import type { Diet } from '../../planner/words/lexicon';
import { iconOf } from '../../planner/guide/placeRecord';
import { cityOf } from '../../planner/guide/places';
import { meansIn } from '../../planner/reading/meansIn';
import { isGentle } from '../../planner/reading/readTaste';
import { readDiets } from '../../planner/reading/readDiets';
import { plainText } from '../../planner/words/plainText';
import { tell } from '../../planner/words/said';
import { english, tripWords, type TripWords } from '../../planner/words/tripWords';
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
  /** Children come along, whose days end earlier. */
  hasChildren?: boolean;
  /** Where the trip is, while it is under way: nothing before it changes any more. */
  now?: { date: string; minutes: number };
}

export const tellingOf = ({ request, record }: StoredTrip): Telling => ({
  words: tripWords(request.locale),
  month: Number(record.planned_month ?? record.from_date?.slice(5, 7)) || 6,
  diets: readDiets(plainText(request.query)).diets,
  gentle: isGentle(plainText(request.query), request.focusTags),
  byCar: !!meansIn(plainText(request.query), request).byCar,
  hasChildren: Number(record.no_of_kids) > 0,
});

const cityIn = (visits: TripStop[]) =>
  visits.map(({ id, stop_kind }) => (stop_kind ? null : cityOf(Number(id)))).find(Boolean);

const visitsIn = (entries: DayEntry[]) => entries.flatMap(({ stop }) => stop ?? []);

/** So many names are tried before a day gets a number. */
const NAMES = 6;

/** Whether the traveller or a journey has named the day, and not its stops. */
function hasOwnName(
  { en_name, date }: DayItinerary,
  entries: DayEntry[],
  { month, byCar }: Telling,
): boolean {
  const city = cityIn(visitsIn(entries));
  if (!city || !en_name) return false;
  const stay = stayOf(city, frameIn(date, month), entries, byCar);
  const taken = new Set<string>();
  return !Array.from({ length: NAMES }, () => tell(dayName(stay, taken), english)).includes(
    en_name,
  );
}

/** What the day is called after its stops have changed, and what is said of it. */
export function titleOf(
  record: DayItinerary,
  entries: DayEntry[],
  telling: Telling,
  before: StoredDay,
) {
  const { words, month, byCar } = telling;
  const say = (key: 'at_sea' | 'free_time', place = '') => ({
    name: words.say(key, { place: words.place(place) }),
    en_name: english.say(key, { place }),
    summary: null,
    en_description: null,
  });
  if (record.at_sea) return say('at_sea');
  const visits = visitsIn(entries);
  const former = toldOn(before);
  const keysOf = (stops: TripStop[]) => stops.map(({ stop_key }) => stop_key).join();
  if (keysOf(visits) === keysOf(visitsIn(former))) return {};
  const town = record.trip_region?.split(', ')[0] ?? '';
  if (!visits.length) return say('free_time', town);
  const city = cityIn(visits);
  if (!city) {
    const text = words.list(visits.map(({ name }) => name ?? ''));
    const summary = words.say('sentence', { text });
    return { name: record.name, en_name: record.en_name, summary, en_description: summary };
  }
  const stay = stayOf(city, frameIn(record.date, month), entries, byCar);
  const told = daySummary(stay);
  const texts = { summary: tell(told, words), en_description: tell(told, english) };
  if (hasOwnName(before.record, former, telling)) return texts;
  const name = dayName(stay, new Set());
  return { ...texts, name: tell(name, words), en_name: tell(name, english) };
}

/** The name and the summary of a day in another language; `say` knows those that no stops have given it. */
export function titleIn(
  record: DayItinerary,
  entries: DayEntry[],
  { month, byCar }: Telling,
  words: TripWords,
  say: (text: string) => string,
) {
  const { name, en_name, summary, en_description } = record;
  const city = cityIn(visitsIn(entries));
  const stay = city && stayOf(city, frameIn(record.date, month), entries, byCar);
  const taken = new Set<string>();
  const called =
    stay &&
    Array.from({ length: NAMES }, () => dayName(stay, taken)).find(
      (one) => tell(one, english) === en_name,
    );
  const told = stay && daySummary(stay);
  const isTold = told && tell(told, english) === en_description;
  return {
    name: called ? tell(called, words) : name && say(name),
    summary: isTold ? tell(told, words) : summary && say(summary),
  };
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
  if (same) return before;
  const bed = record.location_for_sleep;
  const main = stops[0] ? placeOf(stops[0]) : bed && typeof bed === 'object' ? bed : null;
  const found = stops[0] && knownPlace(stops[0]);
  return {
    ...(main ?? before),
    icon_name: found ? iconOf(found) : stops[0] ? 'poi' : 'bed',
    day_itinerary_id,
    leg_transportation_mode,
  };
}
