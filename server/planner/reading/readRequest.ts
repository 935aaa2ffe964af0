import { daysFromTo } from '../guide/calendar';
import type { CityRecord } from '../guide/places.types';
import { aimOf } from '../../../src/sentences/aims/aimOf';
import { has, isKnownWord, numberSource, wordsOf } from '../words/lexicon';
import { mayBeName } from '../words/ordinaryWords';
import { inSimplifiedChinese, plainText, withEndingWords } from '../words/plainText';
import { capitalsOf } from './capitals';
import { choosePlace } from './choosePlace';
import { goesToEasternName } from './easternName';
import { findPlaces, findUnwanted } from './findPlaces';
import { knownHotel } from './ownPlan/ownDay';
import type { FoundPlace, OwnHotel } from './ownPlan/ownPlan.types';
import { houseIn } from './ownPlan/readBookings';
import { readOwnPlan } from './ownPlan/readOwnPlan';
import { listedParty } from './ownPlan/travellerKind';
import { markSlashes } from './markMonths';
import { meansIn } from './meansIn';
import { readAges, withBabyYears } from './readAges';
import { readBudget } from './readBudget';
import type { ReadDates } from './readDates';
import { readHeading } from './readHeading';
import { readHours } from './readHours';
import { readLength, readStays, upTo } from './readLength';
import { withoutPeople } from './readParty';
import { readPlaces } from './readPlaces';
import { readStay } from './readStay';
import { readTaste } from './readTaste';
import type { PlanRequest, Wish, WishedPlace } from './wish.types';

type ReadRequest =
  | { wish: Wish }
  /** With the days that it asks for, though nobody knows where. */
  | { refused: 'no_trip' | 'unknown_place'; days: number | null };

/** In words, without the places. */
const longestWish = 15;
const sightsADay = 4;
const lengths = ['day', 'night', 'weekend', 'week'] as const;

/** "5days", "2kids", "4D3N", "viertägig" */
const joinedCount = /(?<=\d)(?=[a-z])|(?<=\d[dn])(?=\d)|(?<=\p{L})(?=tagig|wochig)/gu;

const wordsIn = (text: string) => text.match(/[\p{L}\d]+/gu)?.length ?? 0;

