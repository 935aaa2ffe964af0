import { lately } from '../lately';
import { LONGEST_READ, plainRequest } from '../plainRequest';
import { clausesOf, says } from '../understand';
import { urgencyOf } from './urgency';

/** With the words of a call, a little urgency is enough. */
const WORDS = 1.5;
/** A few words alone sound urgent more often by mistake. */
const PASSAGE = -3;
/** "The house is burning" after "Which trips do I have?" */
const CLAUSE = -2;
/** Somebody laughs about it, likes it or shrugs it off. */
const HARMLESS = -4;

const CALL = 0.6;
const HINT = -0.6;

/** Whether it tells of harm, of somebody who is missing, or of a danger that comes closer. */
export function tellsOfHarm(request: string): boolean {
  const { text } = plainRequest(request.slice(0, LONGEST_READ));
  const signs = [['harm'], ['kin', 'gone'], ['peril', 'spreads']];
  return signs.some((lists) => lists.every((list) => says(list, text)));
}

const alarmOf = (text: string): number => urgencyOf(text) + (tellsOfHarm(text) ? WORDS : 0);

/** Each five words in a row. Chinese and Japanese write no blanks, and say as much in ten characters. */
function passagesOf(clause: string): string[] {
  const [parts, length, blank] = /[\p{Script=Han}\u3040-\u30ff]/u.test(clause)
    ? [[...clause], 10, '']
    : [clause.trim().split(' '), 5, ' '];
  // "Help, thirty flavours"
  if (parts.length < length / 2) return [];
  const last = Math.max(0, parts.length - length);
  return Array.from({ length: last + 1 }, (_, at) => parts.slice(at, at + length).join(blank));
}

/**
 * How alarming a request is. Its loudest passage counts as well: what else is told or ordered would calm
 * "My son fainted, cancel the museum", and speech has no commas.
 */
const alarm = lately((request: string): number => {
  const read = request.slice(0, LONGEST_READ);
  const { text } = plainRequest(read);
  const clauses = clausesOf(read);
  // "Help, thirty flavours" calls nobody, and "Show me the way, help" does.
  const isShort = (clause: string) => !passagesOf(clause).length;
  const cries = clauses.filter((clause, at) => at === clauses.length - 1 || !isShort(clause));
  const isPlain = (part: string) => says('unmistakable', plainRequest(part).text);
  if ([read, ...cries].some(isPlain)) return Infinity;
  const loudest = Math.max(
    ...clauses.flatMap(passagesOf).map((passage) => alarmOf(passage) + PASSAGE),
    ...cries.map((clause) => alarmOf(clause) + CLAUSE),
  );
  const all = Math.max(alarmOf(read), loudest) + (says('harmless', text) ? HARMLESS : 0);
  // "Grandma can't walk any more", and not a word of anything else: maybe it is only her feet.
  const isWornOut = clauses.every((clause) => says('wornOut', plainRequest(clause).text));
  return isWornOut ? Math.min(all, CALL) : all;
});

/** Whether somebody needs help, without any doubt. */
export const callsForHelp = (request: string): boolean => alarm(request) > CALL;

/** Whether something may be wrong: then the numbers stand below the answer. */
export const mayNeedHelp = (request: string): boolean => alarm(request) > HINT;
