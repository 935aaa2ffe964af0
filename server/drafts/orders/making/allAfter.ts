import type { Step } from '../net/listen';
import { isSight, type Token } from '../token';

const light = /^(?:drop|after|place|kind|days|part|all|stops?|rest|want|can|[.,])$/;

/** "Leave out whatever comes after the castle on Thursday": all behind it goes, and what is before it stays. */
export function allAfter(message: Token[]): Step[] | null {
  const since = message.findLastIndex(({ is }) => is === '|');
  const comma = message.findIndex(({ is }, at) => at > since && /^[.,]$/.test(is));
  const own = message
    .map((token, at) => ({ ...token, at }))
    .slice(since + 1, comma < 0 ? undefined : comma)
    .filter(({ is }) => is !== '-');
  const drop = own.findIndex(({ is }) => is === 'drop');
  const after = own.findIndex(({ is }) => is === 'after');
  const what = own[after + 1];
  const isNamed = own.filter(isSight).length === 1 && !!what && isSight(what);
  // "Drop the park after the museum" names what goes.
  const isAll = own.slice(drop + 1, after).every(({ is }) => /^(?:all|stops?|rest)$/.test(is));
  if (drop < 0 || after < drop || !isNamed || !isAll || !own.every(({ is }) => light.test(is)))
    return null;
  const day = own.find(({ is }) => is === 'days');
  const named: Step[] = what.is === 'place' ? [what.at] : ['own', what.at];
  return ['drop', 'all', 'after', ...named, ...(day ? (['on', day.at] as Step[]) : [])];
}
