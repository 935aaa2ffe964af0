import { allCities, cityOf } from '../../../planner/guide/places';
import type { CityRecord, Sight } from '../../../planner/guide/places.types';
import { guidePlaces } from '../../../planner/reading/findPlaces';
import { plainText } from '../../../planner/words/plainText';
import { isOnlyKind } from '../kindsOf';
import { namedPlace, type NamedPlace } from '../placeNames';
import type { Days } from '../order';
import type { SeenPlan } from '../seenPlan';
import type { Token } from '../token';
import type { Language } from '../wordsOf';

/** "Buses" and "bus": the guide has either. */
const stemOf = (word: string) => word.replace(/'s$|(?:(?<=[sx])e)?s$/, '');
const wordsOf = (text: string) => (plainText(text).match(/\p{L}{3,}/gu) ?? []).map(stemOf);

const kept = new Map<CityRecord, Map<string, NamedPlace[]>>();

/** The sights of a town by the words with which the guide tells of them. */
function toldIn(city: CityRecord): Map<string, NamedPlace[]> {
  const known = kept.get(city);
  if (known) return known;
  const places = new Map<string, NamedPlace[]>();
  for (const found of guidePlaces(city)) {
    if (found.type !== 'sight' && found.type !== 'day_trip') continue;
    const { summary, tips = '' }: Sight = found.place;
    const place = namedPlace(found);
    for (const word of new Set(wordsOf(`${summary} ${tips}`)))
      places.set(word, [...(places.get(word) ?? []), place]);
  }
  kept.set(city, places);
  return places;
}

/** A word that more of them have in common means none, but is no name either. */
const MOST = 3;

/** "The one with the old buses": what the guide tells of a place says which one is meant. It is in English. */
export function withDescribed(words: Token[], { days }: SeenPlan, language: Language): Token[] {
  if (language !== 'en') return words;
  const towns = new Set(days.map(({ town }) => town));
  const cities = allCities().filter(({ city }) => towns.has(city));
  return words.map((word) => {
    // "A bookshop", and not "a museum", of which there are many
    if (!/^(?:\?|kind|tell)$/.test(word.is) || word.sort) return word;
    // A spritz is had in any bar.
    if (word.is === 'kind' && /^(?:bar|club)$/.test(word.value as string) && !word.isDone)
      return word;
    const said = wordsOf(word.said).filter(
      (one) => word.is !== 'kind' || !isOnlyKind(one, word.value as string),
    );
    const [first = [], ...others] = said.map((one) =>
      cities.flatMap((city) => toldIn(city).get(one) ?? []),
    );
    const told = first.filter((place) => others.every((some) => some.includes(place)));
    return told.length ? { ...word, told: told.length <= MOST ? told : [] } : word;
  });
}

/** "A museum about East Germany": the one of which the guide says all of that, be it in its name. */
export function tellsOf(
  words: string[],
  { days }: SeenPlan,
  { kind, on, isNew }: { kind?: string; on: Days; isNew?: boolean },
): NamedPlace | undefined {
  const towns = new Set((on ?? [...days.keys()]).map((at) => days[at]!.town));
  const said = words.flatMap(wordsOf);
  const isIn = (text: string) => {
    const own = wordsOf(text);
    return said.length > 0 && said.every((one) => own.includes(one));
  };
  const all = allCities()
    .filter(({ city }) => towns.has(city))
    .flatMap(guidePlaces)
    .flatMap((found) => (found.type === 'sight' ? found : []))
    .filter((found) => !kind || namedPlace(found).kinds.includes(kind));
  const told = [
    ...all.filter(({ place }) => isIn(place.name)),
    ...all.filter(({ place }) => isIn(`${place.name} ${place.summary}`)),
  ].map(namedPlace);
  const standing = days.flatMap(({ stops }) => stops.map(({ key }) => key));
  return (isNew && told.find(({ key }) => !standing.includes(key))) || told[0];
}

/** The place of which the guide tells all that these words say: one of the plan before others. */
export function describedBy(
  words: Token[],
  { days }: SeenPlan,
  { kind, on }: { kind?: string; on?: Days } = {},
): NamedPlace | undefined {
  const isThere = ({ key }: NamedPlace) =>
    !on || on.some((at) => days[at]!.town === cityOf(Number(key.replace('d:', '')))?.city);
  const told = words.map((word) => word.told ?? []);
  const countOf = ({ key }: NamedPlace) =>
    told.filter((some) => some.some((one) => one.key === key)).length;
  // Beside a kind, one of the words may be about something else.
  const all = told
    .flat()
    .filter((one) => (kind ? one.kinds.includes(kind) : countOf(one) === words.length))
    .filter(isThere)
    .sort((one, other) => countOf(other) - countOf(one));
  const standing = days.flatMap(({ stops }) => stops.map(({ key }) => key));
  return all.find(({ key }) => standing.includes(key)) ?? all[0];
}
