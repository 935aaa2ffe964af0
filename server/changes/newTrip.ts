import type { RejectionHelp } from '../../src/records/draft';
import { cityOf } from '../planner/guide/places';
import { readLength } from '../planner/reading/readLength';
import { readPlaces } from '../planner/reading/readPlaces';
import type { WishedPlace } from '../planner/reading/wish.types';
import { has, numberSource, wordsOf } from '../planner/words/lexicon';
import { anyOf, plainText } from '../planner/words/plainText';
import type { TripWords } from '../planner/words/tripWords';
import type { Work } from './apply/work';
import { keptWishes, meansOf, requestIn } from './keptWishes';
import lists from './newTrip.json';
import { isRefused } from './order';
import { cityOfDay } from './plan';
import { ownWords } from './read/said';
import { says } from './read/tokens/token';
import type { ReadWish } from './read/wishesIn';

const shorter = new RegExp(anyOf(Object.values(lists.shorter).flat()), 'u');
const span = `(?:${wordsOf('day')}|${wordsOf('week')})`;
/** "To four days", "4日間に" */
const toLength = new RegExp(
  `${anyOf(lists.to)} ?${numberSource}(?!\\d)|${numberSource} ?${span} ?(?:${lists.toAfter.join('|')})`,
  'u',
);

const asksFor = (why: 'towns' | 'length') => (wish: ReadWish) =>
  wish.read.orders.some((order) => isRefused(order, why));
const textOf = (wishes: ReadWish[]) => wishes.map(({ text }) => text).join(', ');
const wordsIn = (wishes: ReadWish[]) => wishes.flatMap(({ read }) => ownWords(read));

const placesIn = (text: string) => readPlaces(text, plainText(text), undefined);

function nameOf(place: WishedPlace, words: TripWords): string {
  if (place.type === 'country') return words.country(place.code) ?? place.code;
  if (place.type === 'city') return words.place(place.city.city);
  return words.place(place.type === 'town' ? place.town.name : place.name);
}

/** The towns of the new trip: those of the old one, with what is wished for beside them or in their place. */
function townsOf(wishes: ReadWish[], old: string[], words: TripWords): string[] {
  const own = wordsIn(wishes);
  const { places, unwanted } = placesIn(textOf(wishes));
  const named = places.map((place) => nameOf(place, words));
  const added = named.filter((town) => !old.includes(town));
  // "Cut Prague"
  const isLess = says(own, 'drop', 'no') && !added.length && !unwanted.length;
  const gone = isLess ? named : unwanted.map((id) => words.place(cityOf(id)!.city));
  if (gone.length) return [...old, ...added].filter((town) => !gone.includes(town));
  const isInstead =
    says(own, 'only') || (says(own, 'rather', 'correct', 'turn') && added.length > 0);
  // "Start in Florence and finish in Rome"
  const areAllNamed = old.every((town) => named.includes(town));
  // "Reverse the trip", "swap Rome and Florence"
  if (says(own, 'swap') && !added.length) {
    const turned = old.filter((town) => named.length < 2 || named.includes(town));
    return old.map((town) =>
      turned.includes(town) ? turned.at(-1 - turned.indexOf(town))! : town,
    );
  }
  if (isInstead || areAllNamed) return named;
  const isFirst =
    says(own, 'begin') || own.some(({ is, value }) => is === 'edge' && value === 'first');
  return [...new Set(isFirst ? [...named, ...old] : [...old, ...named])];
}

/** How long the new trip is: "two days shorter", "cut it to four days"; null where a wish doesn't say it. */
function daysOf(wish: ReadWish, towns: string[], now: number): number | null {
  const plain = plainText(wish.text);
  // Two nights are three days.
  const night = Number(has(plain, 'night'));
  // "Another day"
  const isOne = asksFor('length')(wish) && (night > 0 || has(plain, 'day'));
  const length = readLength(plain) ?? (isOne ? 1 + night : null);
  if (!length || toLength.test(plain)) return length;
  const more = length - night;
  if (shorter.test(plain)) return Math.max(1, now - more);
  // Nobody travels for "a day": it is one more.
  if (more === 1 || says(wordsIn([wish]), 'longer', 'more', 'add', 'also')) return now + more;
  // "Three days in Florence" are a part of a trip to Rome and Florence.
  const { places } = placesIn(wish.text);
  if (!places.length || places.length === towns.length) return length;
  return asksFor('towns')(wish) ? now + more : now;
}

/**
 * Where the trip that is wished for goes, and for how long, with how one asks for that. `stays` has the town of
 * each day until now.
 */
function tripOf(wishes: ReadWish[], stays: string[], { plan, words, today }: Work) {
  const old = [...new Set(stays)];
  const ofTowns = wishes.filter(asksFor('towns'));
  const towns = ofTowns.length ? townsOf(ofTowns, old, words) : old;
  // "Four days in Porto and three in Lisbon"
  const whole = requestIn(textOf(wishes), today);
  if (whole?.stays?.length === towns.length)
    return { towns, days: whole.days, text: textOf(wishes) };
  const now = plan.days.length;
  const days = wishes.map((wish) => daysOf(wish, towns, now)).find(Boolean) ?? now;
  const inTown = (place: string, count: number) => words.say('days', { count, place });
  // "A day longer in Florence"
  const [place, another] = ofTowns.length ? [] : placesIn(textOf(wishes)).places;
  const there = place && !another ? nameOf(place, words) : null;
  const elsewhere = stays.filter((town) => town !== there).length;
  if (!there || !old.includes(there) || days === now || days <= elsewhere)
    return { towns, days, text: inTown(words.list(towns), days) };
  const each = old.map((town) =>
    inTown(town, town === there ? days - elsewhere : stays.filter((one) => one === town).length),
  );
  return { towns, days, text: words.list(each) };
}

/** The request of a trip that this one can't become, with all else that the traveller has wished for. */
export function newTrip(
  all: ReadWish[],
  work: Work,
): Extract<RejectionHelp, { kind: 'new_trip' }> | undefined {
  const { asked, plan, words, today } = work;
  const wishes = all.filter((wish) => asksFor('towns')(wish) || asksFor('length')(wish));
  const others = all.filter((wish) => !wishes.includes(wish)).map(({ text }) => text);
  const own = wordsIn(wishes.filter(asksFor('towns')));
  // "No Florence on Friday" is about that day.
  if (says(own, 'no', 'drop') && says(own, 'days')) return undefined;
  const regions = plan.days.flatMap(({ record }) => record.trip_region?.split(', ')[0] ?? []);
  const { towns, days, text } = tripOf(wishes, regions.map(words.place), work);

  const before = asked?.query ?? '';
  const cities = new Set(plan.days.flatMap((day) => cityOfDay(day) ?? []));
  const left = [...cities].filter(({ city }) => !towns.includes(words.place(city)));
  const kept = keptWishes(before, left, today);
  const query = [text + kept.rest, ...kept.others, ...others].join('\n');
  const known = meansOf(query, words, today);
  const means = meansOf(before, words, today).filter((one) => !known.includes(one));
  return { kind: 'new_trip', query: [query, ...means].join('\n'), days };
}
