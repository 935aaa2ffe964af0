import type { Step } from '../net/listen';
import type { What } from '../order';
import { isSight, says, type Token } from '../token';

/**
 * "Enough churches, only the cathedral in Florence", "two museums are too many, leave only the Prado": all of them but that
 * one, which nobody wants to go.
 */
function onlyThat(steps: Step[], message: Token[], since: number): Step[] {
  const find = (isMeant: (token: Token) => boolean, from = since) =>
    message.findIndex((token, at) => at > from && isMeant(token));
  const only = find(({ is }) => is === 'only');
  const kept = only < 0 ? -1 : find(({ is }) => is !== '-', only);
  const all = find(({ is }) => is === 'kinds' || is === 'pick');
  const isMeant = kept >= 0 && isSight(message[kept]!) && all >= 0 && all < only;
  if (steps[0] !== 'drop' || !isMeant || steps.includes('but')) return steps;
  const on = steps.indexOf('on');
  const town = find(({ is }) => is === 'town');
  const where: Step[] = on >= 0 ? steps.slice(on) : town >= 0 ? ['on', town] : [];
  return ['drop', all, 'but', kept, ...where];
}

/** "Eine Kirche reicht, die anderen raus": all of them but one, whichever that is. */
function onlyOneOf(steps: Step[], message: Token[], since: number): Step[] {
  const only = message.findIndex(({ is }, at) => at > since && is === 'only');
  const one = message.findLastIndex(({ is }, at) => at < only && is !== '-');
  const { is, isA } = message[one] ?? {};
  const on = steps.indexOf('on');
  return steps[0] === 'drop' && one > since && is === 'kind' && isA
    ? ['drop', 'all', 'but', 'one', one, ...(on < 0 ? [] : steps.slice(on))]
    : steps;
}

/** "Skip the tower, the Skytree is enough": that stays, and the other one goes. */
function enoughStays(steps: Step[], message: Token[], since: number): Step[] {
  const only = message.findIndex(({ is }, at) => at > since && is === 'only');
  const kept = message.findLastIndex(({ is }, at) => at < only && is !== '-');
  const sights = message.flatMap((one, at) => (at > since && isSight(one) ? at : []));
  const [old, ...more] = sights.filter((at) => at !== kept);
  const isMeant = steps[0] === 'drop' && steps.includes(kept) && sights.includes(kept);
  if (!isMeant || old === undefined || more.length || old > kept || steps.includes('but'))
    return steps;
  return ['drop', ...(message[old]!.is === 'kind' ? ['own'] : []), old];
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

/** "More beach and fewer churches", "all those churches are too much, fewer please": one of them goes, and not all. */
function fewer(steps: Step[], message: Token[], since: number): Step[] {
  const own = message.slice(since + 1);
  const isLess = says(own, 'less') && says(own, 'busy') && !says(own, 'drop', 'no', 'clear');
  return steps.flatMap((step, at): Step[] => {
    if (typeof step !== 'number' || steps[at - 1] !== 'drop') return [step];
    const before = message.slice(0, step).findLast(({ is }) => is !== '-');
    const isFewer = isLess || before?.is === 'less';
    return isFewer && message[step]?.is === 'kinds' ? ['one', step] : [step];
  });
}

/**
 * "저녁 말고는 아무것도", "just dinner on Wednesday", "Sunday free except for the park": that isn't an evening or a day off,
 * but all there is to be on that day.
 */
function nothingBut(steps: Step[], message: Token[], since: number): Step[] {
  const on = steps.indexOf('on');
  if (steps[0] !== 'free' || on < 0) return steps;
  const said = message.map((token, at) => ({ ...token, at })).filter(({ is }) => is !== '-');
  const but = said.findIndex(({ is, at }) => at > since && is === '<except');
  const only = said.findIndex(({ is, at }) => at > since && is === 'only');
  const kept = said[but - 1] ?? (only < 0 ? undefined : said[only + 1]);
  const day = steps.slice(on, on + 2);
  if (kept?.is === 'meal') return ['drop', 'all', 'but', kept.value as string, ...day];
  const keep = steps.indexOf('keep');
  const what = steps.slice(keep + 1).filter((step) => typeof step === 'number');
  const isDay = on === 1 && keep === 3 && isSight(message[what[0]!] ?? { is: '', said: '' });
  return isDay
    ? ['drop', 'all', 'but', ...steps.slice(4).filter((step) => step === 'own'), what[0]!, ...day]
    : steps;
}

/** "Two museums on Friday are a lot, can one go to another day?": there it goes, and not away. */
function toOtherDay(steps: Step[], message: Token[], since: number): Step[] {
  const own = message.slice(since + 1);
  const find = (isMeant: (token: Token) => boolean) =>
    message.findIndex((token, at) => at > since && isMeant(token));
  const [some, day] = [find(({ is }) => is === 'pick'), find(({ is }) => is === 'days')];
  const isOther = own.some(
    ({ is }, at) => is === 'anew' || (is === 'span' && own[at + 1]?.is === 'more'),
  );
  const isMeant = /^(?:put|drop)$/.test(`${steps[0]}`) && steps.includes(some) && isOther;
  return isMeant && day >= 0 && !says(own, 'drop', 'no', 'not', 'clear')
    ? ['put', some, 'on', 'not', day]
    : steps;
}

/** "Sunday's a bit of a mess, could you take two things out": both go, and not only one. */
function severalLess(steps: Step[], message: Token[], since: number): Step[] {
  const some = message.findIndex(({ is, value }, at) => {
    const [one] = at > since && is === 'pick' ? (value as What[]) : [];
    return typeof one === 'object' && 'kind' in one && one.kind === 'stop' && (one.count ?? 0) > 1;
  });
  const isOut = some >= 0 && says(message.slice(since + 1), 'drop', 'out');
  return isOut && steps[0] === 'ease calm' && steps[1] === 'on'
    ? ['drop', some, ...steps.slice(1)]
    : steps;
}

/** An answer to who wants no more of something than that. */
export const noMoreThan = (steps: Step[], message: Token[], since: number): Step[] =>
  [toOtherDay, severalLess, nothingBut, fewer, onlyThat, onlyOneOf, enoughStays, notLonger].reduce(
    (now, meant) => meant(now, message, since),
    steps,
  );
