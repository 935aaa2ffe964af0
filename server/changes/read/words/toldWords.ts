import { allCities } from '../../../planner/guide/places';
import { guidesOf } from '../../../planner/reading/findPlaces';
import { countryNames } from '../../../planner/words/countryNames';
import { plainText } from '../../../planner/words/plainText';
import { spelt } from '../../../planner/words/spellOut';
import otherWords from './otherWords.json';

/** Once may be the address of a website. */
const OFTEN = 2;
const smallWords = /(?<![\p{L}\d.@/-])\p{Ll}{4,}(?![\p{L}\d@/-]|\.\p{L})/gu;

let told: Set<string> | null = null;

/** "White" and "kitchen" stand small in what the guide tells: by themselves they name no place. */
export function isTold(word: string): boolean {
  if (!told) {
    const counts = new Map<string, number>();
    for (const { place } of allCities().flatMap((city) => guidesOf(city).flat()))
      for (const [said] of place.summary.matchAll(smallWords))
        counts.set(said, (counts.get(said) ?? 0) + 1);
    told = new Set([...counts].filter(([, times]) => times >= OFTEN).map(([said]) => said));
  }
  return told.has(word);
}

let others: Set<string> | null = null;

/**
 * "Peter joins us on Monday", "we've never been to Italy", "pas assez d'argent": none of them speaks of the saint's church,
 * Little Italy, or La Tour d'Argent.
 */
export function isOtherwise(word: string): boolean {
  others ??= new Set([
    ...otherWords.people,
    ...otherWords.things,
    ...[...countryNames().values()].flat().map(plainText),
  ]);
  return others.has(word);
}

const qualities = new Set(otherWords.qualities.flatMap(spelt).map(plainText));
/** "A traditional coffee house" is any, and no name. */
export const isQuality = (word: string): boolean => qualities.has(word);
