import { wishesOf } from './making/wishesOf';
import type { Answer, Step } from './net/listen';
import { deedsOf } from './staysAfterAll';
import { isStrange, isWhat, says, type Token } from './token';

/** So likely, a message has a meaning of its own, whatever came before it, and hardly one that goes on from that. */
const [SURE, CERTAIN, UNSURE] = [0.5, 0.95, 0.6];

/** What the steps of an answer want to have in the plan. */
const wantedBy = (steps: Step[]): number[] =>
  deedsOf(steps)
    .filter(([deed]) => deed === 'put' || deed === 'eat')
    .flatMap((deed) => wishesOf(deed)[0]?.has.what ?? [])
    .filter((step) => typeof step === 'number');

/**
 * "Drop the monkey park", and then "a tea ceremony instead": what a message names itself is wanted, and nothing of what was
 * spoken of before, though that is better known. `alone` is how it is heard by itself.
 */
export function ownFirst(
  answers: Answer[],
  around: Token[],
  own: Token[],
  alone: () => Answer[],
): Answer[] {
  const [best] = answers;
  const since = around.length + 1;
  const old = wantedBy(best?.steps ?? []);
  const isThing = (token?: Token) => !!token && (isWhat(token) || !!token.isDone);
  const isLeft = (token: Token, at: number) => isThing(token) && !best!.steps.includes(at + since);
  // Nobody has known what that was.
  const isOpen = old.some((step) => around[step] && isStrange(around[step]));
  if (!around.length || !old.length || old.some((step) => step >= since)) return answers;
  if (says(own, 'it') || !own.some(isLeft)) return answers;
  const isNamed = own.filter(({ is }) => is === 'place').length === 1 && !says(own, '.', 'instead');
  if (best!.likelihood >= UNSURE && !isOpen && !isNamed) return answers;
  const [fresh] = alone();
  const isClear = best!.likelihood < UNSURE || isOpen || (fresh?.likelihood ?? 0) >= CERTAIN;
  if (!isClear) return answers;
  const wanted = wantedBy(fresh?.steps ?? []);
  if (!fresh || fresh.likelihood < SURE || !wanted.some((step) => isThing(own[step])))
    return answers;
  const isAnew = best!.steps[0] === 'anew' && says(around, '=put', '=eat');
  const steps = fresh.steps
    .filter((step) => step !== 'anew')
    .map((step) => (typeof step === 'number' ? step + since : step));
  return [{ ...fresh, steps: isAnew ? ['anew', ...steps] : steps }, ...answers];
}
