import { markMonths, markSlashes } from '../../planner/reading/markMonths';
import { closest } from '../../planner/reading/misspelt';
import { hoursIn } from '../../planner/reading/hours/hoursIn';
import { isOrdinaryWord } from '../../planner/words/ordinaryWords';
import { inSimplifiedChinese, plainText } from '../../planner/words/plainText';
import { placeNames, townNames } from './placeNames';
import type { SeenPlan } from './seenPlan';
import type { Token } from './token';
import { wordsOf, type Language, type Words } from './wordsOf';

const scripts = [/\p{Script=Latin}/u, /\p{Script=Arabic}/u, /[ァ-ヴー]/u, /\d/];
/** Within a word nothing begins or ends; Chinese, Japanese and Korean run on. */
const isBetween = (text: string, at: number) =>
  !scripts.some((script) => script.test(text[at - 1] ?? '') && script.test(text[at] ?? ''));

type Found = Pick<Token, 'is' | 'value'>[];
type Look = (said: string) => Found | undefined;

const hangul = /\p{Script=Hangul}/u;

/** The longest phrase that has a meaning here. */
function longest(text: string, at: number, most: number, look: Look) {
  for (let end = Math.min(text.length, at + most); end > at; end -= 1) {
    const found = isBetween(text, end) ? look(text.slice(at, end)) : undefined;
    // No Korean word begins with a particle.
    const isParticle =
      end === at + 1 && !hangul.test(text[at - 1] ?? '') && hangul.test(text[end] ?? '');
    if (found && !(isParticle && hangul.test(text[at]!) && found[0]!.is === ''))
      return { found, end };
  }
  return null;
}

/** "ponlo", "والمتحف", "Dienstagabend": several words that are written as one. */
function takenApart(word: string, words: Words, look: Look): Found | null {
  const known = look(word);
  if (known) return known;
  for (const [letters, meaning] of words.fronts) {
    const rest = word.startsWith(letters) && takenApart(word.slice(letters.length), words, look);
    if (rest) return [...meaning, ...rest];
  }
  for (const [letters, meaning] of words.backs) {
    const rest = word.endsWith(letters) && takenApart(word.slice(0, -letters.length), words, look);
    if (rest) return [...rest, ...meaning];
  }
  if (!words.links.length) return null;
  for (let at = word.length - 3; at > 2; at -= 1)
    for (const link of ['', ...words.links]) {
      const [first, second] = [word.slice(0, at), word.slice(at + link.length)];
      const isLinked = second.length > 2 && word.startsWith(link, at);
      const [one, other] = isLinked ? [look(first), look(second)] : [];
      if (one && other) return [...one, ...other];
    }
  return null;
}

/** "3rd", and "3." where a word follows */
const isNth = (rest: string, figure: string) =>
  rest.startsWith(figure) &&
  isBetween(rest, figure.length) &&
  /^ ?\p{L}|^$/u.test(rest.slice(figure.length));
const latinWord = /^\p{Script=Latin}{5,}$/u;
const keptSingles = new WeakMap<Map<string, unknown>, string[]>();
/** The names of one word. */
const singles = (names: Map<string, unknown>[]) =>
  names.flatMap((each) => {
    const known = keptSingles.get(each) ?? [...each.keys()].filter((name) => latinWord.test(name));
    keptSingles.set(each, known);
    return known;
  });

/** "Collosseum", "tuseday": a slip of the finger, first in a name. */
function misspelt(
  word: string,
  names: Map<string, unknown>[],
  { phrases }: Words,
  look: Look,
  code: Language,
) {
  if (!latinWord.test(word)) return null;
  const isRight = isOrdinaryWord(word, code);
  const meant =
    closest(word, singles(names)) ??
    (word.length > 5 && !isRight && closest(word, singles([phrases])));
  return (meant && look(meant)) || null;
}

const strange =
  /^(?:[\p{L}\p{M}'-]*\p{Script=Latin}[\p{L}\p{M}'-]*|\p{Script=Arabic}+|[ァ-ヴー]+|\p{Script=Han}|\p{Script=Hangul}+|.)/u;
const isEnding = /^\p{Script=Hiragana}$/u;

