import type { Answer, Step } from './net/listen';
import { deedsOf } from './staysAfterAll';
import { moreNotAnew, onlyThere, stillSo } from './stillSo';
import { ends, says, type Token } from './token';
import { turnedRound } from './turnedRound';

/** What steps say, wherever that stands. */
const toldIn = (steps: Step[], message: Token[]): string =>
  steps
    .filter((step) => step !== 'anew')
    .map((step) => (typeof step === 'number' ? JSON.stringify(message[step]?.value) : step))
    .join();

/** So likely, "undo" is more than a slip. */
const SOME = 0.1;

/** "No lunch on Friday", and then "actually, we do need lunch on Friday": nobody corrects something to what it was. */
function notTheSame(answers: Answer[], message: Token[], around: Token[]): Answer[] {
  const [best] = answers;
  const undo = answers.find(({ steps }) => steps.join() === 'undo');
  const last = around.map(({ is }, at): Step => (is.startsWith('=') ? is.slice(1) : at));
  const isSame = best?.steps[0] === 'anew' && toldIn(best.steps, message) === toldIn(last, message);
  if (!isSame) return answers;
  if (undo && undo.likelihood >= SOME)
    return [{ ...undo, likelihood: undo.likelihood + best.likelihood }];
  // "Perfect, put it in then, on Tuesday" says it once more.
  const isAgreed = says(message.slice(around.length), 'praise', 'thanks', 'can');
  return isAgreed ? [{ ...best, steps: [] }] : answers;
}

/** "No, leave the square", and then "but go there in the evening": that isn't about what is still to go. */
function aboutKept(answers: Answer[], around: Token[]): Answer[] {
  const [keep, gone] = ['=keep', '=drop'].map((deed) => around.findIndex(({ is }) => is === deed));
  if (keep! <= gone! || gone! < 0) return answers;
  const isOut = (step: Step) => typeof step === 'number' && step > gone! && step < keep!;
  return answers.map((answer) =>
    answer.steps[0] === 'put' || answer.steps[0] === 'stay'
      ? { ...answer, steps: answer.steps.map((step) => (isOut(step) ? keep! + 1 : step)) }
      : answer,
  );
}

/** "Put everything else back": nobody who says so wants it to go. */
function backNotOut(answers: Answer[], own: Token[]): Answer[] {
  if (!says(own, 'undo') || says(own, 'drop', 'no', 'only')) return answers;
  const isOut = ([deed, what]: Step[]) => deed === 'drop' && what === 'all';
  return answers.map((answer) => {
    const deeds = deedsOf(answer.steps);
    if (!deeds.some(isOut)) return answer;
    return {
      ...answer,
      steps: deeds.flatMap((steps): Step[] => (isOut(steps) ? ['undo'] : steps)),
    };
  });
}

const placing = 'put add see move instead rather want swap turn other'.split(' ');

/** "Take the cemetery out! And the opera, too": nobody who says so wants the one in place of the other. */
function outNotIn(answers: Answer[], own: Token[]): Answer[] {
  if (!says(own, 'drop') || says(own, ...placing)) return answers;
  const isIn = (steps: Step[]) => steps[0] === 'put' && steps.includes('instead');
  return answers.map((answer) => {
    const deeds = deedsOf(answer.steps);
    if (!deeds.some(isIn)) return answer;
    const out = (steps: Step[]): Step[] => [
      'drop',
      ...steps.filter((one) => typeof one === 'number'),
    ];
    return { ...answer, steps: deeds.flatMap((steps) => (isIn(steps) ? out(steps) : steps)) };
  });
}

const agreeing = 'can add put it praise thanks want see so then also'.split(' ');

/** "OK, put it in", when that has just been done: who agrees takes nothing back. */
function agreedNotBack(answers: Answer[], own: Token[]): Answer[] {
  const isAgreed =
    says(own, 'add', 'put') &&
    own.every(({ is }) => is === '-' || ends.includes(is) || agreeing.includes(is));
  const isBack = ({ steps }: Answer) => isAgreed && steps.join() === 'undo';
  return answers.map((answer) => (isBack(answer) ? { ...answer, steps: [] } : answer));
}

/** What the answers to a message can mean that goes on from another. */
export function goingOn(answers: Answer[], message: Token[], around: Token[], own: Token[]) {
  if (!around.length) return answers;
  const changed = aboutKept(notTheSame(answers, message, around), around);
  const wanted = agreedNotBack(outNotIn(backNotOut(changed, own), own), own);
  const meant = moreNotAnew(onlyThere(wanted, message), own);
  return turnedRound(stillSo(meant, around, own), around, own);
}
