import { asking, heardApart, isClear, isTold, sidesOf, wishing, type Clause } from './clauses';
import type { Hear } from './leftOut';
import { wishesOf } from './making/wishesOf';
import type { Answer, Step } from './net/listen';
import { deedsOf } from './staysAfterAll';
import { isSight, isStrange, isWhat, says, type Token } from './token';

/** So likely, a clause is heard rather than the whole message; what is less likely than half is open. */
const [CERTAIN, SURE, LIKELY, UNSURE] = [0.93, 0.9, 0.7, 0.5];
/** Hardly less likely than a slip. */
const SOME = 0.03;

const isSame = (one: Token, other: Token): boolean =>
  one === other ||
  (!!one.value && one.is === other.is && JSON.stringify(one.value) === JSON.stringify(other.value));

/** Whether a deed has all that another one wants: the same things in or out, and on no other days or hours. */
function isIn(deed: Step[], wanted: Step[], message: Token[], isAlike: boolean): boolean {
  const isOther = deed[0] !== wanted[0] && wanted[0] !== 'drop';
  if (isOther && (isAlike || deed[0] === 'keep')) return false;
  const timesOf = (steps: Step[]) =>
    steps.flatMap((step) => {
      const token = typeof step === 'number' ? message[step]! : undefined;
      return token && /^(?:days|hour|part)$/.test(token.is) ? token : [];
    });
  const times = timesOf(deed);
  const isThen = timesOf(wanted).every(
    (time) => times.includes(time) || times.every(({ is }) => is !== time.is),
  );
  const sides = sidesOf(deed);
  return (
    isThen &&
    sidesOf(wanted).every(([at, side]) =>
      sides.some(([one, its]) => its === side && isSame(message[one]!, message[at]!)),
    )
  );
}

/** What a message wants, clause by clause, beside an answer to all of it. */
function wantedIn(clauses: Clause[], best: Answer, message: Token[]) {
  const sides = new Map(sidesOf(best.steps));
  const isOpen = (clause: Clause) => !isClear(clause) && says(clause.words, 'it', 'there', 'keep');
  // "The yacht isn't for me. But keep it, for my wife"
  const isTakenUp = (clause: Clause, at: number) =>
    clauses.slice(at + 1).some(isOpen) &&
    sidesOf(clause.steps).some(([one, side]) => sides.has(one) && sides.get(one) !== side);
  const clear = clauses.filter((clause, at) => isClear(clause) && !isTakenUp(clause, at));
  const has = (steps: Step[], { steps: wanted }: Clause, isAlike = false) =>
    deedsOf(wanted).every((one) =>
      deedsOf(steps).some((deed) => isIn(deed, one, message, isAlike)),
    );
  // "No need to do it again"; "both on the same day" names them itself.
  const isAbout = (clause: Clause) =>
    says(clause.words, 'it', 'there') && !(isTold(clause) && clause.words.some(isSight));
  const isAllClear = clauses.every((one) => !isAbout(one) && (clear.includes(one) || isTold(one)));
  const told = clauses.flatMap((one) => (isTold(one) ? one.words : []));
  /** "The Met and MoMA deserve a whole morning. Could MoMA be on Tuesday?" wants nothing of the Met. */
  const isOnlyTold = (deed: Step[]) => {
    const whats = (wishesOf(deed)[0]?.has.what ?? []).filter((step) => typeof step === 'number');
    const isWanted = clear.some(({ steps }) =>
      deedsOf(steps).some((one) => isIn(deed, one, message, false)),
    );
    const isReason = whats.length > 0 && whats.every((step) => told.includes(message[step]!));
    return isAllClear && isReason && !isWanted;
  };
  return { clear, isAllClear, has, isOnlyTold };
}

/** On the day that the answer to the whole message has found, where a clause names none. */
function onItsDay(steps: Step[], best: Answer): Step[] {
  const on = wishesOf(best.steps).find(({ has }) => has.on)?.has.on;
  const isOfDay = /^(?:put|eat|drop|free|ease|begin|end)/.test(`${steps[0]}`);
  return on && isOfDay && !steps.includes('on') ? [...steps, 'on', ...on] : steps;
}

const deedsIn = (steps: Step[]) =>
  deedsOf(steps)
    .map(([deed]) => deed)
    .join();

/** "Armando was recommended, so keep that. But change the one on Thursday": what each clause wants, where all are clear. */
function wishesApart(clauses: Clause[], best: Answer, message: Token[]): Answer | null {
  const wishes = clauses.filter((one) => !isTold(one));
  // "We land at ten, and I'd rather not do a big museum then"
  const isReason = (words: Token[]) =>
    says(words, 'rather') && says(words, 'not') && words.some(({ isA }) => isA);
  const isOpen = ({ steps, likelihood, words }: Clause) =>
    likelihood < LIKELY ||
    isReason(words) ||
    words.some((one) => isStrange(one) && steps.includes(message.indexOf(one))) ||
    // "They're tired of museums, find something else for Thursday"
    (/^(?:put|eat|drop)$/.test(`${steps[0]}`) && !words.some(isWhat) && !says(words, 'dish')) ||
    !says(words, ...wishing) ||
    (says(words, 'not') && steps[0] !== 'drop') ||
    /ask|undo|refuse|anew|there/.test(steps.join());
  if (!wishes.length || wishes.some(isOpen)) return null;
  const steps = wishes.flatMap((one) => onItsDay(one.steps, best));
  // The answer to all of it knows more of the same.
  const known = sidesOf(best.steps).map(([at]) => at);
  const isSaid = sidesOf(steps).every(([at]) => known.includes(at));
  if (isSaid && deedsIn(steps) === deedsIn(best.steps)) return null;
  return { steps, likelihood: Math.min(...wishes.map(({ likelihood }) => likelihood)) };
}

