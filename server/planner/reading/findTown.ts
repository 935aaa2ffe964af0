import { kilometres } from '../guide/distance';
import { allCities } from '../guide/places';
import type { PlainTown } from '../guide/places.types';
import { townNamed, villageSize, type Whereabouts } from '../guide/towns';
import { isKnownWord, wordsOf } from '../words/lexicon';
import { mayBeName } from '../words/ordinaryWords';
import { anyOf, plainText } from '../words/plainText';
import { otherNamesOf } from '../words/sightNames';
import { plainNames } from './capitals';
import { isMonthName } from './markMonths';

const before = new RegExp(`${wordsOf('in')}\\s*$`, 'u');

/** Another place follows, or has gone before; it was read already and left a blank. */
const joint = /^ ?(?:,|&|-|→|and|y|et|und) {3,}/;
const afterJoint = / {3,}(?:,|&|-|→|and|y|et|und)(?: (?:and|y|et|und))? $/;

const sameTownKm = 10;
type TownSeen = { type: 'town'; town: PlainTown };
let allSeen: Map<string, TownSeen> | null = null;

/** What the guide shows from its cities, by its names in all languages: "Toledo", "Tolède", "カディス". */
function townsSeen(): Map<string, TownSeen> {
  allSeen ??= new Map(
    allCities().flatMap(({ country_code: country, day_trips, asked }) =>
      [...day_trips, ...(asked.day_trips ?? [])].flatMap((trip) => {
        // "Sintra: Pena Palace"
        const names = [trip.name.split(':')[0], ...otherNamesOf(trip.name)].map(plainText);
        const town = townNamed(names[0], { countries: [country] });
        if (!town || kilometres(town, trip) > sameTownKm) return [];
        const seen: TownSeen = { type: 'town', town };
        return names.map((name) => [name, seen] as const);
      }),
    ),
  );
  return allSeen;
}

let eastern: RegExp | null = null;

/** The same in scripts without capitals, where only these names are known: "マドリードとトレド5日間". */
export function townsSeenIn(plain: string) {
  if (!/[^\P{L}\p{Script=Latin}]/u.test(plain)) return [];
  // Howth is "호스", as is the beginning of "호스텔".
  const isNone = (name: string) => /\p{Script=Latin}|^\p{Script=Hangul}{2}$/u.test(name);
  const names = [...townsSeen().keys()].filter((name) => !isNone(name));
  eastern ??= new RegExp(anyOf(names), 'gu');
  return [...plain.matchAll(eastern)].map(({ 0: name, index }) => {
    return { name, index, place: townsSeen().get(name)! };
  });
}

/** In characters: so much before a name is enough to tell what leads to it. */
const longestLead = 60;

/** In words: "San Cristóbal de las Casas". */
const longestName = 5;

/**
 * A town by its own name. Nearly every word is the name of some hamlet, so a name counts when it is
 * written as one or stands after "in" or "to", and a small town only with both.
 */
export function findTown(query: string, plain: string, where: Whereabouts) {
  const words = [...plain.matchAll(/[\p{L}'.-]+/gu)];
  const capitals = new Set(
    [...query.matchAll(/\p{Lu}[\p{L}'’.-]*/gu)].map((match) => plainText(match[0])),
  );
  // "tagestrip konstanz": who writes no capitals writes names without them as well.
  const mayBe = (word: string) => (capitals.size === 0 || capitals.has(word)) && mayBeName(word);
  const names = words.filter(({ 0: word }) => mayBe(word));
  const written = plainNames(query);
  let best: { town: PlainTown; text: string; sure: number } | null = null;
  for (let length = longestName; length >= 1; length -= 1) {
    for (let at = 0; at + length <= words.length; at += 1) {
      const start = words[at].index;
      const last = words[at + length - 1];
      const text = plain.slice(start, last.index + last[0].length);
      if (text.length < 3 || isMonthName(text)) continue;
      // "Ende September"
      if (length === 1 && isMonthName(words[at + 1]?.[0] ?? '') && !mayBeName(text)) continue;
      const isNamed = capitals.has(words[at][0]) && capitals.has(last[0]);
      const lead = plain.slice(Math.max(0, start - longestLead), start);
      const isAfter = before.test(lead);
      const run = words.slice(at, at + length);
      const isOnlyName = names.length > 0 && names.every((word) => run.includes(word));
      const isAll = run.length === words.length || isOnlyName;
      const isJoined = joint.test(plain.slice(last.index + last[0].length));
      // Any word that begins a sentence has a capital.
      const isClear = start > 0 || isJoined || mayBeName(words[at][0]);
      const sure = Number(isNamed && isClear) + Number(isAfter) + Number(isAll) * 2;
      if (sure < (length === 1 && isKnownWord(text) ? 2 : 1)) continue;
      // "Mont Saint Michel" is not in Mont.
      const isPart = written.some(
        (name) =>
          name.startsWith(`${text} `) && !name.slice(text.length).split(' ').every(isKnownWord),
      );
      // "Athens, Naxos and Paros": beside another of the country a small one counts as well.
      const isBeside = isNamed && !isPart && (isJoined || afterJoint.test(lead));
      const seen = townsSeen().get(text)?.town;
      // "Toledo" is rather the one that the guide shows than a larger one in Ohio.
      const there = seen ? { ...where, home: seen.country_code } : where;
      const town =
        townNamed(text, there, sure > 1 && !isPart ? undefined : 50_000) ??
        (isBeside ? townNamed(text, { ...where, isOnlyThere: true }, villageSize) : null) ??
        seen;
      if (!town) continue;
      if (!best || sure > best.sure) best = { town, text, sure };
    }
    if (best) break;
  }
  if (!best) return null;
  return { name: best.text, place: { type: 'town' as const, town: best.town } };
}
