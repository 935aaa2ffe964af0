import { readDiets } from '../../../planner/reading/readDiets';
import { has } from '../../../planner/words/lexicon';
import { plainText } from '../../../planner/words/plainText';
import { asks } from './changeWords';
import { anyOrdinal } from './daysNamed';
import { clocksSaid } from './hourAsked';
import { isTold } from './isTold';
import { asWritten } from './spoken';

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

export const aboutDay = /^Update (?:the entire trip|day (\d+)) with: ?/;

/** A full stop ends a request, but not in "St. Peter's", "3.5" or "15. Januar". */
const sentenceEnd =
  /(?<!\b(?:St|Mt|Dr|Sta|Ste|Sto|Nr|No|Av))(?<!\d(?=\. (?:Tag|Abend|Jan|Feb|Mär|Apr|Mai|Jun|Jul|Aug|Sep|Okt|Nov|Dez)))\.\s+|(?<=[!?;])\s+|(?<=[。！？；])\s*|\n+/;

/** Korean and Japanese join two wishes by the end of the first verb: "빼고", "外して". */
const joint =
  /,? (?:and|but|then|und|aber|dann|y|pero|luego|et|mais|puis) |[,，、،]\s*| و(?=\p{L})|(?<=빼고) |(?<=外して|やめて|削除して|なしで)(?!、)/u;
/** What a part of a sentence has to ask for to be a request of its own. */
export const doings = [
  'add',
  'calmer',
  'change',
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

/** A text in its parts, of which each may be a request or only go on with the one before; also a sign for a name is one. */
export const partsOf = (text: string) =>
  text.split(joint).filter((part) => /[\p{L}\p{Co}\d]/u.test(part));

/** "…to a garden", "정원으로 바꿔 줘" */
const turnsInto = (plain: string) =>
  asks(plain, 'change', 'swap') && !/\d/.test(plain) && !anyOrdinal.test(plain);

/** "First see the tower, then visit the castle" is the order of both. */
const isInRow = (first: string, next: string) =>
  asks(next, 'then') &&
  asks(first, 'atFirst') &&
  !asks(`${first} ${next}`, 'keep', 'move', 'remove', 'replace', 'swap');

const setsMeal = (plain: string) => asks(plain, 'dinner', 'lunch') && clocksSaid(plain).length > 0;

/** "Remove the tower and add the castle" are two requests, "remove the tower and the castle" is one. */
function clausesOf(text: string): string[] {
  const clauses: string[] = [];
  let from = 0;
  let end = 0;
  let isWhole = false;
  for (const part of partsOf(text)) {
    const start = text.indexOf(part, end);
    const before = plainText(text.slice(from, end));
    // "No market, and dinner at 9"
    const isMealThen = setsMeal(plainText(part)) && asks(before, 'remove');
    const isRequest = isMealThen || asks(plainText(part), ...doings);
    // "Drop the museum and change it to a garden" is one.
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
export function isRemark(text: string): boolean {
  // "工事中みたい" is how it seems, and "見てみたい" a wish.
  const plain = plainText(text).replace(/(?<!て)みたい/, '');
  if (isTold(plain)) return true;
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
  /((?:mon|diens|donners|frei|sams|sonn)tag|mittwoch)s?(?=vormittag|nachmittag|abend|programm|plan)/g;

export const plainClause = (text: string) => asWritten(plainText(text).replace(joinedDay, '$1 '));

/** The notes of the traveller, one request after another. */
export function readRequests(message: string): Request[] {
  let at: number | null = null;
  return message.split('\n').flatMap((written) => {
    const head = aboutDay.exec(written);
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
        plain: plainClause(clause.text),
        at,
      }));
  });
}
