import { allCities, placeById } from '../../../planner/guide/places';
import type { CityRecord } from '../../../planner/guide/places.types';
import { guidesOf, namesOf } from '../../../planner/reading/findPlaces';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { mayBeName } from '../../../planner/words/ordinaryWords';
import { plainText } from '../../../planner/words/plainText';
import { otherNamesOf } from '../../../planner/words/sightNames';
import otherTowns from '../../../planner/words/townNames.json';
import { tripWords } from '../../../planner/words/tripWords';
import kinds from './kinds.json';
import { isBeside } from './isBeside';
import { kindsOf } from './kindsOf';
import localNames from './localNames.json';
import { isFood, isOrdinary, isPhrase, isTime } from './noNames';
import type { Place } from '../../order';
import type { SeenPlan } from '../seenPlan';
import { bareName, hangul, inOneWriting, shortNames } from './shortNames';
import { isOtherwise, isTold } from './toldWords';
import { languageCodes } from './wordsOf';

/** A place as it can be named, with what it can be called. */
export interface NamedPlace extends Place {
  kinds: string[];
  /** One goes there for a day. */
  isOut?: true;
}

const keptCities = new Map<string, Map<string, NamedPlace>>();

const latinWords = (name: string) => plainText(name).match(/\p{Script=Latin}{4,}/gu) ?? [];
let common: Set<string> | null = null;
/** "National" and "royal" are a part of names in many towns, and name none. */
function isCommon(word: string): boolean {
  if (!common) {
    const counts = new Map<string, number>();
    for (const city of allCities())
      for (const each of new Set(guidesOf(city)[0].flatMap(({ place }) => latinWords(place.name))))
        counts.set(each, (counts.get(each) ?? 0) + 1);
    common = new Set([...counts].filter(([, towns]) => towns > 2).map(([each]) => each));
  }
  return common.has(word);
}

let towns: Map<string, string> | null = null;

/** Every town that the guide knows, in each language. */
export function townNames(): Map<string, string> {
  towns ??= new Map(
    allCities().flatMap(({ city }) =>
      [city, ...languageCodes.map((code) => tripWords(code).place(city))].map(
        (name) => [plainText(name), city] as const,
      ),
    ),
  );
  return towns;
}

let others: Set<string> | null = null;
/** A town that the guide doesn't know: nobody can go there on this trip. */
export function isOtherTown(word: string): boolean {
  others ??= new Set(
    Object.entries(otherTowns).flatMap(([town, names]) =>
      [town, ...Object.values(names as Record<string, string>)].map(plainText),
    ),
  );
  return others.has(word) && mayBeName(word);
}

const saint = /^(?:st|sao|san|sant|santa|saint|sainte|sankt)$/;
/** "Tile museum" of "National Tile Museum", "St Peter's" of its basilica */
function partsOf(name: string): string[] {
  const words = name.split(' ');
  return words.flatMap((_, from) =>
    words.flatMap((word, to) => {
      const [some, first] = [words.slice(from, to + 1), words[from]];
      if (to <= from || word.length < 4 || (first.length < 4 && !saint.test(first))) return [];
      return some.length < words.length ? [some.join(' ')] : [];
    }),
  );
}

/** Names that several places share name none; but "St Mark's" is the basilica, and not its square. */
function add(names: Map<string, NamedPlace | null>, name: string, place: NamedPlace) {
  const known = names.get(name);
  const isChurch = saint.test(name.split(' ')[0]) && !!known && isBeside(known, place);
  if (known === undefined) names.set(name, place);
  else if (known?.key !== place.key && !isChurch) names.set(name, null);
}

/** So many letters of another name mean the place by themselves. */
const SHORTEST = 5;

function namesIn(city: CityRecord): Map<string, NamedPlace> {
  const known = keptCities.get(city.city);
  if (known) return known;
  const whole = new Map<string, NamedPlace>();
  const [own, asked] = guidesOf(city);
  // "Camden" is the market of that name, and no part of a walk that ends there.
  const parts = [
    addNames(whole, own, city),
    // "The baths" are none of those that only few people ask for.
    addNames(whole, asked, city, (word) => !isNounOfKind(word)),
  ];
  for (const [name, place] of parts.flatMap((partly) => [...partly]))
    if (place && !whole.has(name)) whole.set(name, place);
  keptCities.set(city.city, whole);
  return whole;
}

const nounsOfKinds = new Set(
  Object.values(kinds).flatMap((kind) => ('named' in kind ? kind.named : [])),
);
/** "Baths" and "fort" say what a place is, and not which one. */
const isNounOfKind = (word: string): boolean => nounsOfKinds.has(word);

function namedPlace({ type, place }: FoundPlace): NamedPlace {
  const { id, name } = place;
  const ofType = { restaurant: ['table'], area: ['quarter'] }[type as string];
  const kinds = ofType ?? kindsOf(name, 'kind' in place ? place.kind : undefined);
  return { key: `d:${id}`, name, kinds, ...(type === 'day_trip' && { isOut: true }) };
}

/** The part of the town after which a restaurant may be called. */
const areaOf = ({ key }: Place): string => {
  const found = placeById(Number(key.slice(2)));
  return found?.type === 'restaurant' ? plainText(found.place.area) : '';
};

