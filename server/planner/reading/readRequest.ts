/*
 * Turns a sent request into either a wish for the planner or a refusal. A plan that the traveller
 * already has is used as it is; otherwise the text goes through a chain of readers, in which
 * places, dates and hours each hand on the rest that they leave, so the order of the calls
 * matters. Ids of sights and restaurants come from the guides of named cities, searched in the
 * full query. Only when no place is named and nothing is refused is one chosen, and the length,
 * first date and money are settled after that.
 */
import type { CityRecord } from '../guide/places.types';
import { has, wordsOf } from '../words/lexicon';
import { inSimplifiedChinese, plainText, withEndingWords } from '../words/plainText';
import { choosePlace } from './choosePlace';
import { findPlaces, findUnwanted } from './findPlaces';
import { knownHotel } from './ownPlan/ownDay';
import type { FoundPlace, OwnHotel } from './ownPlan/ownPlan.types';
import { houseIn } from './ownPlan/readBookings';
import { readOwnPlan } from './ownPlan/readOwnPlan';
import { listedParty } from './ownPlan/travellerKind';
import { markSlashes } from './markMonths';
import { meansIn } from './meansIn';
import { noTripIn } from './noTrip';
import { withBabyYears } from './readAges';
import { readBudget } from './readBudget';
import { readDays } from './readDays';
import { readHeading } from './readHeading';
import { readHours } from './readHours';
import { readPlaces } from './readPlaces';
import { readStay } from './readStay';
import { readTaste } from './readTaste';
import type { PlanRequest, Wish, WishedPlace } from './wish.types';

/**
 * `days` is null in a refusal when neither a length nor a single day was read.
 */
type ReadRequest =
  | { wish: Wish }
  /** With the days that it asks for, though nobody knows where. */
  | { refused: 'no_trip' | 'unknown_place'; days: number | null };

/**
 * Only raises the fallback length: nine named sights give ceil(9 / 4) = 3 days.
 */
const sightsADay = 4;

/** "5days", "2kids", "4D3N", "viertägig", "fünfköpfig" */
const joinedCount = /(?<=\d)(?=[a-z])|(?<=\d[dn])(?=\d)|(?<=\p{L})(?=tagig|wochig|kopfig)/gu;

/** What the traveller asks for. */
export function readRequest(sent: PlanRequest): ReadRequest {
  // Everything below reads this copy, so the guides and the readers see the same rewritten query.
  const request = {
    ...sent,
    query: inSimplifiedChinese(withEndingWords(sent.query)),
  };
  // Returns before any refusal is considered. What `meansIn` finds is spread last and replaces
  // fields of the same name in the plan.
  const own = readOwnPlan(request);
  if (own) return { wish: { ...own, ...meansIn(plainText(request.query), request) } };
  const { query, focusTags, near, today } = request;
  const plain = plainText(query);
  const found = readPlaces(query, plain, near);
  const { places, rest: withoutPlaces } = found;
  const stay = readStay(markSlashes(withoutPlaces, query), today, places.length);
  const { dates } = stay;
  const hours = readHours(dates.rest);
  const said = withBabyYears(hours.rest.replace(joinedCount, ' '));
  // "100 euros a day" is no length.
  const { rest: withoutMoney, total } = readBudget(said);
  // A length that was read wins over hours that fit one day. `asked` stays null if there is
  // neither, which later sets `daysNamed` to false.
  const { days: length, isSaid, stays, lastDays } = readDays(withoutMoney, found, stay);
  const asked = length ?? (hours.isOneDay ? 1 : null);
  const unwanted = [...found.unwanted, ...idsIn(query, places, findUnwanted)];
  const named = idsIn(query, places, (text, city) => findPlaces(text, city).found).filter(
    (id) => !unwanted.includes(id),
  );
  // Comes after the unwanted ids are taken out, so a sight that is only ruled out doesn't count as
  // named.
  const refused = noTripIn(query, {
    withoutPlaces,
    said,
    hasPlace: places.length > 0,
    isDated: dates.fromDate !== null || dates.month !== null,
    hasLength: isSaid,
    named: named.length,
  });
  if (refused) return { refused, days: asked };

  // One city with 13 named sights gets max(3, 4) = 4 days. Without places this is 0, so `days` is
  // worked out again from the chosen place.
  const usual = Math.max(usualDays(places), Math.ceil(named.length / sightsADay));
  const tables = idsIn(query, places, (text, city) => findPlaces(text, city).found, isTable).filter(
    (id) => !idsIn(query, places, findUnwanted, isTable).includes(id),
  );
  // Later spreads win: the listed party replaces what `readTaste` read under the same keys.
  const taste = {
    ...readTaste(said, focusTags, asked ?? usual),
    ...listedParty(query),
    named,
    tables,
    unwanted,
  };
  // Needs the finished taste. The first date has to wait for `days`, because a trip with a known
  // end is counted backwards: three days back on 14 June begin on the 12th, unless that is before
  // today.
  const chosen = places.length > 0 ? null : choosePlace(withoutPlaces, taste, dates, request);
  const all = chosen ? [chosen.place] : places;
  const days = asked ?? (chosen ? usualDays(all) : usual);
  const fromDate = stay.fromDate(days);
  const wish = {
    places: all,
    days,
    stays,
    lastDays,
    daysNamed: asked !== null,
    weekend: dates.fromDate === null && has(said, 'weekend'),
    fromDate,
    month: dates.month ?? chosen?.month ?? null,
    taste,
    money: total?.(days, taste.adults + taste.kids) ?? null,
    heading: readHeading(said),
    begins: hours.begins,
    ends: hours.ends,
    leavesAt: hours.leavesAt,
    hotel: hotelNamed(query, all),
    work: stay.busyOn?.(days, fromDate),
    missing: missingIn(withoutPlaces),
    ...meansIn(withoutPlaces, request, found.lead),
    home: found.home,
    unknown: found.unknown,
    ...(chosen ? { placeReason: chosen.reason } : {}),
  };
  return { wish };
}

