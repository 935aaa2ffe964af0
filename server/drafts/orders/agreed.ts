import type { Answer } from './net/listen';
import { ends, says, type Token } from './token';

const light = ['-', 'it', 'keep', 'see', 'one', 'stop'];
const agreeing = 'can add put it praise thanks want see so then also'.split(' ');

/** "There's Calton Hill", and then "the first one": that says nothing of when. */
export function firstOfNone(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const [one, ...more] = own.filter(({ is }) => !ends.includes(is) && !light.includes(is));
  const isOnly = one?.is === 'edge' && !more.length && !around.some(({ is }) => is.startsWith('='));
  return isOnly ? [{ likelihood: 1, steps: [] }] : answers;
}

/** "Is the hill steep?", and then "keep it in": there is nothing yet that could be undone. */
export function keptAsIs(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const [best, next, ...more] = answers;
  const isKept = best?.steps[0] === 'keep' && next?.steps.join() === 'undo';
  if (around.some(({ is }) => is.startsWith('='))) return answers;
  // "If it rains, could we see the palace?", and then "no, leave it for now"
  const isBack = ({ steps }: Answer) => steps.join() === 'undo';
  if (says(own, 'keep') && says(own, 'it') && !says(own, 'undo') && answers.some(isBack))
    return answers.map((answer) => (isBack(answer) ? { ...answer, steps: [] } : answer));
  // "Fine, keep that in, then"
  const isLight = ({ is }: Token) => [...agreeing, ...ends, 'keep', 'days', '-'].includes(is);
  const isAgreed = says(own, 'keep') && says(own, 'it') && own.every(isLight);
  if (isAgreed) return [{ likelihood: 1, steps: [] }];
  return isKept ? [{ ...best, likelihood: best.likelihood + next.likelihood }, ...more] : answers;
}

/** "OK, put it in", when that has just been done: who agrees takes nothing back. */
export function agreedNotBack(answers: Answer[], own: Token[]): Answer[] {
  const isAgreed =
    says(own, 'add', 'put', 'see') &&
    own.every(({ is }) => is === '-' || ends.includes(is) || agreeing.includes(is));
  const isBack = ({ steps }: Answer) => isAgreed && steps.join() === 'undo';
  return answers.map((answer) => (isBack(answer) ? { ...answer, steps: [] } : answer));
}
