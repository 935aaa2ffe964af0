import { kilometres } from '../guide/distance';
import { allCities } from '../guide/places';
import { namesakeIn } from '../guide/towns';
import towns from '../guide/towns.json';
import cityNames from '../words/cityNames.json';
import { countryNames } from '../words/countryNames';
import { has, isKnownWord, wordsOf } from '../words/lexicon';
import { anyOf, plainText } from '../words/plainText';
import regions from '../words/regions.json';
import { cityOfPlaces } from './findPlaces';
import { findTown } from './findTown';
import { findMisspelt } from './misspelt';
import type { PlanRequest, WishedPlace } from './wish.types';

interface Gazetteer {
  pattern: RegExp;
  latin: string[];
  places: Map<string, WishedPlace>;
}

let gazetteer: Gazetteer | null = null;

/** Every name that we know in any language. A city's name wins over a country's (Monaco, Singapore). */
function load(): Gazetteer {
  if (gazetteer) return gazetteer;
  const places = new Map<string, WishedPlace>();
  const add = (names: string[], place: WishedPlace) => {
    for (const name of names) if (!places.has(plainText(name))) places.set(plainText(name), place);
  };
  const cities = allCities();
  for (const city of cities) {
    const more = cityNames[city.city as keyof typeof cityNames] ?? {};
    add([city.city, city.local_name ?? city.city, ...Object.values(more).flat()], {
      type: 'city',
      city,
    });
  }
  for (const { names, ...town } of towns) add([town.name, ...names], { type: 'town', town });
  for (const { name, names, cities: members } of regions) {
    const inside = members.map((member) => cities.find((city) => city.city === member)!);
    add([name, ...Object.values(names).flat()], { type: 'region', name, cities: inside });
  }
  for (const [code, names] of countryNames()) add(names, { type: 'country', code });
  const names = [...places.keys()];
  const latin = names.filter((name) => /^\p{Script=Latin}/u.test(name));
  gazetteer = { places, latin, pattern: new RegExp(anyOf(names), 'gu') };
  return gazetteer;
}

export const findNamed = (name: string): WishedPlace | null =>
  load().places.get(plainText(name)) ?? null;

interface ReadPlaces {
  places: WishedPlace[];
  /** The text without the places. */
  rest: string;
}

/** "이란" is Iran, and the end of many Korean words. */
const isPartOfWord = (plain: string, name: string, index: number) =>
  /^\p{Script=Hangul}/u.test(name) && /\p{Script=Hangul}$/u.test(wordBefore(plain, index));

/** "A nice weekend in Paris" is not about Nice, and "la playa" not about LA. */
const isCommonWord = (name: string, query: string) =>
  (name === 'nice' && !/\bNice\b/.test(query)) || (name === 'la' && !/\bLA\b/.test(query));

const either = new RegExp(`^\\s*,?\\s*${wordsOf('either')}\\s*$`, 'u');

/** "Paris or Rome": one trip goes to one of them, and the first name came to mind first. */
const withoutChoice = (plain: string, mentions: Mention[]) =>
  mentions.filter(({ index }, at) => {
    const before = mentions[at - 1];
    return !before || !either.test(plain.slice(before.index + before.name.length, index));
  });

const homeBefore = new RegExp(`${wordsOf('from')}\\s*$`, 'u');
const wordBefore = (plain: string, index: number) => plain.slice(Math.max(0, index - 30), index);
const homeAfter = /^\s*(?:から|에서|发|發|発)/u;

interface Mention {
  place: WishedPlace;
  name: string;
  index: number;
}

/** Covers names with blanks of the same length, so that positions hold. */
const without = (text: string, mentions: Mention[]) =>
  mentions.reduce(
    (left, { name, index }) =>
      left.slice(0, index) + ' '.repeat(name.length) + left.slice(index + name.length),
    text,
  );

