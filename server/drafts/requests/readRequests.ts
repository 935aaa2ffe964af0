import { readDiets } from '../../planner/reading/readDiets';
import { has, numberOf, numberSource, ordinalWords } from '../../planner/words/lexicon';
import { anyOf, plainText } from '../../planner/words/plainText';
import { asks } from './changeWords';

/** One thing that the traveller asks for. */
export interface Request {
  /** As it was written. */
  text: string;
  plain: string;
  /** Position of the day that it is about, from 0; null for the entire trip. */
  at: number | null;
  /** It goes on with the sentence of the one before, and so with its day. */
  goesOn?: boolean;
  /** What is said before it and asks for nothing: "The museum is closed that day." */
  remark?: string;
}

const line = /^Update (?:the entire trip|day (\d+)) with: ?/;

const moreOrdinals: [string, number][] = [
  ...['ersten', 'zweiten', 'dritten', 'vierten', 'funften', 'sechsten', 'siebten'],
  ...['primero', 'segundo', 'tercero', 'cuarto', 'quinto', 'sexto', 'septimo'],
  ...['첫째', '둘째', '셋째', '넷째', '다섯째', '여섯째', '일곱째'],
].map((word, index) => [word, (index % 7) + 1]);
const feminine: [string, number][] = [
  ...['premiere', 'primera', '첫'].map((word): [string, number] => [word, 1]),
  ...['segunda', '둘쨋'].map((word): [string, number] => [word, 2]),
  ['tercera', 3],
  ...['الاولي', 'الثانيه', 'الثالثه', 'الرابعه', 'الخامسه'].map((word, at): [string, number] => [
    word,
    at + 1,
  ]),
];
const ordinals = new Map([...ordinalWords, ...moreOrdinals, ...feminine]);
const ordinal = anyOf([...ordinals.keys()]);
const anyOrdinal = new RegExp(ordinal, 'u');
/** "2", "two" or "second" */
export const dayNumber = `(?:${ordinal}|${numberSource})`;
const day = '(?:days?|tage?n?|jours?|journees?|dias?|اليومين|اليوم|يوم)';

const evening = '(?:evening|night|abend|soir|soiree|noche)';

const named = [
  `(?<!\\p{L})${day} (${dayNumber})(?![\\p{Script=Latin}\\d])`,
  `(${ordinal}) (?:${day}|${evening})(?!\\p{L})`,
  `(?<!\\d)(\\d{1,2})(?:\\.|e|er|eme|st|nd|rd|th) (?:${day}|${evening})`,
  `第 ?(${numberSource}) ?[天日]`,
  `(?<!\\d)(${numberSource}) ?(?:일차|日目)`,
  `(${ordinal}) ?날`,
].map((source) => new RegExp(source, 'gu'));

const valueOf = (word: string) => ordinals.get(word) ?? numberOf(word);

/** Every number of a text, for requests that name several days: "days 2 and 3", "Tag 2 und 3". */
export function numbersIn(plain: string, count: number): number[] {
  // Beside digits, other number words are none: "일" is also the day.
  const source = /\d/.test(plain) ? '\\d+' : dayNumber;
  const found = [...plain.matchAll(new RegExp(source, 'gu'))].map(([word]) => valueOf(word));
  return [...new Set(asks(plain, 'last') ? [...found, count] : found)];
}

/** The number of the one day that a text names. */
export function dayNamed(plain: string, count: number): number | null {
  const found = named.flatMap((pattern) => [...plain.matchAll(pattern)].map((match) => match[1]!));
  const days = new Set(found.map(valueOf));
  if (!days.size && asks(plain, 'last') && new RegExp(`${day}|天|日|날`, 'u').test(plain))
    return count;
  return days.size === 1 ? [...days][0]! : null;
}

/** Which one of a row is meant: 3 for "stop 3", "the third stop" and "3番目のスポット". */
export function numberSaid(plain: string, noun: string): number | null {
  const several = '(?! ?(?:,|and|und|et|y|و) ?\\d)';
  const found = [
    `${noun} (?:(\\d{1,2})${several}(?![:\\d])|(${ordinal})(?!\\p{L}))`,
    `(?<!\\p{L})(${ordinal}) ${noun}`,
    `(?<!\\d)(\\d{1,2})(?:\\.|e|er|eme|st|nd|rd|th) ${noun}`,
    `第 ?(${numberSource}) ?[个個]?${noun}`,
    `(?<!\\d)(${numberSource}) ?(?:番目|つ目|번째|번)の? ?${noun}`,
  ].flatMap((source) => new RegExp(source, 'u').exec(plain)?.slice(1).find(Boolean) ?? []);
  return found[0] ? valueOf(found[0]) || null : null;
}

