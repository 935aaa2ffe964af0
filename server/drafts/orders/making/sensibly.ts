import type { Answer, Step } from '../net/listen';
import type { NamedPlace } from '../placeNames';
import type { Token } from '../token';

const isOut = ({ is, value }: Token) => is === 'place' && !!(value as NamedPlace).isOut;
const isChanging = ({ is }: Token) => /^(?:swap|turn|move|other)$/.test(is);
const isOfTable = ({ is }: Token) => /^(?:dish|meal|tables)$/.test(is);

/** An answer of the net as it makes sense beside the words that it is made of. */
function meantBy(steps: Step[], message: Token[]): Step[] {
  const since = message.findLastIndex(({ is }) => is === '|');
  const find = (isMeant: (token: Token) => boolean) =>
    message.findIndex((token, at) => at > since && isMeant(token));
  const [place, day] = [find(isOut), find(({ is }) => is === 'days')];
  // "Potsdam on Thursday" is no other town for the trip: they come back in the evening.
  const isForDay = day >= 0 || /span|kind/.test(message[place]?.by ?? '');
  if (steps.includes('refuse towns') && place >= 0 && isForDay)
    return ['put', place, ...(day >= 0 ? ['on', day] : [])];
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
