import type { Answer, Step } from '../net/listen';
import type { Token } from '../token';
import { noMoreThan } from './noMoreThan';
import { forDay, isOut, meantBeside, withoutOthers } from './placeMeant';

const isChanging = ({ is }: Token) => /^(?:swap|turn|move|other)$/.test(is);
const isOfTable = ({ is }: Token) => /^(?:dish|meal|tables)$/.test(is);

/** "1日目は午後からに": where nothing else is said of it, that is when the day is, and not when it is free. */
function isOnlyWhen(message: Token[]): boolean {
  const own = message.slice(message.findLastIndex(({ is }) => /^(?:[,.|]|so)$/.test(is)) + 1);
  const isWhen = ({ is }: Token) => /^(?:-|days|part|<to|put|can|want|\?\?)$/.test(is);
  return (
    own.some(({ is }) => is === 'part') && own.some(({ is }) => is === '<to') && own.every(isWhen)
  );
}

/** An answer of the net as it makes sense beside the words that it is made of. */
function meantBy(said: Step[], message: Token[]): Step[] {
  const since = message.findLastIndex(({ is }) => is === '|');
  const steps = noMoreThan(withoutOthers(said, message, since), message, since);
  const find = (isMeant: (token: Token) => boolean) =>
    message.findIndex((token, at) => at > since && isMeant(token));
  const [place, day] = [find(isOut), find(({ is }) => is === 'days')];
  // "Potsdam on Thursday" is no other town for the trip: they come back in the evening.
  const there = steps.includes('refuse towns') ? forDay(message, since) : -1;
  if (there >= 0) return ['put', there, ...(day >= 0 ? ['on', day] : [])];
  const own = meantBeside(steps, message, since);
  if (own !== null) return steps.with(1, own);
  // "To Reims for the champagne": that is why they go there.
  const [deed, what, ...others] = steps;
  const isWhy =
    typeof what === 'number' &&
    message[what]?.is === 'kind' &&
    message.slice(Math.max(0, what - 2), what).some(({ is }) => is === 'for');
  if (deed === 'put' && isWhy && place >= 0 && !steps.includes(place))
    return ['put', place, ...others];
  // "Somewhere nice for the sunset" is where one sees it, and no better restaurant.
  const isToSee = find(({ is, value }) => is === 'sun' && value === 'set') >= 0;
  if (steps.join().startsWith('eat,good') && isToSee && find(isOfTable) < 0)
    return ['put', 'sunset', ...(day >= 0 ? ['on', day] : [])];
  if (steps[0] === 'free' && isOnlyWhen(message)) return ['put', 'all', ...steps.slice(1)];
  // "Wednesday or Thursday" changes no days.
  const isEither = find(({ is }) => is === 'or') >= 0;
  if (steps[0] === 'swap' && isEither && find(isChanging) < 0) return ['ask'];
  // "A day in Toledo", and then "Segovia instead"
  const old = message.findLastIndex((token, at) => at < since && isOut(token));
  const isOther = old >= 0 && find(({ is }) => is === 'rather') >= 0;
  return isOther && steps.join() === ['put', place].join() ? [...steps, 'instead', old] : steps;
}

export const madeSensible = (answers: Answer[], message: Token[]): Answer[] =>
  answers.map((answer) => ({ ...answer, steps: meantBy(answer.steps, message) }));
