import { closest } from '../../../planner/reading/misspelt';
import { isOrdinaryWord } from '../../../planner/words/ordinaryWords';
import type { NamedPlace } from '../placeNames';

/** Letters of one sound. What stands in none of these isn't written by everybody, as vowels in Arabic. */
const sounds: [RegExp, string][] = [
  [/tion|سيون|شيون/g, 'sn'],
  [/sch|sh|ch|تش|[szشسصز]|c(?=[eiy])/g, 's'],
  [/ph|[fvفڤ]/g, 'f'],
  [/th|[tتطث]/g, 't'],
  [/x/g, 'ks'],
  [/[ckqgjكقغجخگ]/g, 'k'],
  [/[bpبپ]/g, 'p'],
  [/[dدضذظ]/g, 'd'],
  [/[rر]/g, 'r'],
  [/[lل]/g, 'l'],
  [/[mم]/g, 'm'],
  [/[nن]/g, 'n'],
  [/^[wو]/g, 'w'],
  [/^[aeiouhاهحعء]/g, 'a'],
];
const article = /(?<!\p{L})ال/gu;

/** "Harrods" and "هارودز" are both "ards". */
function soundOf(name: string): string {
  const said = sounds.reduce(
    (text, [letters, sound]) => text.replace(letters, sound),
    name.replace(article, ''),
  );
  return said.replace(/[^a-z]|(?<!^)[aeiouhwy]/g, '').replace(/(.)\1+/g, '$1');
}

type Place = NamedPlace | null | undefined;
type Sounds = Map<string, Place>;
const kept = new WeakMap<Map<string, NamedPlace>, Sounds>();

/** Names that sound alike name none. */
function soundsOf(names: Map<string, NamedPlace>) {
  const known = kept.get(names);
  if (known) return known;
  const made: Sounds = new Map();
  for (const [name, place] of names) {
    if (!/^[\p{Script=Latin}\p{Script=Arabic}]/u.test(name)) continue;
    const sound = soundOf(name);
    made.set(
      sound,
      (made.has(sound) ? made.get(sound)?.key : place.key) === place.key ? place : null,
    );
  }
  kept.set(names, made);
  return made;
}

/** Fewer sounds are those of any word, but for "the museum Rodin". */
const fewest = 4;
const fewestOfKind = 3;
/** Longer names may sound a little different: "بالي غارنييه". */
const long = 6;
const firstWords = /^\p{Script=Arabic}+(?: \p{Script=Arabic}+){0,3}/u;

/** A name that everybody writes as they hear it, at the beginning of a text in Arabic letters. */
export function bySound(text: string, maps: Map<string, NamedPlace>[], kind?: string) {
  const words = firstWords.exec(text)?.[0].split(' ') ?? [];
  const runs = words.map((_, at) => words.slice(0, at + 1));
  const names = runs.filter((run) => !run.every((word) => isOrdinaryWord(word, 'ar'))).reverse();
  const found = (find: (sound: string, all: Sounds) => Place, runs = names) => {
    for (const run of runs)
      for (const map of maps) {
        const sound = soundOf(run.join(' '));
        const place = find(sound, soundsOf(map));
        const isOfKind = !!kind && !!place && place.kinds.includes(kind);
        if (place && sound.length >= (isOfKind ? fewestOfKind : fewest))
          return { place, said: run.join(' ') };
      }
    return null;
  };
  const alike = (sound: string, all: Sounds) =>
    sound.length < long ? null : all.get(closest(sound, [...all.keys()]) ?? '');
  // "San Marco first" isn't a longer name that sounds a little like it.
  const ended = names.filter((run) => !isOrdinaryWord(run.at(-1)!, 'ar'));
  return found((sound, all) => all.get(sound)) ?? found(alike, ended);
}