/** The answer with what it has made of a reason replaced by what the clauses want. */
function madeOf(best: Answer, clauses: Clause[], message: Token[]): Answer {
  const { clear, has, isOnlyTold } = wantedIn(clauses, best, message);
  const left = clear.filter((clause) => !has(best.steps, clause));
  const clauseAt = (at: number) => clauses.find(({ words }) => words.includes(message[at]!));
  /** "The Stedelijk leaves me cold. An hour more in the park": the thing of one, and what another wants. */
  const isMixed = (deed: Step[]) =>
    left.some(({ steps }) => steps[0] === deed[0]) &&
    !sidesOf(deed).every(([at]) => clauseAt(at)?.steps[0] === deed[0]);
  const isNamed = (deed: Step[]) =>
    sidesOf(deed).some(([at]) =>
      left.some(({ steps }) => sidesOf(steps).some(([one]) => isSame(message[one]!, message[at]!))),
    );
  const deeds = deedsOf(best.steps);
  const rest = deeds.filter((deed) => !isOnlyTold(deed) && !isMixed(deed) && !isNamed(deed));
  const wanted = left.flatMap(({ steps }) => onItsDay(steps, best));
  const likelihood = Math.min(...clear.map((clause) => clause.likelihood));
  return { steps: [...rest.flat(), ...wanted], likelihood };
}

/** The answer that has all that the clauses clearly want, and nothing that is only told; null where none has. */
function fittingOf(answers: Answer[], clauses: Clause[], message: Token[]): Answer | null {
  const { clear, has, isOnlyTold } = wantedIn(clauses, answers[0]!, message);
  const fitting = (isAlike: boolean) =>
    answers.find(
      ({ steps, likelihood }) =>
        likelihood > SOME &&
        clear.every((clause) => has(steps, clause, isAlike)) &&
        !deedsOf(steps).some(isOnlyTold),
    );
  return fitting(true) ?? fitting(false) ?? null;
}

/** Whether what the clauses want can stand in place of the likeliest answer to the whole message. */
function isBetter(made: Answer, best: Answer, clauses: Clause[], message: Token[]): boolean {
  const { clear, has, isOnlyTold } = wantedIn(clauses, best, message);
  const isHeard = (clause: Clause) => has(best.steps, clause);
  // "The palace in the afternoon, we want to go shopping in the morning" only says why.
  const marks = clear.some(isHeard) ? asking : wishing;
  const isKept = clauses.some(({ words }) => says(words, 'keep'));
  const isWish = clear.every(
    (clause) =>
      (isHeard(clause) || isKept || says(clause.words, ...marks)) &&
      !sidesOf(clause.steps).some(([at]) => isStrange(message[at]!)),
  );
  // "The Royal Mile can wait, let's do the museum first" is never the Royal Mile first.
  const isMixed = deedsOf(best.steps).some(isOnlyTold);
  const least = isMixed ? CERTAIN : Math.max(best.likelihood, CERTAIN);
  return isWish && made.likelihood >= least;
}

/** Whether a message has to be heard as a whole. */
function isOne({ steps, likelihood }: Answer, own: Token[]): boolean {
  // "Not the Hofburg, my wife wants to see it", when a museum was to go: no clause says by itself what that corrects.
  const isWrong = ({ is }: Token, at: number) => is === 'correct' && own[at - 1]?.is !== 'can';
  // "Leave out the castle if it rains", "the castle on a Friday, never again"
  const isNothing = says(own, 'if') || (!steps.length && likelihood >= SURE);
  return steps[0] === 'anew' || own.some(isWrong) || isNothing;
}

/**
 * "The Louvre and the Orsay in one afternoon is too much. Put the Orsay on Saturday": what a clause clearly wants by itself
 * has to be in the answer to the whole message, and of what is only told beside it, nothing is wanted.
 */
export function byClauses(answers: Answer[], message: Token[], own: Token[], hear: Hear): Answer[] {
  const [best] = answers;
  const clauses = best && !isOne(best, own) ? heardApart(own, message, hear) : [];
  if (!best || !clauses.length) return answers;
  const isUnsure = best.steps.length > 0 && best.likelihood < UNSURE;
  const apart = isUnsure ? wishesApart(clauses, best, message) : null;
  if (apart) return [apart, ...answers];
  const { clear, isAllClear } = wantedIn(clauses, best, message);
  const first = fittingOf(answers, clauses, message);
  if (!clear.length || (first === best && !isAllClear)) return answers;
  const less = answers
    .filter((one) => one !== first)
    .map((one) => ({ ...one, likelihood: one.likelihood / 2 }));
  const likelihood = answers.reduce((sum, one) => sum + one.likelihood, 0);
  if (first) return [{ ...first, likelihood }, ...less];
  const made = madeOf(best, clauses, message);
  return isBetter(made, best, clauses, message) ? [made, ...less] : answers;
}
