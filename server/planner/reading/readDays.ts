import { has } from '../words/lexicon';
import { findPlaces } from './findPlaces';
import { withoutAges } from './readAges';
import { readLength } from './readLength';
import type { readPlaces } from './readPlaces';
import type { readStay } from './readStay';
import { stayLengths } from './stayLengths';
import type { WishedPlace } from './wish.types';

type Found = ReturnType<typeof readPlaces>;

const sumOf = (days: number[]) => days.reduce((sum, each) => sum + each);

/**
 * How long a trip is, and each of its stays, `said` being what is left of the request without its places,
 * dates and money.
 */
export function readDays(said: string, found: Found, stay: ReturnType<typeof readStay>) {
  const { places } = found;
  const { dates, least } = stay;
  const text = withoutAges(said);
  const stays = stay.legs ?? staysIn(text, found, dates.days);
  const withOutings = stays ?? stayLengths(text, places.length + outingsIn(said, places));
  const length = withOutings ? sumOf(withOutings) : readLength(text);
  // "3 days next weekend", "a day in Rome this weekend", but not "a long weekend, Thursday to Sunday"
  const isCounted = length !== 2 && (dates.days ?? 0) <= 3 && has(said, 'weekend');
  const dated = isCounted ? length : dates.days;
  // "5 days in London, with meetings Monday to Wednesday"
  const days = least && !dates.days ? Math.max(least, length ?? 0) : (dated ?? length);
  return {
    days,
    /** The request itself says how long, and not only its dates. */
    isSaid: length !== null,
    stays: length === days ? stays : null,
    lastDays: lastDaysIn(text, found),
  };
}

/** "2 days Lisbon, 1 day Sintra, 2 days Lisbon" are four in Lisbon. */
function staysIn(text: string, { places, visits, again, ofRest }: Found, whole: number | null) {
  const comesBack = visits.length > places.length && !has(text, 'each');
  const each = comesBack ? stayLengths(text, visits.length) : null;
  const open = again ? places.findIndex((place) => place !== again) : null;
  if (!each) return stayLengths(text, places.length, { whole, open, ofRest });
  return places.map((place) => sumOf(each.filter((_, at) => visits[at] === place)));
}

/** "Tokyo 3 days, Kyoto 3 days, Tokyo 1 day" ends with one day where it has begun. */
function lastDaysIn(text: string, { visits, comesBack }: Found) {
  const isRound = visits.length > 2 && visits[0] === visits.at(-1);
  const named =
    isRound && !has(text, 'each') ? stayLengths(text, visits.length)?.at(-1) : undefined;
  return named ?? (comesBack ? 1 : undefined);
}

/** How many trips out of its towns a request names beside them: "3 days in London, then a day in Oxford". */
const outingsIn = (said: string, places: WishedPlace[]) =>
  places
    .flatMap((place) => (place.type === 'city' ? findPlaces(said, place.city).found : []))
    .filter(({ type }) => type === 'day_trip').length;
