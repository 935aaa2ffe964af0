/*
 * Cuts a message into clauses and drops those that merely tell of a town in which nothing is asked
 * for. The towns come from the plan's day records and are looked for under the names that each
 * language has for them. A clause counts as asked by a town with "in" or the like, or by a word
 * for doing something, and as a reason by how it begins or ends. The message comes back untouched
 * unless two towns are named, one clause asks and another tells.
 */
import { languageCodes } from '../../../planner/words/lexicon';
import { anyOf, plainText } from '../../../planner/words/plainText';
import { tripWords } from '../../../planner/words/tripWords';
import { asks } from '../words/changeWords';
import { clocksSaid } from '../words/hourAsked';
import type { Plan } from '../plan';
import { doings } from '../words/readRequests';
import orderWords from './orderWords.json';

const reasons = Object.values(orderWords.because).flat();
const begins = new RegExp(`^(?:${anyOf(reasons)}|(?:que|da|comme|como) )`, 'u');
/** As it is written, with its accents. */
const because = new RegExp(`(?<!\\p{L})(?=(?:${reasons.join('|')})(?!\\p{Script=Latin}))`, 'iu');
/** "ローマは高いから", "로마는 비싸니까" */
const ends = /(?:から|ので|니까|(?<!에)서|때문에)$/u;

interface Clause {
  written: string;
  text: string;
  towns: string[];
  isReason: boolean;
  isAsked: boolean;
}

/**
 * "Cheaper meals in Florence, since Rome is expensive" without what it tells of Rome: only the town in
 * which something is asked for counts.
 */
export function withoutOtherTown(message: string, { days }: Plan): string {
  const all = new Set(days.flatMap(({ record }) => record.trip_region?.split(', ')[0] ?? []));
  const names = [...all].map((town) => {
    const name = anyOf(languageCodes.map((code) => plainText(tripWords(code).place(town))));
    const there = `(?:(?<!\\p{L})(?:in|at|a|en|في|ب) ?|在)${name}|${name} ?(?:で|の|에서|的)`;
    return { town, name: new RegExp(name, 'u'), there: new RegExp(there, 'u') };
  });
  const whole = plainText(message);
  if (names.filter(({ name }) => name.test(whole)).length < 2) return message;
  // Both splits cut between characters and take none away, so the clauses that stay can be joined
  // again with nothing between them.
  const clauses = message
    .split(/(?<=[,،、，;.!?。؟！]|니까|[가-힣](?<!에)서(?= )|いから|だから|ので)/u)
    .flatMap((part) => part.split(because))
    .map((written): Clause => {
      const text = plainText(written);
      const said = text.replace(/[,،、，;.!?。؟！ ]+$/u, '').trim();
      return {
        written,
        text,
        towns: names.flatMap(({ town, name }) => (name.test(text) ? [town] : [])),
        isReason: begins.test(said) || ends.test(said),
        isAsked: names.some(({ there }) => there.test(text)) || asks(text, ...doings),
      };
    });
  const asked = clauses.filter(
    ({ towns, isReason, isAsked }) => towns.length && isAsked && !isReason,
  );
  // A clause with an hour stays even as a reason, and so does one whose town is also named where
  // something is asked for.
  const isTold = ({ text, towns, isReason, isAsked }: Clause) =>
    towns.length > 0 &&
    (isReason || !isAsked) &&
    !clocksSaid(text).length &&
    !asked.some((one) => one.towns.some((town) => towns.includes(town)));
  if (!asked.length || !clauses.some(isTold)) return message;
  return clauses
    .filter((one) => !isTold(one))
    .map(({ written }) => written)
    .join('')
    .replace(/[,،、， ]+$/u, '')
    .trim();
}
