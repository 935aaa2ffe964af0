import type { Step } from '../net/listen';
import { isSight, says, type Token } from '../token';

/** "Enough churches, only the cathedral in Florence": all of them but that one, which nobody wants to go. */
function onlyThat(steps: Step[], message: Token[], since: number): Step[] {
  const find = (isMeant: (token: Token) => boolean, from = since) =>
    message.findIndex((token, at) => at > from && isMeant(token));
  const only = find(({ is }) => is === 'only');
  const kept = only < 0 ? -1 : find(({ is }) => is !== '-', only);
  const all = find(({ is }) => is === 'kinds');
  const isMeant = kept >= 0 && isSight(message[kept]!) && all >= 0 && all < only;
  if (steps[0] !== 'drop' || !isMeant || steps.includes('but')) return steps;
  const on = steps.indexOf('on');
  const town = find(({ is }) => is === 'town');
  const where: Step[] = on >= 0 ? steps.slice(on) : town >= 0 ? ['on', town] : [];
  return ['drop', all, 'but', kept, ...where];
}

/** "I'm not staying longer than an hour": that is all the time for it. */
function notLonger(steps: Step[], message: Token[], since: number): Step[] {
  const length = message.findIndex(
    ({ is }, at) => at > since && (is === 'length' || is === 'minutes'),
  );
  const longer = steps.indexOf('later');
  const isMeant = steps[0] === 'stay' && longer > 0 && length >= 0;
  return isMeant && says(message.slice(since + 1), 'not')
    ? ['stay', ...steps.slice(1, longer), 'for', length]
    : steps;
}

/** "More beach and fewer churches": one of them goes, and not all. */
const fewer = (steps: Step[], message: Token[]): Step[] =>
  steps.flatMap((step, at): Step[] => {
    if (typeof step !== 'number' || steps[at - 1] !== 'drop') return [step];
    const before = message.slice(0, step).findLast(({ is }) => is !== '-');
    return before?.is === 'less' && message[step]?.is === 'kinds' ? ['one', step] : [step];
  });

/** An answer to who wants no more of something than that. */
export const noMoreThan = (steps: Step[], message: Token[], since: number): Step[] =>
  notLonger(onlyThat(fewer(steps, message), message, since), message, since);
