import type { Hear } from './leftOut';
import { wishesOf } from './making/wishesOf';
import type { Answer, Step } from './net/listen';
import { isSight, isStrange, isWhat, says, times, type Token } from './token';

/** A clause as it is heard by itself; its steps point at the words of the whole message. */
export interface Clause extends Answer {
  words: Token[];
}

/** So likely, a clause wants something; less likely, it's no wish if it has no word for one. */
const [SURE, UNSURE] = [0.9, 0.5];

/** What a clause can begin with behind a comma: "the castle, the zoo and the park" is one. */
const beginnings =
  'we they it so but because if is rest can want rather put add see move drop no not keep free begin end swap turn leave tell saying'.split(
    ' ',
  );

function clausesOf(own: Token[]): Token[][] {
  const clauses: Token[][] = [[]];
  for (const [at, token] of own.entries()) {
    const next = own.slice(at + 1).find(({ is }) => is !== '-');
    const isJoint = token.is === 'so' || token.is === 'because';
    if (isJoint) clauses.push([]);
    clauses.at(-1)!.push(token);
    const isEnd = token.is === '.' || token.is === '??';
    if (isEnd || (token.is === ',' && beginnings.includes(next?.is ?? ''))) clauses.push([]);
  }
  return clauses.filter((one) => one.some(({ is }) => !/^(?:\.|\?\?|,|-)$/.test(is)));
}

const doing = 'drop move put keep swap turn see'.split(' ');

/**
 * "The Leopold is a must. Can it be in the morning?", "Murano has mixed reviews. Skip it and stay longer at the
 * Guggenheim": the clause with what it's about, where only one thing was named.
 */
function withNamed(clause: Token[], before: Token[]): Token[] {
  const [named, ...more] = before.filter(isSight);
  const at = clause.findLastIndex(({ is }) => is === 'it');
  const isDone = [at - 1, at + 1].some((beside) => doing.includes(clause[beside]?.is ?? ''));
  // "The one from Inferno" is another one.
  const isIt = at >= 0 && clause[at + 1]?.is !== 'from';
  const isOpen = isIt && (isDone || !clause.some(isWhat));
  return isOpen && named && !more.length ? clause.with(at, named) : clause;
}

export const wishing =
  'can want rather put add see move drop no not keep swap turn begin instead longer more less also'.split(
    ' ',
  );
export const asking = wishing.filter((one) => !/^(?:want|see|not)$/.test(one));
const telling = ['if', 'saying', 'hearsay', 'only'];

type Side = 'in' | 'out';

/** What steps want to have, and what is to go. */
export function sidesOf(steps: Step[]): [at: number, side: Side][] {
  return wishesOf(steps).flatMap(({ deed, has }) => {
    const sides: [Step[] | undefined, Side][] = [
      [has.what, deed === 'drop' ? 'out' : 'in'],
      [has.instead, 'out'],
      [has.but, 'in'],
    ];
    return sides.flatMap(([found = [], side]) =>
      found.flatMap((step): [number, Side][] => (typeof step === 'number' ? [[step, side]] : [])),
    );
  });
}

/** "Let's go there first instead of Oxford" wants no Oxford. */
function isTurned({ steps, words }: Clause, message: Token[]): boolean {
  const named = words.filter(({ is }) => is !== '-');
  return sidesOf(steps).some(
    ([at, side]) => side === 'in' && named[named.indexOf(message[at]!) - 1]?.is === 'instead',
  );
}

const isSaying = (token: Token) =>
  !isSight(token) && !isStrange(token) && !/^(?:[-.,]|\?\?|and|the)$/.test(token.is);

/** "Put the zoo on Sunday", and not "we'd love to" or "put it on Sunday" */
export const isClear = ({ steps, likelihood, words }: Clause): boolean =>
  likelihood >= SURE &&
  /^(?:put|drop|stay|swap)$/.test(`${steps[0]}`) &&
  sidesOf(steps).length > 0 &&
  // "Drop one of the churches. San Clemente, I guess"
  !steps.includes('one') &&
  // "Saturday morning free. Church service" drops no church.
  (steps[0] === 'drop' ? words.some(isSaying) : says(words, ...wishing, ...times)) &&
  // "Put something else in its place"
  (!steps.includes('instead') || says(words, 'instead', 'turn', 'swap')) &&
  !says(words, ...telling);

/** "The Met and MoMA both deserve a whole morning", "Greyfriars at nine, really?" */
export const isTold = ({ steps, likelihood, words }: Clause): boolean =>
  !steps.length ||
  (!says(words, ...wishing) &&
    (likelihood < UNSURE || (words.at(-1)!.is === '??' && says(words, 'hour'))));

/** What each clause of a message wants by itself. */
export const heardApart = (own: Token[], message: Token[], hear: Hear): Clause[] => {
  const parts = clausesOf(own);
  if (parts.length < 2) return [];
  return parts.map((part, at) => {
    const words = withNamed(part, parts.slice(0, at).flat());
    const [{ steps, likelihood } = { steps: [], likelihood: 0 }] = hear(words);
    const inAll = (step: Step) => (typeof step === 'number' ? message.indexOf(words[step]!) : step);
    const clause = { words, likelihood, steps: steps.map(inAll) };
    return isTurned(clause, message) ? { ...clause, likelihood: 0 } : clause;
  });
};
