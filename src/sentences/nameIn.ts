import { afterTo } from './arabicNames';
import { isReferring } from './cues';
import { canFollow } from './koreanParticles';
import { findRow, type Language, type Row } from './language';
import { isKnownRegion } from './looksNamed';
import { LEFT_OUT, NAMED_DATE, NAMED_DAY } from './marks';
import { placeAtEnd } from './placeAtEnd';
import { plainRequest, plainText, type PlainRequest } from './plainRequest';

/** What a phrase has found, of a row or by itself. */
export interface Found {
  row?: Row;
  language: Language;
  found: RegExpExecArray;
}

/** A name, and the words that it was found in. */
interface NamedPart {
  name: string;
  words: string;
}

/** Their places stand last. */
const HEAD_FINAL = /[\u3040-\u30ff가-힣]/;
const NAMES_NOTHING = new RegExp(`[${NAMED_DAY}${NAMED_DATE}]`, 'g');
/** What stands on both sides of a date or of words that were left out doesn't belong together. */
const PARTS = new RegExp(`[^${LEFT_OUT}${NAMED_DATE}]+`, 'g');

/** What is left of "at the weekend" in Japanese. */
const PARTICLE = /^[\u3041-\u3096]$/;

/** "もう無理、ホテルに": languages that name the place last tell the reason before it. */
const CLAUSE_BEFORE = /^.*[,،;:!?。、，；：！？…]\s*/s;

/** No name goes on in the next sentence: "the weather in Bolzano? Do I need a jacket?" */
const NEXT_SENTENCE = /(?:[?!？！。؟;；…]|(?<=\p{L}{3})\.\s).*$/su;

/** Chinese and Japanese write no blank behind a comma: "金沢、3月" is 金沢, and "京都でお茶" 京都. */
const townIn = (name: string) =>
  name.split(/[、，،で]/).find(isKnownRegion) ?? name.replace(/[、，،]\s*\d.*$/s, '');

/** "Madeira, hiking" */
const NEXT_WORD = /(?<=^\p{Lu}[^,]*),\s*\p{Ll}.*$/su;

/** "Porto, sort it out" is Porto. "Paris, Texas" and "porto, portugal" stay whole. */
const NEXT_CLAUSE = /\s*[,;:!?،؛，；！？、。]\s*(?!\p{Lu}\p{L})[^\s,،，、]+\s+\S.*$/su;

/** The name in a stretch of words: "the Louvre please" is the Louvre. */
function trim({ text, said }: PlainRequest, language: Language, start: number, end: number) {
  let [from, to] = [start, end];
  for (let rest = text.slice(from, to); rest; rest = text.slice(from, to)) {
    if (isReferring(rest)) break;
    // The end goes first: "this evening" is no name, and "evening" would be one.
    const after = language.after.exec(rest)?.[0].length ?? 0;
    const before = language.before.exec(rest.slice(0, rest.length - after))?.[0].length ?? 0;
    if (after + before === 0) break;
    from += before;
    to -= after;
  }
  const name = said(from, Math.max(from, to))
    .replace(NAMES_NOTHING, ' ')
    .replace(NEXT_SENTENCE, '')
    .replace(NEXT_WORD, '')
    .replace(NEXT_CLAUSE, '')
    .replace(/^[^\p{L}\p{N}]+|[^\p{L}\p{N})]+$/gu, '');
  return name && townIn(afterTo(text.slice(0, from), name));
}

/** "Show me how you did it" names nothing, and neither does what follows. */
const isClause = (name: string, { list }: Language): boolean =>
  !isReferring(name) && !isKnownRegion(name) && list('clauseWord').test(plainText(name));

const joined = (text: string) => text.replace(/[ '_]/g, ' ');

/** "We go back by tram" names no place, once it is left out how they go. */
export const isPlaceStill = (heard: PlainRequest, { core }: Language, name: string): boolean =>
  joined(core(heard).text).includes(joined(plainRequest(name).text));

/** The first part of a slot that holds a name. It ends where something else begins. */
export function namedPart(heard: PlainRequest, reading: Found, slot = 'name'): NamedPart | null {
  const { row, language } = reading;
  const core = language.core(heard);
  const again = row && findRow(row, core.text);
  const found = again || reading.found;
  const request = core.text.startsWith(found.input) ? core : language.withNames(heard);
  const slice = found.groups?.[slot];
  if (!slice) return null;
  const start = Math.max(0, found.input.indexOf(slice, found.index));
  const words = request.text.slice(start, start + slice.length);
  const isSearch = !!row && /^(Search|PlanTrip)/.test(row.to);
  const isLed = row?.to === 'DirectionsToDestination';
  const isHeadFinal = HEAD_FINAL.test(heard.text);
  const pieces = [...words.matchAll(PARTS)];
  for (const { 0: piece, index } of isHeadFinal ? pieces.reverse() : pieces) {
    const { from: first, to: last } = isHeadFinal
      ? placeAtEnd(piece)
      : { from: 0, to: piece.length };
    const part = piece.slice(first, last);
    const from = start + index + first;
    const ends = [language.onwards, ...(isSearch ? [language.spot] : [])];
    // "Over there" has no end where "there" begins.
    const length = isReferring(part)
      ? part.length
      : Math.min(...ends.map((end) => end.exec(part)?.index ?? part.length));
    const next = request.text.slice(from + length, from + length + 2);
    const to = from + length + Number(!canFollow(part.slice(0, length), next));
    const called = trim(request, language, from, to);
    const name = isLed && isHeadFinal ? called.replace(CLAUSE_BEFORE, '') : called;
    const named = request.text.slice(from, to);
    // "The next place" is known, though "place" names none.
    if (isClause(name, language) && !language.list('nextStop').test(named)) return null;
    const isAsked = language.list('noPlace').test(plainText(name));
    if (name && !isAsked && !PARTICLE.test(name)) return { name, words: named };
  }
  return null;
}

/** "Porto with the kids" is Porto. */
export const nameIn = (heard: PlainRequest, reading: Found, slot?: string): string | undefined =>
  namedPart(heard, reading, slot)?.name;
