import type { Step } from '../../server/changes/read/net/listen';
import type { What } from '../../server/changes/order';
import type { NamedPlace } from '../../server/changes/read/words/placeNames';
import { mealOf, stopsOn } from '../../server/changes/read/seenPlan';
import type { Token } from '../../server/changes/read/tokens/token';
import { daysIn, type Message } from './daysIn';
import { isUsual, kindNamed, looksOf, type Look, type Looks } from './looks';
import { piecesOf, type Piece } from './notation';

/** The word that looks so: rather one of the message itself, and one that nothing else was found at. */
function find({ known, guessed = [] }: Looks, { words, start }: Message, found: Step[]) {
  const places = [...words.keys()];
  const order = [...places.slice(start), ...places.slice(0, start)];
  for (const look of [...known, ...guessed]) {
    const all = order.filter((at) => look(words[at]!));
    const free = all.find((at) => !found.includes(at));
    if (free !== undefined) return free;
    if (all.length && known.includes(look)) return all[0];
  }
  return undefined;
}

/** "A museum" is one of several, and "the museum" that of the plan. */
function which(name: string, { is, value }: Token): Step[] {
  const isOne = name.startsWith('1 ');
  if (is === 'pick') {
    const [first] = value as What[];
    const isCounted = typeof first === 'object' && 'count' in first && first.count === 1;
    return isOne && !isCounted ? ['one'] : [];
  }
  if (is !== 'kind' && is !== 'kinds') return [];
  if (isOne) return ['one'];
  return is === 'kind' && !kindNamed(name) ? ['own'] : [];
}

/** "Something less on Monday", "the last one" and "the second" name no stop. */
function anyStop(name: string, message: Message): Step[] | null {
  if (kindNamed(name) !== 'stop') return null;
  const nth = Number(/^#(-?\d+) /.exec(name)?.[1] ?? 0);
  if (!nth) return name.startsWith('1 ') ? ['one', 'stop'] : ['stop'];
  if (Math.abs(nth) === 1) return ['stop', nth > 0 ? 'first' : 'last'];
  const isCount: Look = ({ is, value }) => ['ordinal', 'figure'].includes(is) && value === nth;
  const at = find({ known: [isCount] }, message, []);
  return at === undefined ? null : [at, 'stop'];
}

/** A piece of an order as steps; null where the message doesn't have it. */
function stepsOfPiece(piece: Piece, message: Message, found: Step[], what?: string): Step[] | null {
  if (typeof piece === 'string') return [piece];
  if ('days' in piece) {
    const days = daysIn(piece.days, message, what);
    return days.length ? ['on', ...days] : [];
  }
  const at = find(looksOf(piece, message.plan), message, found);
  if ('shift' in piece) {
    if (at === undefined) return isUsual(piece.shift) ? [] : null;
    return piece.behind ? [piece.behind, at] : [at];
  }
  if (at === undefined) return 'what' in piece ? anyStop(piece.what, message) : null;
  if (!('what' in piece)) return [at];
  // "The museums" are several that the order names.
  if (message.words[at]!.is === 'kinds' && found.at(-1) === at) return [];
  return [...which(piece.what, message.words[at]!), at];
}

/** "Swap Monday's dinner with Tuesday's" names none of the two restaurants. */
function mealSwapped(order: string, message: Message): string {
  const { words, plan } = message;
  const names = /^swap (.+) \+ (.+?)(?: on [\d,]+)?$/.exec(order)?.slice(1) ?? [];
  const tables = stopsOn(plan, null).filter(
    ({ stop }) => names.includes(stop.name) && stop.kinds.includes('table'),
  );
  const isNamed = words.some(
    ({ is, value }) => is === 'place' && names.includes((value as NamedPlace).name),
  );
  const [one, other] = tables;
  if (!one || !other || one.day === other.day || isNamed) return order;
  const isSaid = daysIn([one.day, other.day], message).length > 0;
  return isSaid ? `swap ${mealOf(one.stop)} on ${one.day + 1},${other.day + 1}` : order;
}

/** "Some rest after the museum" is half an hour or a whole one. */
const isBreak = (piece: Piece) =>
  typeof piece === 'object' && 'length' in piece && isUsual(piece.length);

/** "Coffee at four, for an hour": nobody says when that ends. */
function lengthUntil(to: Piece, before: Piece[], message: Message): Step | undefined {
  const from = before.findLast((one) => typeof one === 'object' && 'hour' in one);
  if (typeof to !== 'object' || !('hour' in to) || typeof from !== 'object' || !('hour' in from))
    return undefined;
  const isLong: Look = ({ is, value }) => is === 'length' && value === to.hour - from.hour;
  return find({ known: [isLong] }, message, []);
}

/** The steps of an order in the words of its message; null where something of it isn't said there. */
export function stepsOf(orders: string[], message: Message): Step[] | null {
  const steps: Step[] = [];
  for (const order of orders) {
    const pieces = piecesOf(mealSwapped(order, message));
    const [what] = pieces.flatMap((one) =>
      typeof one === 'object' && 'what' in one ? [one.what] : [],
    );
    for (const [at, piece] of pieces.entries()) {
      const own = stepsOfPiece(piece, message, steps, what);
      if (own) steps.push(...own);
      else if (pieces[0] === 'free' && isBreak(piece)) steps.splice(-1, 1, 'while');
      else {
        const length =
          steps.at(-1) === 'to' ? lengthUntil(piece, pieces.slice(0, at), message) : undefined;
        if (length === undefined) return null;
        steps.splice(-1, 1, 'for', length);
      }
    }
  }
  return steps;
}
