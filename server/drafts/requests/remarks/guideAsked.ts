import { frameOf } from '../../../planner/guide/calendar';
import { weekdays, windowsOn } from '../../../planner/guide/openHours';
import { allCities, cityOf } from '../../../planner/guide/places';
import type { AnyPlace, Restaurant, Sight } from '../../../planner/guide/places.types';
import { findPlaces, namesOf } from '../../../planner/reading/findPlaces';
import { plainText } from '../../../planner/words/plainText';
import type { TripWords } from '../../../planner/words/tripWords';
import { aboutEntry, aboutHours } from '../../../talk/answerQuestion';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { suitsKind } from '../../orders/apply/suits';
import { isStrange, says, type Token } from '../../orders/token';
import { cityOfDay, visitsOf, type Plan } from '../../plan';
import { daysAsked, hasOtherName, ofNamed, placesAsked, valueOf, type Question } from './asked';
import { entriesOn } from './hoursAsked';

/** So many are told about at once: "the museums" may be all of a trip. */
const MOST = 4;

const sightOf = (known: AnyPlace | null): Sight[] =>
  known?.type === 'sight' || known?.type === 'day_trip' ? [known.place] : [];

/** The sights that a question names. "The restaurants" are none, also where one eats at a market. */
export const sightsAsked = (question: Question): Sight[] =>
  placesAsked({
    ...question,
    tokens: question.tokens.filter(({ is }) => is !== 'meal' && is !== 'tables'),
  }).flatMap(({ known }) => sightOf(known));

const weekdayIn = (date: string, words: TripWords) =>
  words.weekday(weekdays.indexOf(frameOf(date).weekday) + 1);

/** "Is the museum open on Mondays?", or on the day on which the plan has it. */
export function openAsked(question: Question): string | null {
  const { tokens, plan, today, words } = question;
  const [on] = valueOf<number[]>(tokens, 'days') ?? [];
  const dateOf = (at: number | undefined) =>
    at === undefined ? undefined : plan.days[at]?.record.date;
  const other = on === undefined ? tokens.find(({ is }) => is === 'date') : undefined;
  const asked = dateOf(on) ?? (other?.value as string | undefined);
  // "Is it closed on Mondays?", though they are there from Wednesday on
  const weekday = other && !/\d/.test(other.said) ? weekdayIn(asked!, words) : undefined;
  const lines = placesAsked(question).flatMap(({ known, at }) => {
    const place = known && 'hours' in known.place ? (known.place as Sight | Restaurant) : null;
    // Of a Christmas market, the first day on which there is one
    const isOpen = (date?: string | null) =>
      !!date && !!place && place.hours !== 'always' && windowsOn(place, frameOf(date)).length > 0;
    const first = plan.days.find(({ record }) => isOpen(record.date))?.record.date;
    const day = asked ?? dateOf(at) ?? first ?? dateOf(0);
    return place && day ? aboutHours(place, day, { today, words, weekday }) : [];
  });
  if (lines.length) return lines.slice(0, MOST).join('\n');
  // "Is anything closed on the Monday?" Nothing is planned for when it is.
  return on !== undefined && says(tokens, 'all') && !question.is('late')
    ? words.say('all_open', {})
    : null;
}

const booked =
  /\b(?:book|booked|booking|reserve|register online)\b|\btimed (?:ticket|entry)|\b(?:tickets?|buy|sold)\b[^.]*\b(?:online|on sale|in advance|early|run out)\b|\b(?:fixed|set) (?:hour|time)\b|\b(?:buy|take) the first slot\b|\bsells? out\b/i;
/** One books these there, or something beside the visit. */
const bookedThere =
  /\bwhen you arrive\b|\bvisitors who do not sleep\b|\bas you arrive\b|\bbefore stalls\b|\bbook (?:a (?:show|ride|winery)|the (?:train|fast ferry))\b|\breserve (?:a table|the train)\b/i;

/** Where the guide says that one can't just walk in, or waits for long without a ticket. */
const bookingTips = ({ tips = '' }: Sight): string[] =>
  tips.split(/(?<=[.!?]) /).filter((tip) => booked.test(tip) && !bookedThere.test(tip));

/** For an evening there, everybody buys a ticket before. */
const isShow = ({ kind, price }: Sight) => /^(?:theatre|stadium)$/.test(kind) && price > 0;

export const sayBooked = (sights: Sight[], words: TripWords): string[] => {
  const ahead = sights.filter((one) => isShow(one) || bookingTips(one).length);
  const places = ahead.map(({ name }) => name);
  return places.length ? [words.say('book_ahead', { places: words.list(places) })] : [];
};

/** "Do we have to buy tickets ahead?": for the places that are named, or else for those of the day or the trip. */
export function bookingAsked(question: Question): string | null {
  const { plan, words, tokens, is } = question;
  const named = placesAsked(question);
  // What nobody knows is no other place: "do we need to book ice skating?"
  const isOfOther = tokens.some(isStrange) && !says(tokens, 'days') && !is('served');
  if (!named.length && (isOfOther || hasOtherName(question))) return null;
  const days = daysAsked(question);
  const known = named.length
    ? named.map((place) => place.known)
    : plan.days.flatMap((day, at) =>
        !days || days.includes(at) ? visitsOf(day).map(knownPlace) : [],
      );
  const sights = known.flatMap(sightOf);
  // Whether a table is left, nobody knows but the restaurant.
  if (!sights.length)
    return known.some((one) => one?.type === 'restaurant') ? words.say('advice_table', {}) : null;
  const [ahead] = sayBooked(sights, words);
  const isFree = named.length > 0 && sights.every(({ price }) => !price);
  if (!ahead && isFree) return sights.map((one) => aboutEntry(one, words)).join('\n');
  if (!ahead) return words.say('no_booking_known', {});
  // How long ahead, the guide tells in English.
  const [tip] = sights.length === 1 && words.language === 'en' ? bookingTips(sights[0]!) : [];
  return tip ? `${ahead}\n${tip}` : ahead;
}

