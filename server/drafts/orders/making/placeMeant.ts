import type { Step } from '../net/listen';
import type { NamedPlace } from '../placeNames';
import { isStrange, says, type Token } from '../token';

export const isOut = ({ is, value }: Token): boolean =>
  is === 'place' && !!(value as NamedPlace).isOut;

/** The one that is such; -1 where none is, or several are. */
function onlyOne(message: Token[], since: number, isSuch: (token: Token) => boolean): number {
  const all = message.flatMap((token, at) => (at > since && isSuch(token) ? at : []));
  return all.length === 1 ? all[0]! : -1;
}

/** "A night in Porto", "two days there", "and leave out Florence": that is another trip. */
const isToSleep = (own: Token[]): boolean =>
  says(own, 'town', 'elsewhere', 'keep', 'length') ||
  (says(own, 'add') && !says(own, 'span')) ||
  own.some(({ is, value }) => (is === 'span' && value !== 1) || value === 'evening');

/** "Ayutthaya for a day", "an island, maybe": where one goes and comes back in the evening, and no other town. */
export function forDay(message: Token[], since: number): number {
  const own = message.slice(since + 1);
  const out = message.findIndex((token, at) => at > since && isOut(token));
  const place = out >= 0 ? out : onlyOne(message, since, ({ is }) => is === 'place');
  // "Include Budapest" is another town, and "a day trip to Budapest" none.
  const isForDay = says(own, 'days') || /span|kind/.test(message[place]?.by ?? '');
  if (place >= 0) return isForDay || !isToSleep(own) ? place : -1;
  if (isToSleep(own)) return -1;
  const kind = onlyOne(message, since, ({ is, isA }) => is === 'kind' && !!isA);
  return kind >= 0 ? kind : onlyOne(message, since, isStrange);
}

/**
 * "The dervishes, I heard they're amazing", "a boat trip along the coast", "swimming in a lake": what is named is
 * meant, and not a word beside it. Null where that is so already.
 */
export function meantBeside(steps: Step[], message: Token[], since: number): number | null {
  const [deed, what] = steps;
  const token = typeof what === 'number' && what > since ? message[what] : undefined;
  if (deed !== 'put' || !token) return null;
  const at = what as number;
  // "Napa or Sonoma, whichever has better wine": that is why they go there.
  const out = message.findIndex((one, turn) => turn > since && isOut(one) && !one.case);
  if (token.is === 'kind' && !token.isA && out >= 0 && !steps.includes(out)) return out;
  const place = onlyOne(message, since, ({ is, case: role }) => is === 'place' && !role);
  // In Japanese, what is to go stands before what is to come.
  if (place >= 0 && place < at && !steps.includes(place)) {
    const between = message.slice(place + 1, at);
    const isBeside =
      token.is === 'kind' && !token.isA && between.every(({ is }) => is === '-' || is === 'with');
    return isStrange(token) || isBeside ? place : null;
  }
  const kind = onlyOne(message, since, ({ is, isA }) => is === 'kind' && !!isA);
  // "Zorblat Museum" is a name.
  return isStrange(token) && !says(message.slice(since + 1), 'place') && Math.abs(kind - at) > 1
    ? kind < 0
      ? null
      : kind
    : null;
}

/** "Burano and Torcello" are both wanted, and "Sintra, all day" isn't about what stands there. */
export function withoutOthers(steps: Step[], message: Token[], since: number): Step[] {
  const own = message.slice(since + 1);
  const [deed, what, link, old] = steps;
  const isBoth =
    deed === 'put' &&
    link === 'instead' &&
    [what, old].every((one) => typeof one === 'number' && message[one]?.is === 'place') &&
    message[Math.min(what as number, old as number) + 1]?.is === 'and' &&
    !says(own, 'instead', 'rather', 'swap', 'turn', 'not', 'no');
  if (isBoth) return [deed, what!, ...steps.slice(4)];
  const put = steps.indexOf('put');
  const isDayOut =
    deed === 'drop' &&
    what === 'all' &&
    put > 0 &&
    isOut(message[steps[put + 1] as number] ?? { is: '', said: '' });
  return isDayOut && !says(own, 'drop', 'clear', 'instead') ? steps.slice(put) : steps;
}