/** A text without the days that it names: "stops 2 and 3" of "stops 2 and 3 on day 4". */
export const withoutDays = (plain: string): string =>
  named.reduce((text, pattern) => text.replace(pattern, ' '), plain);

/** A full stop ends a request, but not in "St. Peter's", "3.5" or "15. Januar". */
const sentenceEnd =
  /(?<!\b(?:St|Mt|Dr|Sta|Ste|Sto|Nr|No|Av))(?<!\d(?=\. (?:Tag|Abend|Jan|Feb|Mär|Apr|Mai|Jun|Jul|Aug|Sep|Okt|Nov|Dez)))\.\s+|(?<=[!?;])\s+|(?<=[。！？；])\s*|\n+/;

/** Korean and Japanese join two wishes by the end of the first verb: "빼고", "外して". */
const joint =
  /,? (?:and|but|then|und|aber|dann|y|pero|luego|et|mais|puis) |[,，、،]\s*| و(?=\p{L})|(?<=빼고) |(?<=外して|やめて|削除して|なしで)(?!、)/u;
const doings = [
  'add',
  'calmer',
  'cheaper',
  'keep',
  'lateStart',
  'lessWalking',
  'more',
  'move',
  'remove',
  'replace',
  'swap',
  'wish',
] as const;

/** A text in its parts, of which each may be a request or only go on with the one before. */
export const partsOf = (text: string) =>
  text.split(joint).filter((part) => /[\p{L}\d]/u.test(part));

/** "…to a garden", "정원으로 바꿔 줘" */
const turnsInto = (plain: string) =>
  asks(plain, 'change', 'swap') && !/\d/.test(plain) && !anyOrdinal.test(plain);

/** "First see the tower, then visit the castle" is the order of both. */
const isInRow = (first: string, next: string) =>
  asks(first, 'atFirst') &&
  asks(next, 'then') &&
  !asks(`${first} ${next}`, 'keep', 'move', 'remove', 'replace', 'swap');

/** "Remove the tower and add the castle" are two requests, "remove the tower and the castle" is one. */
function clausesOf(text: string): string[] {
  const clauses: string[] = [];
  let from = 0;
  let end = 0;
  let isWhole = false;
  for (const part of partsOf(text)) {
    const start = text.indexOf(part, end);
    const isRequest = asks(plainText(part), ...doings);
    // "Drop the museum and change it to a garden" is one.
    const before = plainText(text.slice(from, end));
    const isTurn = turnsInto(plainText(part)) && asks(before, 'remove');
    const goesOn = isTurn || isInRow(before, plainText(text.slice(end, start + part.length)));
    if (isRequest && isWhole && !goesOn) {
      clauses.push(text.slice(from, end));
      from = start;
    }
    isWhole ||= isRequest;
    end = start + part.length;
  }
  return [...clauses, text.slice(from)];
}

/** "The museum is closed that day": it says how things are, and asks for nothing. */
function isRemark(text: string): boolean {
  // "工事中みたい" is how it seems, and "見てみたい" a wish.
  const plain = plainText(text).replace(/(?<!て)みたい/, '');
  return (
    asks(plain, 'state') &&
    !asks(plain, ...doings, 'freeDay') &&
    !has(plain, 'relaxed') &&
    !has(plain, 'gentle') &&
    !readDiets(plain).diets.length
  );
}

/** The sentences of a text, each with the remarks before it. The last one always asks for something. */
function sentencesOf(text: string): { sentence: string; remark?: string }[] {
  const sentences = text.split(sentenceEnd).filter((each) => /[\p{L}\d]/u.test(each));
  let remarks: string[] = [];
  return sentences.flatMap((sentence, index) => {
    if (index < sentences.length - 1 && isRemark(sentence)) {
      remarks.push(sentence.trim());
      return [];
    }
    const remark = remarks.join(' ');
    remarks = [];
    return remark ? { sentence, remark } : { sentence };
  });
}

/** "Montagabend" */
const joinedDay =
  /((?:mon|diens|donners|frei|sams|sonn)tag|mittwoch)s?(?=vormittag|nachmittag|abend)/g;

/** The notes of the traveller, one request after another. */
export function readRequests(message: string): Request[] {
  let at: number | null = null;
  return message.split('\n').flatMap((written) => {
    const head = line.exec(written);
    if (head) at = head[1] ? Number(head[1]) - 1 : null;
    return sentencesOf(written.slice(head?.[0].length ?? 0))
      .flatMap(({ sentence, remark }) =>
        clausesOf(sentence).map((text, index) => ({
          text: text.trim(),
          goesOn: index > 0,
          ...(remark && index === 0 && { remark }),
        })),
      )
      .filter(({ text }) => /[\p{L}\d]/u.test(text))
      .map((clause) => ({
        ...clause,
        plain: plainText(clause.text).replace(joinedDay, '$1 '),
        at,
      }));
  });
}
