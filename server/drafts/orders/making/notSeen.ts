import type { Step } from '../net/listen';
import { isSight, type Token } from '../token';

/** Beside these, something else is said of it. */
const light = /^(?:place|kinds?|days|we|they|want|rather|no|not|see|[.,])$/;

/** Beside these, all that is said of a sight is that it shall go, and why. */
const remarks = /^(?:place|kind|drop|no|correct|tell|dear|also|we|they|it|is|because|busy|so)$/;

/** "环球影城不想去，太贵了", "das Schloss brauchen wir nicht": nobody who says so wants to go there. */
function isOnlyOut(own: Token[]): boolean {
  const [what, ...more] = own.filter(isSight);
  // "No, the castle" speaks of another one.
  // "No, I meant the castle" wants it, and "the castle? Actually, no" doesn't.
  const there = own.findIndex((one) => one === what);
  const outs = own.filter(
    ({ is }, at) => is === 'drop' || (at > 0 && is === 'no') || (at > there && is === 'correct'),
  );
  return (
    !!what &&
    !what.isA &&
    !more.length &&
    outs.length > 0 &&
    own.every(({ is }) => remarks.test(is))
  );
}

/**
 * "I'd rather not go to Dachau", "ins Schloss möchten wir lieber nicht", "no markets on Tuesday": that goes, or doesn't
 * come. Null where more is said than that.
 */
export function notSeen(message: Token[]): Step[] | null {
  const since = message.findLastIndex(({ is }) => is === '|');
  const own = message.slice(since + 1).filter(({ is }) => is !== '-' && !/^[.,]$/.test(is));
  const [what, ...more] = own.filter(isSight);
  if (isOnlyOut(own)) return ['drop', message.indexOf(what!)];
  const [place, no] = [own.indexOf(what!), own.findIndex(({ is }) => is === 'not')];
  if (!what || more.length || !own.every(({ is }) => light.test(is))) return null;
  // "No markets on Tuesday", "nicht schon wieder ein Museum"
  const isNone =
    place === 1 &&
    (what.is === 'kinds'
      ? own[0]!.is === 'no'
      : what.is === 'kind' && !!what.isA && own[0]!.is === 'not');
  const isBefore = no >= 0 && own[no + 1]?.is === 'see' && place === no + 2;
  const isBehind = no > place && no === own.length - 1 && own[no - 1]?.is === 'rather';
  const day = message.findIndex(({ is }, at) => at > since && is === 'days');
  const there = message.indexOf(what);
  if (isNone) return ['drop', there, ...(day < 0 ? [] : ['on', day])];
  if (!isBefore && !isBehind) return null;
  // "We'd rather not do the castle on the first day": another one will do.
  return day < 0 ? ['drop', there] : ['put', there, 'on', 'not', day];
}
