/*
 * Turns the chosen legs and the wish into what a trip is called, why it is so, and its record
 * fields. The name, the reasons and the towns without a guide stay values that can be told in a
 * language, while the facts are plain data with an English region. Both exported functions take
 * the month from plannedMonth and the area from wishedArea, so name, reason and facts agree. Both
 * read the first leg without a check, so there must be at least one.
 */
import { addDays } from '../guide/calendar';
import { placeRecord, townRecord, withCountry } from '../guide/placeRecord';
import type { Leg, PlanRequest, Taste, Wish } from '../reading/wish.types';
import { say, tell, tellAny, town, type Value } from '../words/said';
import { english } from '../words/tripWords';
import { airportsFlown } from './flightFacts';
import { shownIn } from './nearTown';
import type { PlannedDay, PlannedTrip } from './plan.types';
import { townOf } from './townOf';
import { isFromNearby, type WayThere } from './wayThere';

/** Where a trip begins or ends: the airport, or the station or the town for who comes by land. */
function gateOf(leg: Leg, comesByLand: boolean, { byCar }: Wish) {
  // Such a town is its own gate, even for a traveller who flies.
  if (leg.place.type === 'town') return townRecord(leg.place.town, townOf(leg).country);
  const { city } = leg.place;
  if (byCar && comesByLand) return placeRecord({ type: 'city', place: city }, city);
  const airport = city.airports[0];
  // A city without airports falls back to its station, whatever the way there.
  return comesByLand || !airport
    ? placeRecord({ type: 'station', place: city.station }, city)
    : placeRecord({ type: 'airport', place: airport }, city);
}

/**
 * A date wins over a named month. Only a month picked here for a city gets isBest, which makes
 * tripContent give it as a reason.
 */
function plannedMonth(wish: Wish, legs: Leg[], today: string) {
  if (wish.fromDate) return { month: Number(wish.fromDate.slice(5, 7)) };
  if (wish.month) return { month: wish.month };
  const next = Number(today.slice(5, 7));
  const first = legs[0].place;
  // Starts with the month after today's and ends with the current one: in July, next is 7 and the
  // list runs from 8 to 12, then from 1 to 7.
  const ahead = Array.from({ length: 12 }, (_, index) => ((next + index) % 12) + 1);
  if (first.type === 'town') return { month: ahead[0] };
  const { best_months: best } = first.city;
  return { month: ahead.find((each) => best.includes(each)) ?? ahead[0], isBest: true };
}

/** "Italy" or "Europe", when that was the wish. */
function wishedArea({ places: [only, second] }: Wish): Value | null {
  // With two or more places the name lists the towns instead, even if both are countries.
  if (second || !only) return null;
  if (only.type === 'country') return { country: only.code };
  return only.type === 'region' ? town(only.name) : null;
}

/** "Córdoba (Argentina)", where another Córdoba may be meant. */
function nameOf({ place }: Pick<Leg, 'place'>): Value {
  const { name } = townOf({ place });
  if (place.type === 'city' || !place.town.inDoubt) return town(name);
  const { state, country_code: country } = place.town;
  return { town: name, of: { country, state } };
}

/** The town of a stay, and those that are seen from there. */
const withOutings = ({ place, outings = [] }: Leg): Pick<Leg, 'place'>[] => [
  { place },
  ...outings.map((outing) => ({ place: { type: 'town' as const, town: outing.town } })),
];

/** The names of places, each once. */
function namesOf(places: Pick<Leg, 'place'>[]): Value[] {
  // Keyed by the English text, because the values are objects and two equal ones would not count
  // as the same.
  const names = new Map(places.map(nameOf).map((name) => [tell(name, english), name]));
  return [...names.values()];
}

function tripName(wish: Wish, legs: Leg[]): Value {
  const place = wishedArea(wish) ?? { all: namesOf(legs.flatMap(withOutings)) };
  return wish.weekend && wish.days === 2
    ? say('weekend', { place })
    : say('days', { place, count: wish.days });
}

/** Towns of which the days name no places. The guide of another city may show some. */
function bareTowns(legs: Leg[], days: PlannedDay[]): Leg[] {
  // One stop from the places shown for a town is enough to keep it off the list.
  const stops = new Set(days.flatMap(({ destinations }) => destinations.map(({ id }) => id)));
  return legs.filter(
    ({ place }) =>
      place.type === 'town' && !shownIn(place.town, legs).some(({ trip }) => stops.has(trip.id)),
  );
}

/** What the trip is called, and why it is as it is. */
export function tripContent(
  wish: Wish,
  legs: Leg[],
  days: PlannedDay[],
  request: PlanRequest,
): PlannedTrip['content'] {
  const { month, isBest } = plannedMonth(wish, legs, request.today);
  const place = town(townOf(legs[0]).name);
  return {
    name: tripName(wish, legs),
    reasons: [
      ...(wish.placeReason ? [say(wish.placeReason, { place })] : []),
      ...(isBest ? [say('best_month', { place, month: { month } })] : []),
    ],
    withoutGuide: namesOf(bareTowns(legs, days)),
  };
}

/** The traveller's tags, with those that the words stood for. The app has none for markets. */
function tagsOf({ interests, kids, budget, pace }: Taste): string[] {
  // Each condition leaves false where it fails, which the filter below drops. A budget of 2 adds
  // no tag.
  const spoken = [
    kids > 0 && 'family_friendly',
    budget === 1 && 'budget',
    budget === 3 && 'luxury',
    pace === 'relaxed' && 'relaxed_pace',
  ];
  const shown = interests.filter((tag) => tag !== 'markets');
  // The set keeps a tag single when it was both chosen and spoken.
  return [...new Set([...shown, ...spoken.filter((tag) => tag !== false)])];
}

export function tripFacts(
  wish: Wish,
  legs: Leg[],
  request: PlanRequest,
  { flies }: WayThere,
): PlannedTrip['facts'] {
  const { month } = plannedMonth(wish, legs, request.today);
  const area = wishedArea(wish);
  const { taste, fromDate, days } = wish;
  // In the order of the legs, so the first entry is the country of the first leg.
  const countries = [...new Set(legs.map((leg) => townOf(leg).country))];
  const first = legs[0];
  const goesByLand = !flies && !!(wish.byTrain || wish.byCar);
  // Asked for each end separately: a trip may begin at a station near home and still end at an
  // airport.
  const comesByLand = (leg: Leg) => isFromNearby(leg, wish, request.near) || goesByLand;
  // The first day counts as one of the trip, so three days end two days after from_date.
  return {
    region:
      tellAny(area, english) ??
      (legs.length === 1 ? withCountry(townOf(first).name, countries[0]) : countries.join(', ')),
    no_of_days: days,
    from_date: fromDate,
    to_date: fromDate && addDays(fromDate, days - 1),
    planned_month: month,
    no_of_adults: taste.adults,
    no_of_kids: taste.kids,
    children_ages: taste.ages,
    focus_tags: tagsOf(taste),
    timezone: townOf(first).timezone,
    country_codes: [...new Set(legs.flatMap(withOutings).map((leg) => townOf(leg).country_code))],
    start_location: gateOf(first, comesByLand(first), wish),
    end_location: gateOf(legs.at(-1)!, comesByLand(legs.at(-1)!), wish),
    ...airportsFlown(wish.flights),
  };
}
