import { addDays } from '../guide/calendar';
import { placeRecord, townRecord, withCountry } from '../guide/placeRecord';
import type { Leg, PlanRequest, Taste, Wish } from '../reading/wish.types';
import { countryName } from '../words/countryNames';
import { languageCodes } from '../words/lexicon';
import { english, tripWords, type TripWords } from '../words/tripWords';
import { airportsFlown } from './flightFacts';
import type { PlannedTrip } from './plan.types';
import { townOf } from './townOf';
import { isFromNearby, type WayThere } from './wayThere';

/** Where a trip begins or ends: the airport, or the station or the town for who comes by land. */
function gateOf(leg: Leg, comesByLand: boolean, { byCar }: Wish) {
  if (leg.place.type === 'town') return townRecord(leg.place.town, townOf(leg).country);
  const { city } = leg.place;
  if (byCar && comesByLand) return placeRecord({ type: 'city', place: city }, city);
  const airport = city.airports[0];
  return comesByLand || !airport
    ? placeRecord({ type: 'station', place: city.station }, city)
    : placeRecord({ type: 'airport', place: airport }, city);
}

function plannedMonth(wish: Wish, legs: Leg[], today: string) {
  if (wish.fromDate) return { month: Number(wish.fromDate.slice(5, 7)) };
  if (wish.month) return { month: wish.month };
  const next = Number(today.slice(5, 7));
  const first = legs[0]!.place;
  const ahead = Array.from({ length: 12 }, (_, index) => ((next + index) % 12) + 1);
  if (first.type === 'town') return { month: ahead[0]! };
  const { best_months: best } = first.city;
  return { month: ahead.find((each) => best.includes(each)) ?? ahead[0]!, isBest: true };
}

/** "Italy" or "Europe", when that was the wish. */
function wishedArea(wish: Wish, words: TripWords): string | null {
  const [only, second] = wish.places;
  if (second || !only) return null;
  if (only.type === 'country') return words.country(only.code) ?? countryName(only.code);
  return only.type === 'region' ? words.place(only.name) : null;
}

/** "Córdoba (Argentina)", where another Córdoba may be meant. */
function nameOf({ place }: Pick<Leg, 'place'>, words: TripWords): string {
  const name = words.place(townOf({ place }).name);
  if (place.type === 'city' || !place.town.inDoubt) return name;
  const { state, country_code: code } = place.town;
  return `${name} (${[state, words.country(code)].filter(Boolean).join(', ')})`;
}

/** The town of a stay, and those that are seen from there. */
const withOutings = ({ place, outings = [] }: Leg): Pick<Leg, 'place'>[] => [
  { place },
  ...outings.map(({ town }) => ({ place: { type: 'town' as const, town } })),
];

function tripName(wish: Wish, legs: Leg[], words: TripWords): string {
  const names = [...new Set(legs.flatMap(withOutings).map((leg) => nameOf(leg, words)))];
  const place = wishedArea(wish, words) ?? words.list(names);
  return wish.weekend && wish.days === 2
    ? words.say('weekend', { place })
    : words.say('days', { place, count: wish.days });
}

const everyWords = languageCodes.map(tripWords);

/** By language: the traveller may change that of the app later. */
export const tripNames = (wish: Wish, legs: Leg[]): Record<string, string> =>
  Object.fromEntries(everyWords.map((words) => [words.language, tripName(wish, legs, words)]));

/** The traveller's tags, with those that the words stood for. */
function tagsOf({ interests, kids, budget, pace }: Taste): string[] {
  const spoken = [
    kids > 0 && 'family_friendly',
    budget === 1 && 'budget',
    budget === 3 && 'luxury',
    pace === 'relaxed' && 'relaxed_pace',
  ];
  return [...new Set([...interests, ...spoken.filter((tag) => tag !== false)])];
}

export function tripFacts(
  wish: Wish,
  legs: Leg[],
  request: PlanRequest,
  { flies }: WayThere,
): PlannedTrip['facts'] {
  const { month, isBest } = plannedMonth(wish, legs, request.today);
  const { taste, fromDate, days } = wish;
  const countries = [...new Set(legs.map((leg) => townOf(leg).country))];
  const first = legs[0]!;
  const words = tripWords(request.locale);
  const place = words.place(townOf(first).name);
  const goesByLand = !flies && !!(wish.byTrain || wish.byCar);
  const comesByLand = (leg: Leg) => isFromNearby(leg, request.near) || goesByLand;
  const reasons = [
    wish.placeReason && words.say(wish.placeReason, { place }),
    isBest && words.say('best_month', { place, month: words.month(month) }),
  ];
  return {
    name: tripName(wish, legs, words),
    region:
      wishedArea(wish, english) ??
      (legs.length === 1 ? withCountry(townOf(first).name, countries[0]!) : countries.join(', ')),
    no_of_days: days,
    from_date: fromDate,
    to_date: fromDate && addDays(fromDate, days - 1),
    planned_month: month,
    planned_reason: reasons.filter(Boolean).join(' ') || null,
    no_of_adults: taste.adults,
    no_of_kids: taste.kids,
    children_ages: taste.ages,
    focus_tags: tagsOf(taste),
    timezone: townOf(first).timezone,
    places_without_guide: [
      ...new Set(legs.flatMap((leg) => (leg.place.type === 'town' ? [nameOf(leg, words)] : []))),
    ],
    country_codes: [...new Set(legs.flatMap(withOutings).map((leg) => townOf(leg).country_code))],
    start_location: gateOf(first, comesByLand(first), wish),
    end_location: gateOf(legs.at(-1)!, comesByLand(legs.at(-1)!), wish),
    ...airportsFlown(wish.flights),
  };
}
