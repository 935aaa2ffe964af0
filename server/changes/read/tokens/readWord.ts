import { closest } from '../../../planner/reading/misspelt';
import { isOrdinaryWord } from '../../../planner/words/ordinaryWords';
import { endsIn } from '../words/endings';
import { isOtherTown } from '../words/placeNames';
import { isOtherwise, isQuality, isTold } from '../words/toldWords';
import { hangul, push, type Found, type Reading } from './reading';
import { justBefore } from './readSign';
import { takenApart } from './takenApart';

const latinWord = /^\p{Script=Latin}{5,}$/u;
const keptSingles = new WeakMap<Map<string, unknown>, string[]>();
/** The names of one word. */
const singles = (names: Map<string, unknown>[]) =>
  names.flatMap((each) => {
    const known = keptSingles.get(each) ?? [...each.keys()].filter((name) => latinWord.test(name));
    keptSingles.set(each, known);
    return known;
  });

const isForm = (one: string, other: string) => one.startsWith(other) || other.startsWith(one);

/** "Collosseum", "tuseday": a slip of the finger, first in a name. */
function misspelt(word: string, { names, words, look, code }: Reading): Found | null {
  if (!latinWord.test(word)) return null;
  const isRight = isOrdinaryWord(word, code);
  const meant =
    closest(word, singles(names)) ??
    (word.length > 5 && !isRight && closest(word, singles([words.phrases])));
  // "Stones" are no stores, but "oyster" is one of the oysters.
  const isOther =
    !!meant && (isOtherwise(word) || isQuality(word) || (isTold(word) && !isForm(word, meant)));
  return (meant && !isOther && look(meant)) || null;
}

/** A sign with the letters in which verbs and adjectives end; what links words isn't one of them. */
const verb = /^\p{Script=Han}(?![はがをのもとへにでやかだな])\p{Script=Hiragana}/u;

/** A word that nobody knows. */
function pushStrange(reading: Reading, at: number, word: string): void {
  const { plain, tokens, words } = reading;
  const last = tokens.at(-1);
  // Chinese names have several letters.
  const isOne =
    last?.is === '?' &&
    /^[\p{Script=Han}]$/u.test(word) &&
    plain.endsWith(last.said + word, at + 1);
  if (isOne) {
    last.said += word;
    return;
  }
  // "가방" doesn't begin with "가".
  const isLonger =
    /(?<!\p{Script=Hangul})\p{Script=Hangul}$/u.test(justBefore(plain, at)) &&
    hangul.test(word) &&
    last?.said === plain[at - 1];
  if (isLonger) tokens.pop();
  const whole = isLonger ? last.said + word : word;
  // "浮いた" is a verb, and no name.
  const isVerb = reading.code === 'ja' && verb.test(plain.slice(at));
  const [, ending = []] = words.backs.find(([end]) => whole.endsWith(end)) ?? [];
  const isElsewhere = ['', ...words.particles].some(
    (end) => whole.endsWith(end) && isOtherTown(whole.slice(0, whole.length - end.length)),
  );
  const is = isVerb || endsIn(whole, words.tells) ? 'tell' : isElsewhere ? 'elsewhere' : '?';
  push(reading, [{ is }, ...(hangul.test(whole) ? ending : [])], whole);
}

const oneWord =
  /^(?:[\p{Script=Latin}\p{M}'-]*\p{Script=Latin}[\p{Script=Latin}\p{M}'-]*|\p{Script=Arabic}+|[ァ-ヴー]+|\p{Script=Han}|\p{Script=Hangul}+|.)/u;
/** What Japanese verbs end in says nothing by itself. */
const isEnding = /^\p{Script=Hiragana}$/u;

/** A word that stands in no list as it is written. */
export function readWord(reading: Reading, at: number): number {
  const { plain, words, look } = reading;
  const [word] = oneWord.exec(plain.slice(at))!;
  const parts = takenApart(word, words, look) ?? misspelt(word, reading);
  if (parts) {
    push(reading, parts, word);
    return word.length;
  }
  if (!isEnding.test(word)) pushStrange(reading, at, word);
  return word.length;
}
