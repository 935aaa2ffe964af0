import { markMonths, markSlashes } from '../../planner/reading/markMonths';
import { closest } from '../../planner/reading/misspelt';
import { hoursIn } from '../../planner/reading/hours/hoursIn';
import { lengthsIn } from '../../planner/reading/hours/lengthsIn';
import { isOrdinaryWord } from '../../planner/words/ordinaryWords';
import { inSimplifiedChinese } from '../../planner/words/plainText';
import { bySound } from './bySound';
import { endsIn } from './endings';
import { namedIn, isOtherTown, placeNames, townNames, type NamedPlace } from './placeNames';
import type { SeenPlan } from './seenPlan';
import { ends, isMark, type Token } from './token';
import { plainIn, wordsOf, type Language, type Words } from './wordsOf';

const scripts = [/\p{Script=Latin}/u, /\p{Script=Arabic}/u, /[ァ-ヴー]/u, /\d/];
/** Within a word nothing begins or ends; Chinese, Japanese and Korean run on. */
const isBetween = (text: string, at: number) =>
  !scripts.some((script) => script.test(text[at - 1] ?? '') && script.test(text[at] ?? ''));

type Found = Pick<Token, 'is' | 'value' | 'by'>[];
type Look = (said: string) => Found | undefined;
type Phrase = { found: Found; end: number };

const han = /\p{Script=Han}/u;
const hangul = /\p{Script=Hangul}/u;

const nouns = ['kind', 'dish', 'part', 'stop', 'the'];
/** "성" is a castle, and "성인" none; no word begins with a particle. */
function isOfLongerWord(text: string, at: number, found: Found, particles: string[]): boolean {
  const { is } = found[0]!;
  const isFirst =
    !hangul.test(text[at - 1] ?? '') && /^\p{Script=Hangul}{2}/u.test(text.slice(at, at + 2));
  const isAlone = particles.some((each) => text.startsWith(each, at + 1));
  return isFirst && (is === '' || (nouns.includes(is) && !isAlone));
}

/** The longest phrase that has a meaning here. */
function longest(text: string, at: number, most: number, look: Look, particles: string[]) {
  for (let end = Math.min(text.length, at + most); end > at; end -= 1) {
    const found = isBetween(text, end) ? look(text.slice(at, end)) : undefined;
    if (found && !(end === at + 1 && isOfLongerWord(text, at, found, particles)))
      return { found, end };
  }
  return null;
}

/** What letters of no meaning stand before is a word, and not what is left of one. */
const isStem = (rest: string, [letters]: Found) =>
  letters && !joining.includes(letters.is) && letters.is !== 'the'
    ? /^\p{L}{3}/u.test(rest)
    : rest !== '';

const joining = ['and', 'so'];
const verbs =
  'put move add see want drop clear swap turn keep free ease full begin end leave late later earlier longer less undo can travel saying tell praise correct foot walk meal tables breakfast verb it'.split(
    ' ',
  );
/** The letters of a verb belong to no noun: "يدير" isn't a monastery. */
const belongs = ([letters]: Found, beside: Found) =>
  letters?.is !== 'verb' || beside.some(({ is }) => is === '' || verbs.includes(is));

/** With so many letters before and behind it; "and" stands before all others. */
function withoutLetters(word: string, words: Words, look: Look, most: number): Found | null {
  const known = look(word);
  if (known || !most) return known ?? null;
  for (const [letters, meaning] of words.fronts) {
    const own = word.startsWith(letters) ? word.slice(letters.length) : '';
    const rest = isStem(own, meaning) && withoutLetters(own, words, look, most - 1);
    const isLate = rest && joining.includes(rest[0]!.is) && !joining.includes(meaning[0]!.is);
    if (rest && !isLate && belongs(meaning, rest)) return [...meaning, ...rest];
  }
  for (const [letters, meaning] of words.backs) {
    const own = word.endsWith(letters) ? word.slice(0, -letters.length) : '';
    const rest = isStem(own, meaning) && withoutLetters(own, words, look, most - 1);
    if (rest && belongs(meaning, rest)) return [...rest, ...meaning];
  }
  return null;
}
const mostLetters = 3;