/** What the traveller asks for. */
export function readRequest(sent: PlanRequest): ReadRequest {
  const request = {
    ...sent,
    query: inSimplifiedChinese(withEndingWords(sent.query)),
  };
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
  const each = stay.legs ?? staysIn(withoutMoney, found, dates.days);
  const withOutings = each ?? readStays(withoutMoney, places.length + outingsIn(said, places));
  const length = withOutings?.reduce((sum, days) => sum + days) ?? readLength(withoutMoney);
  // "3 days next weekend", "a day in Rome this weekend"
  const isCounted = length !== 2 && (dates.days ?? 4) <= 3 && has(said, 'weekend');
  const untilReturn = daysUntilReturn(dates);
  // "For the weekend, there on Friday, back on Sunday"
  const isDatedWeekend = (length ?? 0) <= 3 && has(said, 'weekend');
  // "5 days in London, with meetings Monday to Wednesday"
  const withWork = stay.least && !dates.days ? Math.max(stay.least, length ?? 0) : null;
  const asked =
    withWork ??
    (isCounted ? length : dates.days) ??
    (isDatedWeekend || isAbout(length, untilReturn) ? untilReturn : null) ??
    length ??
    (hours.isOneDay ? 1 : untilReturn);
  // Dates hold, whatever the stays add up to.
  const stays = length === asked ? each : each && dates.days === asked ? upTo(asked!, each) : null;
  const isDated = dates.fromDate !== null || dates.month !== null;
  const otherWords = wordsIn(withoutPlaces);
  // Recipes and reports have hours and dates as well.
  const isPasted = otherWords > longestWish && places.length === 0;
  const hasLength = length !== null && (!isPasted || lengths.some((unit) => has(said, unit)));
  const unwanted = [...found.unwanted, ...idsIn(query, places, findUnwanted)];
  const named = idsIn(query, places, (text, city) => findPlaces(text, city).found).filter(
    (id) => !unwanted.includes(id),
  );
  // Who writes down what to see has a trip in mind, unless it is a question.
  const isList = named.length > 1 && (otherWords > longestWish || !has(withoutPlaces, 'otherTalk'));
  // "Lisbon with my two daughters who are 9 and 12"
  const isFamily = places.length > 0 && !/[?？؟]/.test(query) && readAges(said).length > 0;
  const { aim, certainty } = aimOf(query);
  const soundsLikeTrip = !isPasted && aim === 'trip' && certainty > 0;
  const isTravel =
    has(withoutPlaces, 'travel') ||
    hasLength ||
    (isDated && !isPasted) ||
    isList ||
    isFamily ||
    (soundsLikeTrip && places.length > 0);
  // A place with few words is a wish; "What is the capital of France?" is none.
  const hasGoal = places.length > 0 || has(withoutPlaces, 'away') || goesToName(query);
  const isShort = () => wordsIn(withoutPeople(withoutPlaces)) <= 8;
  const isTrip = isTravel || (hasGoal && !has(withoutPlaces, 'otherTalk') && isShort());
  if (!isTrip && !soundsLikeTrip) return { refused: 'no_trip', days: asked };
  if (places.length === 0 && (namesUnknownPlace(said, query) || goesToEasternName(query)))
    return { refused: 'unknown_place', days: asked };
  // "I want the sea": the traveller is asked where and for how long.
  if (!isTrip) return { refused: 'no_trip', days: asked };

  const usual = Math.max(usualDays(places), Math.ceil(named.length / sightsADay));
  const tables = idsIn(query, places, (text, city) => findPlaces(text, city).found, isTable).filter(
    (id) => !idsIn(query, places, findUnwanted, isTable).includes(id),
  );
  const taste = {
    ...readTaste(said, focusTags, asked ?? usual),
    ...listedParty(query),
    named,
    tables,
    unwanted,
  };
  const chosen = places.length > 0 ? null : choosePlace(withoutPlaces, taste, dates, request);
  const all = chosen ? [chosen.place] : places;
  const days = asked ?? (chosen ? usualDays(all) : usual);
  const fromDate = stay.fromDate(days);
  const wish = {
    places: all,
    days,
    stays,
    lastDays: lastDaysIn(withoutMoney, found),
    daysNamed: asked !== null,
    weekend: dates.fromDate === null && has(said, 'weekend'),
    fromDate,
    month: dates.month ?? chosen?.month ?? null,
    taste,
    money: total?.(days, taste.adults + taste.kids) ?? null,
    heading: readHeading(said),
    begins: hours.begins,
    ends: hours.ends,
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

/** "2 days Lisbon, 1 day Sintra, 2 days Lisbon" are four in Lisbon. */
function staysIn(
  said: string,
  { places, visits, again }: ReturnType<typeof readPlaces>,
  total: number | null,
) {
  const comesBack = visits.length > places.length && !has(said, 'each');
  const each = comesBack ? readStays(said, visits.length) : null;
  if (!each) {
    const stays = readStays(said, places.length, total);
    const shared = again && stays && readStays(`${said}, the rest`, places.length, total);
    return shared ? (again === places[0] ? shared : shared.toReversed()) : stays;
  }
  const daysIn = (place: WishedPlace) => each.filter((_, at) => visits[at] === place);
  return places.map((place) => daysIn(place).reduce((sum, days) => sum + days));
}

/** "Tokyo 3 days, Kyoto 3 days, Tokyo 1 day" ends with one day where it has begun. */
function lastDaysIn(said: string, { visits, comesBack }: ReturnType<typeof readPlaces>) {
  const isRound = visits.length > 2 && visits[0] === visits.at(-1);
  const named = isRound && !has(said, 'each') ? readStays(said, visits.length)?.at(-1) : undefined;
  return named ?? (comesBack ? 1 : undefined);
}

/** How many trips out of its towns a request names beside them: "3 days in London, then a day in Oxford". */
const outingsIn = (said: string, places: WishedPlace[]) =>
  places
    .flatMap((place) => (place.type === 'city' ? findPlaces(said, place.city).found : []))
    .filter(({ type }) => type === 'day_trip').length;

const unwantedCar = new RegExp(
  `${wordsOf('without')} ?(?:\\p{Script=Latin}+ )?${wordsOf('rentalCar')}|${wordsOf('rentalCar')} ?${wordsOf('leftOut')}`,
  'gu',
);

/** A car and a cooking class have to be booked, and the plan says that it hasn't. */
const missingIn = (said: string): Wish['missing'] => [
  ...(has(said.replace(unwantedCar, ' '), 'rentalCar') ? (['no_rental_car'] as const) : []),
  ...(has(said, 'bookedAhead') ? (['nothing_booked'] as const) : []),
];

/** "We land on 3 May and fly home on 6 May" */
const daysUntilReturn = ({ fromDate, back }: ReadDates) =>
  fromDate && back ? daysFromTo(fromDate, back) + 1 : null;

/** "A week in Kyoto, there on the 2nd, home on the 9th" is as long as its dates say. */
const isAbout = (length: number | null, dated: number | null) =>
  length !== null && length % 7 === 0 && dated === length + 1;

const sleepsIn =
  /(?:\b(?:at|at the|in the|our|im|unser|unserem|en el|al|au|notre|nuestro)|:|à l'|dans l') $/i;

/** "3 days in Lisbon, we stay at Hotel Mundial", but not "Hotel Nähe Zentrum". */
function hotelNamed(query: string, [place]: WishedPlace[]): OwnHotel | null {
  if (place?.type !== 'city') return null;
  const known = knownHotel(query, place.city);
  const house = houseIn(query);
  const at = house ? query.toLowerCase().indexOf(house.toLowerCase()) : 0;
  const isOurs = house && sleepsIn.test(query.slice(0, at));
  const name = known?.name ?? (isOurs ? house : null);
  return name ? { name, known, bookingNumber: null } : null;
}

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

/** "With my gran to Gimmelwald", wherever that is */
const goesToName = (query: string) =>
  [...query.matchAll(/(?<!\p{L})(?:to|nach|à|a) (\p{Lu}\p{L}{2,})/gu)].some(
    ([, name]) => !isKnownWord(plainText(name)),
  );

/** "calabre 1 semaine" */
const firstWord = new RegExp(`^(\\p{Script=Latin}{3,}) ${numberSource} `, 'u');

/** "A trip to Gimmelwald", "Gimmelwald 2 days": it goes somewhere, and we don't know where that is. */
function namesUnknownPlace(text: string, query: string): boolean {
  const strange = (text.match(/\p{Script=Latin}{3,}/gu) ?? []).filter(mayBeName);
  const names = strange.filter(capitalsOf(query));
  // A sentence begins with a capital, whatever it is about.
  const isSentence = strange.length > 3 && plainText(query).startsWith(names[0] ?? ' ');
  if (names.length > Number(isSentence)) return true;
  const first = firstWord.exec(text)?.[1];
  if (first && mayBeName(first)) return true;
  const goals = text.matchAll(
    /(?<!\p{L})(?:in|to|nach|a|en|au|في|الي) (?:the |my |la |el |le |l')?(\p{L}{3,})/gu,
  );
  return [...goals].some((goal) => mayBeName(goal[1]));
}

const usualDays = (places: WishedPlace[]) =>
  places.reduce((sum, { type }) => sum + (type === 'city' ? 3 : type === 'town' ? 2 : 7), 0);
