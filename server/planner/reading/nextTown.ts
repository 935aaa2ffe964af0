import { lately } from '../../../src/sentences/lately';
import { townNamed } from '../guide/towns';
import { isKnownWord, languagesOf, numberSource, wordsOf } from '../words/lexicon';
import { plainText } from '../words/plainText';
import { capitalsOf, namesWritten, plainNames } from './capitals';
import { cityOfDayTrip, isInGuide } from './findPlaces';
import { findTown } from './findTown';
import { knownNames } from './gazetteer';
import { markMonths } from './markMonths';
import { findMisspelt } from './misspelt';
import type { Mention } from './ordinaryNames';
import { markDays } from './spokenDays';
import { codeOf, isAround } from './spots';
import type { PlanRequest } from './wish.types';

/** Covers names with blanks of the same length, so that positions hold. */
export const without = (text: string, mentions: Pick<Mention, 'name' | 'index'>[]) =>
  mentions.reduce(
    (left, { name, index }) =>
      left.slice(0, index) + ' '.repeat(name.length) + left.slice(index + name.length),
    text,
  );

const and = `(?:&|\\+|→|and|y|et|und|${wordsOf('then')})`;
/** "From Madrid via Toledo to Cádiz" */
const onwards = '(?:to|nach|a|الي|via|uber|por|par)';

const anywhere = { countries: [] };

const isDay = (word: string) => /^ ?[mwt]\d/.test(markDays(markMonths(word)));

/** "Mar del Plata" and "Long Beach" begin as a month and an ordinary word do. */
const isInTownName = (query: string, word: string) =>
  plainNames(query).some(
    (name) => / /.test(name) && name.split(' ').includes(word) && townNamed(name, anywhere),
  );

/** Nobody travels to so many places, and each name is looked for in the guide. */
const mostNames = 30;

const besideNames = lately((joint: string) => {
  // "Rome and 2 nights in Ljubljana", "Rome, then Ljubljana", "Rome 3 days, Ljubljana 2 days"
  const unit = `(?:${wordsOf('day')}|${wordsOf('night')})`;
  const part = `(?:${wordsOf('then')}|${wordsOf('including')})`;
  const stay = `(?:${part} )?(?:${numberSource} (?:${unit} )?(?:${wordsOf('in')} )?)?`;
  const length = `(?:(?:${wordsOf('in')} )?${numberSource} ${unit} ?)?`;
  return new RegExp(
    `(?<!\\p{L})(\\p{L}{3,}) ?${length}${joint} ?${stay} {3,}| {3,}${length}${joint} ${stay}(\\p{L}{3,})`,
    'gu',
  );
});

/** Names beside ones that we know, as in "Ljubljana and Vienna", by their first or last word. */
function joinedNames(query: string, rest: string, joint: string): string[] {
  const isCapital = capitalsOf(query);
  // Long gaps say no more than short ones, and would be searched again from each of their blanks.
  const found = rest.replace(/ {9,}/g, ' '.repeat(8)).matchAll(besideNames(joint));
  return [...new Set([...found].map((names) => names[1] ?? names[2]))]
    .filter((word) => isCapital(word))
    .slice(0, mostNames)
    .filter((word) => (!isKnownWord(word) && !isDay(word)) || isInTownName(query, word));
}

/** Where travellers of a language look first. */
const homes: Record<string, string> = { de: 'DE', es: 'ES', fr: 'FR' };

/** A long text says at its beginning where it goes. */
const longestStart = 2000;
/** A name that means the same beside any other. */
const famous = 250_000;

const isSight = (query: string, name: string, mentions: Mention[]) =>
  mentions.some(({ place }) => place.type === 'city' && isInGuide(query, name, place.city));

/** A town that the request names beside those which are known by now. `words` are no places. */
export function nextTown(
  query: string,
  plain: string,
  mentions: Mention[],
  words: Mention[],
  near: PlanRequest['near'],
): Mention | null {
  const rest = without(plain, [...mentions, ...words]);
  const isWide = mentions.every(({ place }) => place.type === 'country');
  const liesThere = isWide && joinedNames(query, rest, wordsOf('in')).length > 0;
  const isJoined =
    joinedNames(query, rest, `(?:,|-|${and}|${onwards}|${wordsOf('with')}|${wordsOf('including')})`)
      .length > 0;
  if (mentions.length > 0 && !liesThere && !isJoined) return null;
  const places = mentions.map(({ place }) => place);
  const [language, another] = languagesOf(plain);
  const where = {
    // "Granada y Córdoba" are both in Spain.
    countries: places.flatMap((place) =>
      place.type === 'country' ? [place.code] : (codeOf(place) ?? []),
    ),
    near: near && { lat: near.latitude, lng: near.longitude },
    home: another ? undefined : homes[language],
  };
  const found = findTown(query, rest.slice(0, longestStart), where);
  if (found) {
    const town = { ...found, index: rest.indexOf(found.name) };
    // "Athens and Corinth" isn't about Mississippi, and Delphi is a day out of Athens.
    const isMeant = isAround(found.place, places) || townNamed(found.name, where, famous);
    const isVillage = !townNamed(found.name, where) && isSight(query, found.name, mentions);
    return isMeant && !isVillage ? town : nextTown(query, plain, mentions, [...words, town], near);
  }
  if (liesThere) return null;
  const outing = mentions.length === 0 ? cityOfDayTrip(query) : null;
  if (outing) return { name: '', index: 0, place: { type: 'city', city: outing } };
  const { latin, places: known } = knownNames();
  const slip = findMisspelt(rest.slice(0, longestStart), capitalsOf(query), latin);
  if (!slip) return null;
  const place = known.get(slip.meant)!;
  return { name: slip.written, index: rest.indexOf(slip.written), place };
}

/** A capital makes no name in German, and most of its words end so. */
const germanWord = /(?:en|er|e|ung|heit|keit|ur|ik|urlaub|kurs|fest|essen)$/;

/** Names that stand beside known places as places do, and that we know nothing of: "Munich and Gimmelwald". */
export function unknownNames(query: string, plain: string, mentions: Mention[]): string[] {
  const rest = without(plain, mentions);
  const isGerman = languagesOf(plain).includes('de');
  const strange = joinedNames(query, rest, and).filter(
    (word) => !isSight(query, word, mentions) && !(isGerman && germanWord.test(word)),
  );
  const written = namesWritten(query);
  return strange.flatMap(
    (word) => written.find((name) => plainText(name).split(/[ -]/).includes(word)) ?? [],
  );
}
