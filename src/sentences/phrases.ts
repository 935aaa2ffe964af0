import { lately } from './lately';
import { eitherOf, readPhrase, saidIn, type Part, type Phrase } from './phraseParts';

export type WordLists = Record<string, Phrase[]>;

/** Finds any of some phrases in the text of a `plainRequest`. */
export interface Phrases {
  test: (text: string) => boolean;
  /** The leftmost place. */
  exec: (text: string) => RegExpExecArray | null;
  /** The place of the first phrase that the text has. */
  first: (text: string) => RegExpExecArray | null;
  /** All places, from left to right. */
  all: (text: string) => RegExpExecArray[];
}

/** Texts whose patterns are kept. There are thousands of lists and rows that have some. */
const KEPT = 4;

const find = (pattern: RegExp, text: string, from = 0) => {
  pattern.lastIndex = from;
  return pattern.exec(text);
};

const leftmost = (places: (RegExpExecArray | null)[]) =>
  places.reduce((one, other) => (!one || (other && other.index < one.index) ? other : one), null);

function placesOf(patterns: RegExp[], text: string): RegExpExecArray[] {
  const places: RegExpExecArray[] = [];
  let next = patterns.map((pattern) => find(pattern, text));
  for (let place = leftmost(next); place; place = leftmost(next)) {
    places.push(place);
    const from = place.index + (place[0].length || 1);
    next = next.map((one, at) => (one && one.index < from ? find(patterns[at], text, from) : one));
  }
  return places;
}

/** Reads phrases that name these lists. `before` and `after` are patterns for what stands around them. */
export function phraseBook(lists: WordLists) {
  const names = new Map(Object.keys(lists).map((name) => [name.toLowerCase(), name]));
  const known = new Map<string, Part>();
  // Many rows name the same lists.
  const whole = lately((phrase): Part => readPhrase(phrase, true, listNamed), Infinity);
  const within = lately((phrase): Part => readPhrase(phrase, false, listNamed), Infinity);
  function listNamed(name: string, isWhole = false): Part {
    const key = name + isWhole;
    const phrases = lists[names.get(name.toLowerCase()) ?? ''];
    if (!phrases) throw new Error(`There is no list "${name}"`);
    const part = known.get(key) ?? lately(eitherOf(phrases.map(isWhole ? whole : within)), KEPT);
    known.set(key, part);
    return part;
  }

  /** One pattern can't hold two slots of the same name, so the phrases of a list stay apart. */
  const eachOf = (phrase: Phrase): Phrase[] => {
    const name = /^<(\w+)>$/.exec(phrase)?.[1];
    return name ? (lists[name] ?? []).flatMap(eachOf) : [phrase];
  };

  return (phrases: readonly Phrase[], before = '', after = ''): Phrases => {
    let parts: Part[] | undefined;
    const patternsFor = lately((text) => {
      parts ??= phrases.flatMap(eachOf).map(whole);
      return parts.flatMap((part) => {
        const source = part(saidIn(text));
        return source === null ? [] : [new RegExp(`${before}(?:${source})${after}`, 'g')];
      });
    }, KEPT);
    return {
      test: (text) => patternsFor(text).some((pattern) => find(pattern, text)),
      exec: (text) => leftmost(patternsFor(text).map((pattern) => find(pattern, text))),
      first: (text) => {
        for (const pattern of patternsFor(text)) {
          const found = find(pattern, text);
          if (found) return found;
        }
        return null;
      },
      all: (text) => placesOf(patternsFor(text), text),
    };
  };
}

export const anyPhrase = phraseBook({});
