import { wishesOf } from './making/wishesOf';
import type { Hear } from './leftOut';
import type { Answer, Step } from './net/listen';
import { deedsOf } from './staysAfterAll';
import { isStrange, isWhat, says, type Token } from './token';

/** So likely, a message has a meaning of its own, whatever came before it, and hardly one that goes on from that. */
const [SURE, CERTAIN, UNSURE] = [0.5, 0.95, 0.6];

/** "Three to six free on Tuesday", and then "a boat trip on Monday": the hours of before aren't what is wanted then. */
const isOfHours = (steps: Step[]): boolean =>
  /^(?:free|begin|end|ease)/.test(`${steps.find((step) => step !== 'anew')}`);

/** What the steps of an answer want to have in the plan. */
const wantedBy = (steps: Step[]): number[] =>
  deedsOf(steps)
    .filter(([deed]) => deed === 'put' || deed === 'eat')
    .flatMap((deed) => wishesOf(deed)[0]?.has.what ?? [])
    .filter((step) => typeof step === 'number');

const isThing = (token?: Token) => !!token && (isWhat(token) || !!token.isDone);

/** What stands before the wish in "no, I meant a boat trip". */
const correcting = ['no', 'correct', ',', '-'];

/** A message as it is heard by itself, or where it corrects something, without that; its steps point at all of its words. */
function heardAlone(own: Token[], hear: Hear): Answer | undefined {
  const isCorrection = says(own, 'correct');
  const rest = isCorrection ? own.filter(({ is }) => !correcting.includes(is)) : own;
  const [fresh] = hear(rest);
  const at = (step: Step) => (typeof step === 'number' ? own.indexOf(rest[step]!) : step);
  return fresh && { ...fresh, steps: fresh.steps.filter((step) => step !== 'anew').map(at) };
}

const wishing = 'want see put add can eat tables rather instead drop move'.split(' ');

/** "Ah, we're at the opera that night. Sunday?": nobody wants another opera. */
function isTold(own: Token[]): boolean {
  const end = own.findIndex(({ is }) => is === '.');
  const [told, rest] = [own.slice(0, end), own.slice(end + 1)];
  const isThen = rest.some(({ is }) => is === 'days') && !rest.some(isThing);
  return end > 0 && isThen && says(told, 'we') && !says(told, ...wishing);
}

/**
 * "Drop the monkey park", and then "a tea ceremony instead": what a message names itself is wanted, and nothing of what was
 * spoken of before, though that is better known.
 */
export function ownFirst(answers: Answer[], around: Token[], own: Token[], hear: Hear): Answer[] {
  const [best] = answers;
  const since = around.length + 1;
  if (!best || !around.length) return answers;
  const old = wantedBy(best.steps);
  const isLeft = (token: Token, at: number) => isThing(token) && !best.steps.includes(at + since);
  // Nobody has known what that was.
  const isOpen = old.some((step) => around[step] && isStrange(around[step]));
  const isOther = !old.length && isOfHours(best.steps);
  if (!(old.length || isOther) || old.some((step) => step >= since)) return answers;
  if (says(own, 'it') || !own.some(isLeft)) return answers;
  if (isTold(own)) return answers;
  const isOne = !says(own.slice(0, -1), '.') && !says(own, 'instead');
  const isNamed = own.filter(({ is }) => is === 'place').length === 1 && isOne;
  if (best.likelihood >= UNSURE && !isOpen && !isNamed) return answers;
  const fresh = heardAlone(own, hear);
  const isClear = best.likelihood < UNSURE || isOpen || (fresh?.likelihood ?? 0) >= CERTAIN;
  if (!fresh || !isClear || fresh.likelihood < SURE) return answers;
  if (!wantedBy(fresh.steps).some((step) => isThing(own[step]))) return answers;
  const steps = fresh.steps.map((step) => (typeof step === 'number' ? step + since : step));
  const isAnew = best.steps[0] === 'anew' && (isOther || says(around, '=put', '=eat'));
  // "No, I meant a boat trip" is about the same day.
  const on =
    isOther && !steps.includes('on') ? wishesOf(best.steps.slice(1))[0]?.has.on : undefined;
  const now = [...steps, ...(isAnew && on ? ['on', ...on] : [])];
  return [{ ...fresh, steps: isAnew ? ['anew', ...now] : now }, ...answers];
}
