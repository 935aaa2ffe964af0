import type { CityRecord } from '../../../planner/guide/places.types';
import { guidePlaces, namesOf } from '../../../planner/reading/findPlaces';
import { closest } from '../../../planner/reading/misspelt';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { mayBeName } from '../../../planner/words/ordinaryWords';
import { languageCodes } from '../../../planner/words/lexicon';
import { anyOf, plainText } from '../../../planner/words/plainText';
import { tripWords } from '../../../planner/words/tripWords';
import { otherNamesOf } from '../../../planner/words/sightNames';
import { patternsOf } from '../words/changeWords';
import { callWords } from '../words/sightsMeant';
import { isPlainWord } from './isPlainWord';
import localNames from './localNames.json';

/** What a name means only where the town is known: every other one has a Duomo. */
const namesThere = (name: string): string[] =>
  Object.hasOwn(localNames, name) ? localNames[name as keyof typeof localNames] : [];

/** Signs that no text holds stand for places. */
const firstSign = 0xe000;
export const placeSign = /[\ue000-\ue7ff]/gu;

/** What a name in these languages ends with: "ウフィツィ美術館", "우피치 미술관", "乌菲兹美术馆". */
const easternKind =
  /^(.{2,}?)(?:美術館|博物館|大聖堂|広場|教会|宮殿|庭園|公園|市場|神社|礼拝堂|橋|寺|城|美术馆|博物馆|大教堂|广场|教堂|宫殿|花园|公园|市场| ?미술관| ?박물관| ?대성당| ?성당| ?광장| ?궁전| ?정원| ?공원| ?시장| ?다리)$/u;
const easternShort = /^(?:[\p{Script=Han}]{3,}|[ァ-ヴー・]{3,}|[가-힣 ]{2,})$/u;

const kind = patternsOf(...callWords, 'bridges');
const anyKind = new RegExp(`^${patternsOf(...callWords, 'cathedrals')}$`, 'u');
/** "Boboli Garten", "los jardines de Boboli", "波波里花园" */
const withKind = (sign: string) =>
  new RegExp(
    `(?:${kind}[ -]?(?:(?:of|de|di|del|della|des|du|von|von der) )?)?${sign}(?:[ -]?(?:的|の)?${kind})?`,
    'gu',
  );

/** "ドゥオーモ付属博物館" is more than its first word, though that is written in another script. */
const longestOf = (names: string[]): string =>
  [...names]
    .sort((one, other) => other.length - one.length)
    .map((name) => anyOf([name]))
    .join('|');

interface Index {
  whole: Map<string, FoundPlace>;
  /** Single words that only one place has in its name: "boboli", "trevi". */
  words: Map<string, FoundPlace>;
  pattern: RegExp;
  wordPattern: RegExp;
}

const kept = new Map<string, Index>();

/** Each name with the one place that has it. */
function unshared(named: [string, FoundPlace][]): Map<string, FoundPlace> {
  const found = new Map<string, FoundPlace | null>();
  for (const [name, place] of named) {
    const other = found.get(name);
    found.set(name, other === undefined || other?.place.id === place.place.id ? place : null);
  }
  return new Map([...found].filter((one): one is [string, FoundPlace] => one[1] !== null));
}

/** "Opera del Duomo" of "Opera del Duomo Museum", but no single word */
function withoutKind(name: string): string[] {
  const short = name.replace(/ (?:Museum|Gallery|Cathedral|Basilica|Palace|Castle|Gardens?)$/, '');
  return short !== name && short.includes(' ') ? [short] : [];
}

function indexOf(cities: CityRecord[]): Index {
  const key = cities.map(({ id }) => id).join();
  const known = kept.get(key);
  if (known) return known;
  const whole = new Map<string, FoundPlace>();
  const places = cities.flatMap(guidePlaces);
  const towns = cities.flatMap(({ city }) =>
    languageCodes.map((code) => plainText(tripWords(code).place(city))),
  );
  for (const place of places)
    for (const name of [
      place.place.name,
      ...namesThere(place.place.name),
      ...otherNamesOf(place.place.name),
      ...namesOf(place),
      ...withoutKind(place.place.name),
    ]) {
      const plain = plainText(name);
      if (!whole.has(plain) && !towns.includes(plain)) whole.set(plain, place);
    }
  const sights = [...whole].filter(([, { type }]) => type === 'sight' || type === 'day_trip');
  const words = unshared(
    sights.flatMap(([name, place]): [string, FoundPlace][] => {
      const short = easternKind.exec(name)?.[1];
      const latin = name.match(/\p{Script=Latin}{5,}/gu) ?? [];
      const own = latin.filter((word) => mayBeName(word) && !towns.includes(word));
      const isName =
        short && easternShort.test(short) && !anyKind.test(short) && !towns.includes(short);
      return [...own, ...(isName ? [short] : [])].map((word) => [word, place]);
    }),
  );
  const index = {
    whole,
    words,
    pattern: new RegExp(longestOf([...whole.keys()]), 'gu'),
    wordPattern: new RegExp(anyOf([...words.keys()]), 'gu'),
  };
  kept.set(key, index);
  return index;
}

/**
 * A plain text with a sign for each place of these cities' guides, so that no word of a name is taken for
 * an order; also for names that are said partly, with an ending or with a slip of the finger.
 */
export function markPlaces(plain: string, cities: CityRecord[]) {
  const { whole, words, pattern, wordPattern } = indexOf(cities);
  const places: FoundPlace[] = [];
  const signOf = (place: FoundPlace | undefined, said: string) => {
    if (!place) return said;
    return ` ${signFor(place, places)} `;
  };
  const names = [...words.keys()];
  const text = plain
    .replace(pattern, (name) => signOf(whole.get(name), name))
    .replace(wordPattern, (name) => signOf(words.get(name), name))
    .replace(/\p{Script=Latin}{6,}/gu, (word) => {
      const meant = mayBeName(word) && !isPlainWord(word) ? closest(word, names) : undefined;
      return meant ? signOf(words.get(meant), word) : word;
    })
    .replace(/\s+/g, ' ');
  const marked = places.reduce((rest, _, at) => {
    const sign = String.fromCharCode(firstSign + at);
    return rest.replace(withKind(` ?${sign} ?`), ` ${sign} `);
  }, text);
  return { text: marked.replace(/\s+/g, ' ').trim(), places };
}

/** The sign of a place, which is one of `places` from then on. */
export function signFor(place: FoundPlace, places: FoundPlace[]): string {
  const known = places.findIndex((one) => one.place.id === place.place.id);
  const at = known < 0 ? places.push(place) - 1 : known;
  return String.fromCharCode(firstSign + at);
}

export const placeAt = (sign: string, places: FoundPlace[]) =>
  places[sign.charCodeAt(0) - firstSign]!;