/** "ponlo", "والمتحف", "Dienstagabend": several words that are written as one. */
function takenApart(word: string, words: Words, look: Look): Found | null {
  // The fewest letters of no meaning leave the likeliest word.
  for (let most = 0; most <= mostLetters; most += 1) {
    const found = withoutLetters(word, words, look, most);
    if (found) return found;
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
  (!figure.endsWith('.') || /^ ?\p{L}|^$/u.test(rest.slice(figure.length)));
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
  /^(?:[\p{Script=Latin}\p{M}'-]*\p{Script=Latin}[\p{Script=Latin}\p{M}'-]*|\p{Script=Arabic}+|[ァ-ヴー]+|\p{Script=Han}|\p{Script=Hangul}+|.)/u;
const isEnding = /^\p{Script=Hiragana}$/u;
/** A look back at a whole text for each of its words takes the square of its length. */
const justBefore = (text: string, at: number) => text.slice(Math.max(0, at - 40), at);
const verbEnd = /(?:(?![はがをのもとへ])\p{Script=Hiragana}|[^\p{Script=Latin}]w+|[笑草])$/u;

/** "14.5.", "14. 5. 2027", and "am 14.5", which is no hour */
const dotted =
  /(?<![\d.:])(\d\d?)\. ?0?([1-9]|1[0-2])\.(?: ?20\d\d)?(?!\d)|(?<=\bam )(\d\d?)\.0?([1-9]|1[0-2])(?![\d.])/gu;
const pictures = /[\p{Extended_Pictographic}\p{Emoji_Modifier}\u200d\ufe0f]+/gu;

/** "Dinner 730": no year ends in a quarter of an hour, and no trip lasts so many days. */
const runTogether = /^(?:[6-9]|1\d|2[0-3])(?:00|15|30|45)$/;
const hourOf = (figure: string) => ({
  at: Number(figure.slice(0, -2)) * 60 + Number(figure.slice(-2)),
  isExact: Number(figure) >= 1300,
});

/** "第 2 天" */
const aroundFigure = /(?<=\p{Script=Han}) +(?=\d)|(?<=\d) +(?=\p{Script=Han})/gu;

/** The plain text of a request, in which months are "m5" and Chinese is written in one way. */
const asPlain = (text: string, code: Language) => {
  const plain = plainIn(code === 'zh' ? inSimplifiedChinese(text) : text, code).replace(
    aroundFigure,
    '',
  );
  const dated = plain.replace(
    dotted,
    (_, day = '', month = '', other = '', its = '') => ` ${day || other} m${month || its} `,
  );
  return markMonths(markSlashes(dated.replace(pictures, ', ')));
};

const isTime = ({ is }: Token) => /^(?:hour|weekday|day|part|ordinal|number|ahead)$/.test(is);

const named =
  'weekday day dayth dated ordinal number unit month ahead stop stops hotel they ?'.split(' ');
/** "と" is "and" behind what has a name, and "か" is "or" between two; behind a verb they say nothing. */
const isNoun = (token: Token | undefined) => !!token && (isMark(token) || named.includes(token.is));

/** What a request says, piece by piece: hours, places and towns first, then the words of its language. */
export function tokensOf(text: string, plan: SeenPlan, code: Language): Token[] {
  const plain = asPlain(text, code);
  const [words, names, hours] = [wordsOf(code), placeNames(plan), hoursIn(plain, code)];
  // "Deux heures et demie" may be either, and then is an hour.
  const lengths = lengthsIn(plain, code).filter(({ index, length }) =>
    hours.every((one) => one.index >= index + length || index >= one.index + one.length),
  );
  const look: Look = (said) => {
    // "국립 박물관", as Koreans set blanks where they please
    const joined = hangul.test(said) && said === said.trim() ? said.replace(/ /g, '') : said;
    const place = names.map((each) => each.get(said) ?? each.get(joined)).find(Boolean);
    if (place) return [{ is: 'place', value: place }];
    const town = townNames().get(said);
    const known =
      words.phrases.get(said) ??
      (said === said.trim() ? words.together.get(said.replace(/ /g, '')) : undefined);
    return known ?? (town ? [{ is: 'town', value: town }] : undefined);
  };
  const most = Math.max(words.longest, 60);
  /** Also behind letters that belong to no phrase: "ولا نريد". */
  const phraseAt = (at: number, most: number, depth = 0): Phrase | null =>
    (depth < 3 ? words.fronts : []).reduce<Phrase | null>(
      (best, [letters, meaning]) => {
        const from = at + letters.length;
        const isFront = plain.startsWith(letters, at) && isStem(plain.slice(from), meaning);
        const next = isFront ? phraseAt(from, most, depth + 1) : null;
        const isLonger = next && next.end > (best?.end ?? 0) && belongs(meaning, next.found);
        return isLonger ? { end: next.end, found: [...meaning, ...next.found] } : best;
      },
      longest(plain, at, most, look, words.particles),
    );
  /** "Harrods" in Arabic letters, also behind "and" or "to". */
  const soundAt = (rest: string, before: Token[]) => {
    const { is, value } = before.findLast((one) => one.is !== 'the') ?? {};
    const kind = is === 'kind' ? (value as string) : is === 'tables' ? 'table' : undefined;
    const fronts: Words['fronts'] = [
      ['', []],
      ...words.fronts.filter(([letters]) => letters.length < 3),
    ];
    // "Meiji", and then "Jingu"
    const last = before.at(-1);
    const whole = last?.is === 'place' ? bySound(`${last.said} ${rest}`, names) : null;
    if (whole && whole.said !== last!.said && whole.place.key === (last!.value as NamedPlace).key)
      return { found: [], said: whole.said.slice(last!.said.length + 1) };
    for (const [letters, meaning] of fronts) {
      const heard = rest.startsWith(letters) && bySound(rest.slice(letters.length), names, kind);
      if (heard)
        return {
          found: [...meaning, { is: 'place', value: heard.place, by: 'sound' }],
          said: letters + heard.said,
        };
    }
    return null;
  };
  /** "En casa" is at home, and "en Casa Lucio" is at a table of that name. */
  const shorter = (at: number, whole: Phrase | null): Phrase | null => {
    const last = whole ? plain.lastIndexOf(' ', whole.end - 1) + 1 : 0;
    if (!whole || last <= at || whole.found.some((one) => isMark({ ...one, said: '' })))
      return whole;
    const name = phraseAt(last, most);
    const isName = name?.found[0]?.is === 'place' && name.end > whole.end;
    return (isName && phraseAt(at, last - 1 - at)) || whole;
  };
  const tokens: Token[] = [];
  const push = (found: Found, said: string) => {
    // "الأكروبوليس": a name needs no "the".
    const own = found.filter(
      ({ is }, at) => is !== 'verb' && !(is === 'the' && found[at + 1]?.is === 'place'),
    );
    for (const one of own) tokens.push({ ...one, said });
  };
  /** "叹息桥" is a name, and no bridge. */
  const isInName = ({ found, end }: Phrase, at: number) => {
    const last = tokens.at(-1);
    const isKind = end === at + 1 && found[0]!.is === 'kind' && han.test(plain[at]!);
    return isKind && last?.is === '?' && han.test(last.said) && plain.endsWith(last.said, at);
  };
  for (let at = 0; at < plain.length;) {
    const rest = plain.slice(at);
    // "Day 1 in the afternoon", and not "the first day, 1 in the afternoon"
    const isNumbered = tokens.at(-1)?.is === 'day' && tokens.at(-2)?.is !== 'ordinal';
    const hour = isNumbered ? undefined : hours.find(({ index }) => index === at);
    const long = lengths.find(({ index }) => index === at);
    if (long) {
      push([{ is: 'length', value: long.minutes }], rest.slice(0, long.length));
      at += long.length;
      continue;
    }
    const month = /^m(\d+)(?!\p{L})/u.exec(rest);
    const number = /^(\d+)(?!\d)/.exec(rest);
    const nth =
      number && !isNumbered ? words.nth.find((end) => isNth(rest, number[0] + end)) : undefined;
    const isDate =
      !!number &&
      !/^\d+ (?:de )?m\d/.test(rest) &&
      words.dates.some((word) => ` ${plain.slice(0, at)}`.endsWith(` ${word} `));
    const sign = /^[\s\p{P}]+/u.exec(rest);
    const next = hours.find(({ index }) => index > at) ?? { index: Infinity, length: 0 };
    const whole = isBetween(plain, at) ? phraseAt(at, most) : null;
    // "Repas de midi" is a meal, and no hour.
    const isWhole = !whole || whole.end <= next.index || whole.end >= next.index + next.length;
    const known = isWhole ? shorter(at, whole) : phraseAt(at, next.index - at);
    // "晚一点" is later, and not at one in the evening.
    // "中午饭" is lunch, and not noon.
    const isOther =
      !!hour &&
      !!known &&
      (/^(?:later|earlier)$/.test(known.found[0]!.is) || known.end - at > hour.length);
    if (hour && !isOther)
      push(
        [{ is: 'hour', value: { at: hour.at, isExact: hour.isExact } }],
        rest.slice(0, hour.length),
      );
    else if (month) push([{ is: 'month', value: Number(month[1]) }], month[0]);
    else if (known && isInName(known, at)) tokens.at(-1)!.said += plain[at];
    else if (known) push(known.found, plain.slice(at, known.end));
    else if (number && runTogether.test(number[0]))
      push([{ is: 'hour', value: hourOf(number[0]) }], number[0]);
    else if (number)
      push(
        [{ is: nth ? 'ordinal' : isDate ? 'figure' : 'number', value: Number(number[0]) }],
        number[0] + (nth ?? ''),
      );
    else if (sign) {
      const [, end] = /([.!?;,:、。！？،؛؟，；：\n])/u.exec(sign[0]) ?? [];
      // Chinese has no spaces: who writes one ends a part with it, as behind a verb in Japanese.
      const behind = rest.slice(sign[0].length);
      const isPause =
        !end &&
        ((han.test(plain[at - 1] ?? '') && han.test(behind[0] ?? '')) ||
          (verbEnd.test(justBefore(plain, at)) && /^[\p{L}\d]/u.test(behind)));
      if (isPause) push([{ is: ',' }], ' ');
      else if (end)
        push([{ is: /[,:、،，：]/.test(end) ? ',' : /[?？؟]/.test(end) ? '??' : '.' }], end);
    } else {
      const word = strange.exec(rest)![0];
      const parts = takenApart(word, words, look) ?? misspelt(word, names, words, look, code);
      const heard = parts ? null : soundAt(plain.slice(at, next.index), tokens);
      if (heard) {
        push(heard.found, heard.said);
        at += heard.said.length;
        continue;
      }
      if (parts) push(parts, word);
      // What Japanese verbs end in says nothing by itself.
      else if (!isEnding.test(word)) {
        const last = tokens.at(-1);
        const isOne =
          last?.is === '?' &&
          /^[\p{Script=Han}]$/u.test(word) &&
          plain.endsWith(last.said + word, at + 1);
        if (isOne) last.said += word;
        else {
          // "가방" doesn't begin with "가".
          const isLonger =
            /(?<!\p{Script=Hangul})\p{Script=Hangul}$/u.test(justBefore(plain, at)) &&
            hangul.test(word) &&
            last?.said === plain[at - 1];
          if (isLonger) tokens.pop();
          const whole = isLonger ? last.said + word : word;
          const [, ending = []] = words.backs.find(([end]) => whole.endsWith(end)) ?? [];
          const isTold = endsIn(whole, words.tells);
          push(
            [
              { is: isTold ? 'tell' : isOtherTown(whole) ? 'elsewhere' : '?' },
              ...(hangul.test(whole) ? ending : []),
            ],
            whole,
          );
        }
      }
      at += word.length;
      continue;
    }
    at +=
      (isOther ? undefined : hour?.length) ??
      month?.[0].length ??
      (known ? known.end - at : number ? number[0].length + (nth?.length ?? 0) : sign![0].length);
  }
  const towns = tokens.filter(({ is }) => is === 'town');
  for (const token of towns.length === 1 ? tokens : [])
    if (token.is === 'place')
      token.value = namedIn(towns[0]!.value as string, plan, token.said) ?? token.value;
  return tokens.flatMap((token, at) => {
    const isAtEdge = at === 0 || words.closing.has(token.said);
    const next = isAtEdge ? tokens.slice(at + 1).find(({ is }) => is !== '') : undefined;
    if (token.is === '<and') return { ...token, is: isNoun(tokens[at - 1]) ? 'and' : '' };
    const isEither = token.is === '<or' && isNoun(tokens[at - 1]) && isNoun(tokens[at + 1]);
    if (token.is === '<or') return { ...token, is: isEither ? 'or' : '' };
    // "لا الخميس": "no, Thursday", and "don't" before a verb
    const opening = at === 0 && next && isTime(next) ? words.opening.get(token.said) : undefined;
    const isEnd = at > 0 && (!next || ends.includes(next.is));
    const closing = isEnd ? words.closing.get(token.said) : undefined;
    return (opening ?? closing)?.map((one) => ({ ...one, said: token.said })) ?? token;
  });
}