/** The plain text of a request, in which months are "m5" and Chinese is written in one way. */
const asPlain = (text: string, code: Language) => {
  const plain = plainText(code === 'zh' ? inSimplifiedChinese(text) : text);
  return markMonths(markSlashes(plain));
};

/** What a request says, piece by piece: hours, places and towns first, then the words of its language. */
export function tokensOf(text: string, plan: SeenPlan, code: Language): Token[] {
  const plain = asPlain(text, code);
  const [words, names, hours] = [wordsOf(code), placeNames(plan), hoursIn(plain, code)];
  const look: Look = (said) => {
    const place = names.map((each) => each.get(said)).find(Boolean);
    if (place) return [{ is: 'place', value: place }];
    const town = townNames().get(said);
    return words.phrases.get(said) ?? (town ? [{ is: 'town', value: town }] : undefined);
  };
  const most = Math.max(words.longest, 60);
  /** Also behind letters that belong to no phrase: "ولا نريد". */
  const phraseAt = (at: number, most: number) =>
    words.fronts.reduce(
      (best, [letters, meaning]) => {
        const next = plain.startsWith(letters, at)
          ? longest(plain, at + letters.length, most, look)
          : null;
        const isLonger = next && next.end > (best?.end ?? 0);
        return isLonger ? { end: next.end, found: [...meaning, ...next.found] } : best;
      },
      longest(plain, at, most, look),
    );
  const tokens: Token[] = [];
  const push = (found: Found, said: string) => {
    for (const one of found) tokens.push({ ...one, said });
  };
  for (let at = 0; at < plain.length;) {
    const rest = plain.slice(at);
    // "Day 1 in the afternoon", and not "the first day, 1 in the afternoon"
    const isNumbered = tokens.at(-1)?.is === 'day' && tokens.at(-2)?.is !== 'ordinal';
    const hour = isNumbered ? undefined : hours.find(({ index }) => index === at);
    const month = /^m(\d+)(?!\p{L})/u.exec(rest);
    const number = /^(\d+)(?!\d)/.exec(rest);
    const nth = number && words.nth.find((end) => isNth(rest, number[0] + end));
    const sign = /^[\s\p{P}]+/u.exec(rest);
    const nextHour = hours.find(({ index }) => index > at)?.index ?? Infinity;
    const known = isBetween(plain, at) ? phraseAt(at, Math.min(most, nextHour - at)) : null;
    // "晚一点" is later, and not at one in the evening.
    const isOther = !!hour && /^(?:later|earlier)$/.test(known?.found[0]!.is ?? '');
    if (hour && !isOther)
      push(
        [{ is: 'hour', value: { at: hour.at, isExact: hour.isExact } }],
        rest.slice(0, hour.length),
      );
    else if (month) push([{ is: 'month', value: Number(month[1]) }], month[0]);
    else if (known) push(known.found, plain.slice(at, known.end));
    else if (number)
      push([{ is: nth ? 'ordinal' : 'number', value: Number(number[0]) }], number[0] + (nth ?? ''));
    else if (sign) {
      const [, end] = /([.!?;,:、。！？،؛؟，；：\n])/u.exec(sign[0]) ?? [];
      if (end) push([{ is: /[,:、،，：]/.test(end) ? ',' : /[?？؟]/.test(end) ? '??' : '.' }], end);
    } else {
      const word = strange.exec(rest)![0];
      const parts = takenApart(word, words, look) ?? misspelt(word, names, words, look, code);
      if (parts) push(parts, word);
      // What Japanese verbs end in says nothing by itself.
      else if (!isEnding.test(word)) {
        const last = tokens.at(-1);
        const isOne =
          last?.is === '?' &&
          /^[\p{Script=Han}]$/u.test(word) &&
          plain.endsWith(last.said + word, at + 1);
        if (isOne) last.said += word;
        else push([{ is: '?' }], word);
      }
      at += word.length;
      continue;
    }
    at +=
      (isOther ? undefined : hour?.length) ??
      month?.[0].length ??
      (known ? known.end - at : number ? number[0].length + (nth?.length ?? 0) : sign![0].length);
  }
  return tokens;
}