/** Adds the names of places, and gives the parts of them that mean one only. What has a name already keeps it. */
function addNames(
  whole: Map<string, NamedPlace>,
  places: FoundPlace[],
  city: CityRecord,
  isName = (_word: string) => true,
): Map<string, NamedPlace | null> {
  const partly = new Map<string, NamedPlace | null>();
  for (const found of places) {
    const { name } = found.place;
    const place = namedPlace(found);
    const local: string[] = localNames[name as keyof typeof localNames] ?? [];
    const all = [name, ...otherNamesOf(name), ...local, ...namesOf(found)];
    const names = [...new Set(all.flatMap((one) => inOneWriting(plainText(one))))];
    for (const one of names) {
      // What people call it is listed as they do.
      const isWhole = local.some((each) => plainText(each) === one);
      if (one !== plainText(name) && ((isCommon(one) && !isWhole) || isFood(one))) continue;
      if (one !== plainText(city.city) && !whole.has(one)) whole.set(one, place);
      const words = latinWords(one).filter((word) => mayBeName(word) && !isCommon(word));
      const isSight = found.type === 'sight' || found.type === 'day_trip';
      // Nobody calls Castel Sant'Angelo "Ange", and many a German word begins with it.
      const least = one === plainText(name) ? 0 : SHORTEST;
      const single = words.filter(
        (word) =>
          word.length >= least &&
          isName(word) &&
          !isPhrase(word) &&
          !isTold(word) &&
          !isOtherwise(word) &&
          // "Dinner in Shinjuku" isn't at Tsunahachi Shinjuku.
          !areaOf(place).includes(word),
      );
      const own = isSight ? [...partsOf(one).filter((part) => !isTime(part)), ...single] : single;
      const parts = [...(isWhole ? [] : own), ...(isSight ? shortNames(one) : bareName(one))];
      for (const part of parts) if (!townNames().has(part)) add(partly, part, place);
    }
  }
  return partly;
}

/** "Flamenco in Seville", where Madrid has one, too */
export function namedIn(town: string, { days }: SeenPlan, said: string): NamedPlace | undefined {
  const city =
    days.some((day) => day.town === town) && allCities().find((one) => one.city === town);
  return city ? namesIn(city).get(said) : undefined;
}

const wide = /^[\p{Script=Hangul}\p{Script=Han}\p{Script=Katakana}]/u;
/** "국립박물관" of "도쿄 국립박물관", "황궁 정원" of "황궁 동쪽 정원", and "国立博物館" of "東京国立博物館" */
function withoutTown(name: string): string[] {
  const words = name.split(' ');
  const behind = words.slice(1).map((_, at) => words.slice(at + 1));
  const around = words.length > 2 ? [[words[0], words.at(-1)!]] : [];
  const town = [...townNames().keys()].find((one) => one.length > 1 && name.startsWith(one));
  const own = town && !hangul.test(name) ? [name.slice(town.length).replace(/^[の・]/, '')] : [];
  // "성 베드로 대성당" is no "성 대성당".
  const some = [...behind, ...around].filter(([first]) => first.length > 1);
  return [...some.map((each) => each.join(' ')), ...own];
}

/** "The archaeological", where a plan has only one stop of that name */
function ownWords(stops: NamedPlace[], cities: Map<string, NamedPlace>[]): Map<string, NamedPlace> {
  const found = new Map<string, NamedPlace | null>();
  for (const stop of stops)
    for (const [at, word] of latinWords(stop.name).entries()) {
      // "The clock", and "the tombs"
      const isThing = isTold(word) && at === latinWords(stop.name).length - 1;
      const isLong = word.length > 6 || isThing;
      if (areaOf(stop).includes(word)) continue;
      if (isLong && !townNames().has(word) && !isPhrase(word) && !isOrdinary(word))
        add(found, word, stop);
    }
  const standing = new Map(stops.map((stop) => [stop.key, stop]));
  for (const [name, { key }] of cities.flatMap((names) => [...names])) {
    const stop = standing.get(key);
    if (!stop || stop.kinds.includes('table') || !wide.test(name)) continue;
    for (const part of withoutTown(name).flatMap(inOneWriting))
      if (part.length > 2 && !townNames().has(part) && !isPhrase(part) && !isOrdinary(part))
        add(found, part, stop);
  }
  return new Map([...found].flatMap(([word, stop]) => (stop ? [[word, stop] as const] : [])));
}

const keptNames = new WeakMap<SeenPlan['days'], Map<string, NamedPlace>[]>();

/** All that places are called in the towns of a plan, and what the traveller calls stops of their own. */
export function placeNames({ days }: SeenPlan): Map<string, NamedPlace>[] {
  const names = keptNames.get(days) ?? namesFor(days);
  keptNames.set(days, names);
  return names;
}

function namesFor(days: SeenPlan['days']): Map<string, NamedPlace>[] {
  const towns = [...new Set(days.map(({ town }) => town))];
  const cities = allCities()
    .filter(({ city }) => towns.includes(city))
    .map(namesIn);
  const stops = days.flatMap((day) => day.stops);
  // "The fish market" of two is the one that they have planned.
  const called = (name: string): string[] =>
    (localNames[name as keyof typeof localNames] ?? []).filter((one) => !isFood(plainText(one)));
  const own = stops.flatMap((stop) =>
    [...called(stop.name), stop.name]
      .flatMap((name) => inOneWriting(plainText(name)))
      .map((name) => [name, stop] as const),
  );
  return [new Map(own), ...cities, ownWords(stops, cities)];
}
