import type { Answer, Step } from './net/listen';
import { ends, isSight, isWhat, says, type Token } from './token';

const isBack = ({ steps }: Answer): boolean => steps.join() === 'undo';

const notBack = (answers: Answer[]): Answer[] =>
  answers.map((answer) => (isBack(answer) ? { ...answer, steps: [] } : answer));

/** "Put it back, but make it short": that isn't all that is wanted. */
function backAndMore(answers: Answer[], own: Token[]): Answer[] {
  const [best] = answers;
  const more = answers.find(({ steps }) => steps[0] === 'undo' && steps.length > 1);
  const since = own.findIndex(({ is }) => is === 'but' || is === 'and');
  const isMore = since >= 0 && says(own.slice(0, since), 'undo');
  return best && more && isMore && isBack(best)
    ? [{ ...more, likelihood: more.likelihood + best.likelihood }]
    : answers;
}

/** "If that's a whole day, we'd rather not" */
function ratherNot(answers: Answer[], around: Token[], own: Token[]): Answer[] {
  const words = own.filter(({ is }) => is !== '-' && !ends.includes(is));
  const [rather, not] = words.slice(-2);
  const isMeant = rather?.is === 'rather' && not?.is === 'not' && !own.some(isWhat);
  return isMeant && says(around, '=put', '=eat') ? [{ steps: ['undo'], likelihood: 1 }] : answers;
}

const denying = ['undo', 'keep', 'no', 'not', 'correct', 'drop'];

const daySaid = (own: Token[]): Token | undefined => {
  const [day, ...more] = own.filter(({ is }) => is === 'days');
  return more.length ? undefined : day;
};

/**
 * "Potsdam on Saturday", and then "no, our flight's then. Back to Friday": it is to be on that day. With "right, leave it on
 * Saturday", it stays.
 */
function onDaySaid(answers: Answer[], around: Token[], own: Token[]): Answer | undefined {
  const day = daySaid(own);
  const isSame = ({ is, value }: Token) => is === 'days' && `${value}` === `${day?.value}`;
  if (!day || !says(around, '=put') || says(own, 'undo', 'tell')) return undefined;
  if (around.some(isSame))
    return says(own, 'keep') && !says(own, 'no', 'not') ? { steps: [], likelihood: 1 } : undefined;
  const at = around.length + 1 + own.indexOf(day);
  const isThen = ({ steps }: Answer) =>
    steps.slice(0, 2).join() === 'anew,put' && steps.at(-1) === at;
  return says(own, 'keep', 'praise') ? undefined : answers.find(isThen);
}

/** "The hill on Saturday", and then "Sunday's better", when they are home again by then */
function onNoDay(around: Token[], own: Token[]): Step[] | null {
  const day = own.findIndex(({ is }) => is === 'date' || is === 'beyond');
  const what = around.findIndex(isWhat);
  const isMeant = says(around, '=put') && says(own, 'rather', 'want') && !own.some(isWhat);
  return day >= 0 && what >= 0 && isMeant && !says(own, 'undo', 'drop')
    ? ['anew', 'put', what, 'on', around.length + 1 + day]
    : null;
}

/** "Monday off", and then "no, the castle was meant for Tuesday": that is about the castle, and Monday stays so. */
function ofOther([best]: Answer[], around: Token[], own: Token[]): Step[] | null {
  const [what, ...more] = own.filter(isSight);
  const day = daySaid(own);
  const isSame = ({ is, value }: Token) =>
    is === what?.is && JSON.stringify(value) === JSON.stringify(what.value);
  const isMeant = what && day && !more.length && !says(own, 'undo', 'keep', 'drop');
  const stepOf = (one: Token) => around.length + 1 + own.indexOf(one);
  const isMissed = best && (isBack(best) || best.steps[0] === 'anew');
  return isMeant && isMissed && !best.steps.includes(stepOf(what)) && !around.some(isSame)
    ? ['put', stepOf(what), 'on', stepOf(day)]
    : null;
}

/** "That's a heavy day, so nothing after it", "remember, we're vegetarians": nobody who says so takes anything back. */
export function notTakenBack(
  all: Answer[],
  around: Token[],
  own: Token[],
  isProposed?: boolean,
): Answer[] {
  const answers = ratherNot(backAndMore(all, own), around, own);
  // "The opera before that, if it fits", and then "if not, forget it"
  if (own.find(({ is }) => is !== '-')?.is === 'if' && !own.some(isWhat)) return notBack(answers);
  // "Which museum do you mean?", and then "no, leave it where it is"
  if (isProposed && says(own, 'keep') && !says(own, 'undo')) return notBack(answers);
  const other = ofOther(answers, around, own);
  if (other) return [{ steps: other, likelihood: 1 }];
  if (answers[0]?.steps.join() !== 'undo') return answers;
  const then = onDaySaid(answers, around, own);
  if (then) return [{ ...then, likelihood: 1 }];
  const elsewhen = onNoDay(around, own);
  if (elsewhen) return [{ steps: elsewhen, likelihood: 1 }];
  if (says(own, ...denying)) return answers;
  const free = answers.find(({ steps }) => steps.find((step) => step !== 'anew') === 'free');
  if (says(own, 'free') && free) return [{ ...free, likelihood: 1 }];
  return says(own, 'dish') ? [{ steps: [], likelihood: 1 }] : answers;
}