/** Tells which plain words are written with a capital. */
export function capitalsOf(query: string): (word: string) => boolean {
  const capitals = plainText((query.match(/\p{Lu}[\p{L}'’]*/gu) ?? []).join(' ')).split(' ');
  return (word) => capitals.includes(word);
}

/** A name beside ones that we know, as in "Ljubljana and Vienna". */
function isJoined(query: string, rest: string, joint = '(?:,|&|\\+|and|y|et|und)'): boolean {
  const beside = new RegExp(`(\\p{L}{3,}) ?${joint} {3,}| {3,}${joint} (\\p{L}{3,})`, 'gu');
  const isCapital = capitalsOf(query);
  return [...rest.matchAll(beside)].some((found) => {
    const word = (found[1] ?? found[2])!;
    return isCapital(word) && !isKnownWord(word);
  });
}

const namesIn = (query: string, plain: string): Mention[] =>
  [...plain.matchAll(load().pattern)]
    .map(({ 0: name, index }) => ({ name, index, place: load().places.get(name)! }))
    .filter(({ name, index }) => !isPartOfWord(plain, name, index) && !isCommonWord(name, query))
    .map((mention, at, all) => inItsCountry(mention, all[at + 1], plain));

const codeOf = (place: WishedPlace) =>
  place.type === 'city'
    ? place.city.country_code
    : place.type === 'town'
      ? place.town.country_code
      : null;

const lyingIn = new RegExp(`^ ?[,(]? ?(?:${wordsOf('in')} )?(?:the |la |le |el )?$`, 'u');

/** "Granada, Nicaragua" is not the one in Spain. */
function inItsCountry(mention: Mention, next: Mention | undefined, plain: string): Mention {
  const code = codeOf(mention.place);
  if (!code || next?.place.type !== 'country' || next.place.code === code) return mention;
  if (!lyingIn.test(plain.slice(mention.index + mention.name.length, next.index))) return mention;
  const town = namesakeIn(mention.name, next.place.code);
  return town ? { ...mention, place: { type: 'town', town } } : mention;
}

/** The cities and towns that a text names, without the one that a flight leaves from. */
export function townsNamedIn(text: string) {
  const plain = plainText(text);
  const mentions = namesIn(text, plain);
  return mentions.flatMap(({ place, index }) => {
    const isLeft = has(plain, 'flying') && homeBefore.test(wordBefore(plain, index));
    return !isLeft && (place.type === 'city' || place.type === 'town') ? [place] : [];
  });
}

/** A long text says at its beginning where it goes. */
const longestStart = 2000;

function mentionsIn(query: string, plain: string, near: PlanRequest['near']): Mention[] {
  const mentions = namesIn(query, plain);
  // "Colosseum, Trevi and the Vatican" is Rome.
  const city = mentions.length === 0 ? cityOfPlaces(query, undefined, 2) : null;
  if (city) return [{ name: '', index: 0, place: { type: 'city', city } }];
  const rest = without(plain, mentions);
  const isWide = mentions.every(({ place }) => place.type === 'country');
  const liesThere = isWide && isJoined(query, rest, wordsOf('in'));
  if (mentions.length > 0 && !liesThere && !isJoined(query, rest)) return mentions;
  const where = {
    countries: mentions.flatMap(({ place }) => (place.type === 'country' ? [place.code] : [])),
    near: near && { lat: near.latitude, lng: near.longitude },
  };
  const found =
    findTown(query, rest.slice(0, longestStart), where) ??
    (liesThere ? null : findMeant(query, rest));
  if (!found) return mentions;
  const more = { ...found, index: rest.indexOf(found.name) };
  return [...mentions, more].sort((one, other) => one.index - other.index);
}

function findMeant(query: string, rest: string) {
  const { latin, places } = load();
  const found = findMisspelt(rest, capitalsOf(query), latin);
  return found && { name: found.written, place: places.get(found.meant)! };
}

/** The places that a request names, in its order, without the one that the traveller starts from. */
export function readPlaces(query: string, plain: string, near: PlanRequest['near']): ReadPlaces {
  const mentions = mentionsIn(query, plain, near);
  const home = mentions.find(
    ({ name, index }) =>
      homeBefore.test(wordBefore(plain, index)) || homeAfter.test(plain.slice(index + name.length)),
  );
  const isLeft = home && mentions.length > 1 && (has(plain, 'flying') || isNear(home.place, near));
  const places = withoutChoice(plain, mentions)
    .filter((each) => !isLeft || each !== home)
    .map((each) => each.place);
  const distinct = places.filter((place, at) => places.indexOf(place) === at);
  // "Florence in Italy" means the city; the country only says where it lies.
  const precise = distinct.filter((place) => !holdsAnother(place, distinct));
  return { places: precise, rest: without(plain, mentions).replace(/\s+/g, ' ').trim() };
}

const isNear = (place: WishedPlace, near: PlanRequest['near']) => {
  const spot = place.type === 'city' ? place.city : place.type === 'town' ? place.town : null;
  return !!spot && !!near && kilometres(spot, { lat: near.latitude, lng: near.longitude }) < 80;
};

function holdsAnother(place: WishedPlace, all: WishedPlace[]): boolean {
  return all.some((other) => {
    if (other.type !== 'city' && other.type !== 'town') return false;
    const code = other.type === 'city' ? other.city.country_code : other.town.country_code;
    if (place.type === 'country') return place.code === code;
    return place.type === 'region' && other.type === 'city' && place.cities.includes(other.city);
  });
}