/** "Are the tickets booked already?" */
export function bookedAsked(question: Question): string {
  const { tokens, words } = question;
  if (says(tokens, 'meal', 'tables')) return words.say('no_table_booked', {});
  const ahead = bookingAsked(question);
  return [words.say('books_nothing', {}), ...(ahead ? [ahead] : [])].join('\n');
}

/** Whoever has that much of the usual time doesn't have to hurry. */
const ENOUGH = 0.75;

export const lengthNeeded = ({ name, minutes }: Sight, words: TripWords): string =>
  words.say('time_needed', { place: name, time: words.duration(minutes) });

/** "Is an hour enough for the museum?" Where no time is said, that of the plan is meant. */
export function lengthAsked(question: Question): string | null {
  const { words, is, tokens } = question;
  const [sight, ...more] = is('length') || is('enough') ? sightsAsked(question) : [];
  if (!sight) return null;
  if (more.length) return [sight, ...more].map((one) => lengthNeeded(one, words)).join('\n');
  const visit = entriesOn(question, null).find(
    ({ entry }) => entry.stop?.stop_key === `d:${sight.id}`,
  )?.entry;
  const planned = visit?.to ? visit.to - visit.from! : sight.minutes;
  const minutes = valueOf<number>(tokens, 'length') ?? planned;
  const isEnough = minutes >= sight.minutes * ENOUGH;
  return [
    ...(is('enough') ? [words.say(isEnough ? 'time_enough' : 'time_short', {})] : []),
    lengthNeeded(sight, words),
  ].join('\n');
}

/** "Where's the castle?", "where's Trattoria Mario?" */
export function whereAsked(question: Question): string | null {
  const tokens = question.tokens.filter(({ is }) => is !== 'meal' && is !== 'tables');
  const [one, ...more] = placesAsked({ ...question, tokens });
  const place = more.length ? undefined : one?.known?.place;
  if (!one || !place) return null;
  if ('address' in place) return `${one.name}\n${place.address}`;
  return 'area' in place ? `${one.name}\n${place.area}` : null;
}

/** What is in the guide is worth seeing, which it only tells in English. */
export function worthAsked(question: Question): string | null {
  const { words } = question;
  // "Are there good views from the lift, or is it not worth it?"
  const [one] = placesAsked(ofNamed(question));
  const place = one?.known?.place;
  if (!one || !place || !('summary' in place)) return null;
  const about = words.language === 'en' ? [place.summary] : [];
  return [words.say('worth_seeing', { place: one.name }), ...about].join('\n');
}

/** "Which temple would you pick?": all that are planned, and else what is named. */
export function toChooseFrom(question: Question): Sight[] {
  const { tokens, plan, is } = question;
  const kinds = tokens.flatMap(({ is: type, value }) =>
    is('undecided') && /^kinds?$/.test(type) ? String(value) : [],
  );
  // "Which museum is better, the Uffizi or the Accademia?"
  const named = tokens.filter((one) => one.is === 'place' && !one.case);
  if (!kinds.length)
    return sightsAsked(named.length > 1 ? { ...question, tokens: named } : question);
  const own = plan.days.flatMap(visitsOf).flatMap((stop) => sightOf(knownPlace(stop)));
  return own.filter((sight) => kinds.some((kind) => suitsKind(kind)(sight)));
}

/** Of several places, the one that comes first in the guide. */
export function chosenAsked(question: Question): string | null {
  const { words } = question;
  const rankOf = ({ id }: Sight) => {
    const rank = cityOf(id)?.sights.findIndex((one) => one.id === id) ?? -1;
    return rank < 0 ? Infinity : rank;
  };
  const [best] = toChooseFrom(question).sort((one, other) => rankOf(one) - rankOf(other));
  if (!best) return null;
  const about = words.language === 'en' ? [best.summary] : [];
  return [words.say('choose_one', { place: best.name }), ...about].join('\n');
}

/** "The Eiffel Tower too", on a trip to Barcelona. */
export function placeElsewhere(
  message: string,
  tokens: Token[],
  { plan, words }: { plan: Plan; words: TripWords },
): string | null {
  const own = plan.days.map(cityOfDay);
  const strange = tokens.filter(isStrange).map(({ said }) => plainText(said));
  // A "tram" is one of Hong Kong's sights, too.
  const known = tokens.filter((token) => !isStrange(token)).map(({ said }) => plainText(said));
  const isMeant = (found: Parameters<typeof namesOf>[0]) =>
    (!strange.length && !namesOf(found).some((name) => known.includes(name))) ||
    namesOf(found).some((name) => strange.some((one) => name.includes(one) || one.includes(name)));
  // What the towns of the trip have is meant there.
  const here = own.flatMap((city) => (city ? findPlaces(message, city).found : []));
  if (!strange.length && here.length) return null;
  const shared = new Set(here.flatMap(namesOf));
  for (const city of allCities()) {
    const found = own.includes(city)
      ? undefined
      : findPlaces(message, city).found.find(
          (one) =>
            one.type === 'sight' && isMeant(one) && !namesOf(one).some((name) => shared.has(name)),
        );
    if (found)
      return words.say('place_elsewhere', {
        place: found.place.name,
        town: words.place(city.city),
      });
  }
  return null;
}