/**
 * Allows one Latin word in between, such as an article. These mentions are cut out first, so a car
 * wanted elsewhere in the text still counts.
 */
const unwantedCar = new RegExp(
  `${wordsOf('without')} ?(?:\\p{Script=Latin}+ )?${wordsOf('rentalCar')}|${wordsOf('rentalCar')} ?${wordsOf('leftOut')}`,
  'gu',
);

/** A car and a cooking class have to be booked, and the plan says that it hasn't. */
const missingIn = (said: string): Wish['missing'] => [
  ...(has(said.replace(unwantedCar, ' '), 'rentalCar') ? (['no_rental_car'] as const) : []),
  ...(has(said, 'bookedAhead') ? (['nothing_booked'] as const) : []),
];

/**
 * Tested on the text before the house, so the `$` demands that the word stands directly in front
 * of it.
 */
const sleepsIn =
  /(?:\b(?:at|at the|in the|our|im|unser|unserem|en el|al|au|notre|nuestro)|:|à l'|dans l') $/i;

/** "3 days in Lisbon, we stay at Hotel Mundial", but not "Hotel Nähe Zentrum". */
function hotelNamed(query: string, [place]: WishedPlace[]): OwnHotel | null {
  // Only the first place is looked at. A hotel known in its city needs no such word before it,
  // while another house does.
  if (place?.type !== 'city') return null;
  const known = knownHotel(query, place.city);
  const house = houseIn(query);
  const at = house ? query.toLowerCase().indexOf(house.toLowerCase()) : 0;
  const isOurs = house && sleepsIn.test(query.slice(0, at));
  const name = known?.name ?? (isOurs ? house : null);
  return name ? { name, known, bookingNumber: null } : null;
}

/**
 * The default filter of `idsIn`. Restaurants are kept apart, so they don't lengthen the trip.
 */
const isSeen = ({ type }: FoundPlace) => type === 'sight' || type === 'day_trip';
const isTable = ({ type }: FoundPlace) => type === 'restaurant';

/** Ids of what the guide of a named city finds in a request. */
const idsIn = (
  query: string,
  places: WishedPlace[],
  find: (text: string, city: CityRecord) => FoundPlace[],
  isMeant = isSeen,
) =>
  places
    .flatMap((place) => (place.type === 'city' ? find(query, place.city) : []))
    .filter(isMeant)
    .map(({ place }) => place.id);

/**
 * A city and a town make 3 + 2 = 5 days; any other type counts 7.
 */
const usualDays = (places: WishedPlace[]) =>
  places.reduce((sum, { type }) => sum + (type === 'city' ? 3 : type === 'town' ? 2 : 7), 0);
