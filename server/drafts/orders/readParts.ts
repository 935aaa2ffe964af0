import { isContrast, isAside, isQuestion, isRepeated, says } from './asides';
import { inTown } from './dayMarks';
import type { Ask, Days, Part } from './order';
import { orderOf, type Made } from './orderOf';
import type { SeenPlan } from './seenPlan';
import { isMark, isStrange, isWhat, type Token } from './token';

/** What a message says beside its orders. */
export interface Told {
  days: Days;
  part?: Part;
  /** Days that are fine as they are. */
  praised: number[];
}

/** The orders of a message, or what keeps it from being read. */
export type Found = { made: Made[]; told: Told } | { ask: Ask };

/** More parts than these make no order together. */
const mostParts = 4;

const valueOf = <T>(part: Token[], type: string) =>
  part.find(({ is }) => is === type)?.value as T | undefined;
interface Counted {
  kind?: string;
  count?: number;
}

const isNamed = (token: Token) => isWhat(token) && !token.case;
const isOtherWhat = (token: Token) => isNamed(token) && token.is !== 'tables';
const leavingOut = ['drop', 'no', 'clear'];
const doing = [...leavingOut, 'free', 'ease', 'swap'];

/** "Three museums are too many, drop one" is about museums, however many they are. */
function uncounted(token: Token): Token {
  const [{ kind, count } = {}] = (token.is === 'pick' ? token.value : []) as Counted[];
  return count ? { ...token, is: 'kinds', value: kind } : token;
}

/** What "it" stands for. */
function antecedent(last: Token[]): Token[] {
  const named = last.filter(isNamed);
  const known = named.length ? named : last.filter(isWhat);
  return known.map((token) => uncounted({ ...token, case: undefined }));
}

/** Verbs count for the next part as well: "no museum on Monday and… church on Tuesday", "start later, … at ten". */
function withVerbs(own: Token[], last: Token[], plan: SeenPlan): Made | null {
  if (!own.every((token) => isMark(token) || token.is === 'and')) return null;
  const isList = own[0]?.is === 'and' && says(own, 'days') && !says(own, 'hour', 'part');
  const isHour = own.every(({ is }) => is === 'hour');
  const verbs = last.filter(({ is }) =>
    (isList ? leavingOut : isHour ? ['begin', 'end'] : []).includes(is),
  );
  return verbs.length ? orderOf([...verbs, ...own], plan) : null;
}

/** "Keep the morning free for packing": why it is asked for may stand in the same part. */
function withoutTelling(own: Token[], plan: SeenPlan): Made | null {
  if (!says(own, 'tell') || !says(own, ...doing)) return null;
  return orderOf(
    own.filter(({ is }) => is !== 'tell'),
    plan,
  );
}

/** The order of one part, which may go on from the last one. */
function orderAfter(own: Token[], last: Token[], plan: SeenPlan, isFirst: boolean): Made | null {
  const what = antecedent(last);
  // "Lunch at one, and at eight in the evening" is about another meal.
  const isOther = says(what, 'meal') && says(own, 'part');
  const isOpen = !own.some(isNamed) && (says(own, 'it') || !own.some(isWhat));
  const days = isFirst && !says(own, 'days') ? last.filter(({ is }) => is === 'days') : [];
  const longer =
    what.length && isOpen && !isOther ? orderOf([...what, ...days, ...own], plan) : null;
  // "It", "find something cheaper" and "at nine on Tuesday" go on with what was named before.
  if (longer && (says(own, 'it') || !own.some(isMark))) return longer;
  return withVerbs(own, last, plan) ?? orderOf(own, plan) ?? longer;
}

/** "Dinner on Monday, something cheaper please" */
function withTopic(part: Token[], next: Token[] | undefined, plan: SeenPlan): Made | null {
  const isTopic = part.every(({ is }) => ['meal', 'days', 'tables'].includes(is));
  if (!isTopic || !says(part, 'meal') || !next || next.some(isOtherWhat)) return null;
  const made = orderOf([...part, ...next], plan);
  return made && made.order.do !== 'put' ? made : null;
}

/** Reads the parts of a message one after the other, each by itself where it can be. */
export function readParts(parts: Token[][], before: Token[], plan: SeenPlan): Found {
  let ask: Ask | null = null;
  const told: Told = { days: null, praised: [] };
  const unreadable = new Set<number>();

  function made(from: number, last: Token[]): Made[] | null {
    const part = parts[from];
    if (!part) return [];
    // What can't be read once isn't tried again behind every other way to read what stands before it.
    if (unreadable.has(from)) return null;
    const found = madeOf(part, from, last);
    if (!found) unreadable.add(from);
    return found;
  }

  function madeOf(part: Token[], from: number, last: Token[]): Made[] | null {
    const isAfter = last.some(isWhat);
    if (
      isQuestion(part) ||
      (isAfter && isContrast(part) && (!says(part, 'days') || says(last, 'days'))) ||
      (from > 0 && isAfter && isRepeated(part))
    )
      return made(from + 1, last);
    const topic = withTopic(part, parts[from + 1], plan);
    const afterTopic = topic && made(from + 2, parts[from + 1]!);
    if (afterTopic) return [topic, ...afterTopic];
    for (let to = from + 1; to <= Math.min(parts.length, from + mostParts); to += 1) {
      const own = parts.slice(from, to).flat();
      const next = parts[to];
      // "Not the castle but the tower" is one order.
      const isHalf = own.every((one) => one.case === 'not') && !!next?.some(isWhat);
      const order = isHalf ? null : orderAfter(own, last, plan, from === 0);
      const rest = order && made(to, own);
      if (rest) return [order, ...rest];
      // "Dinner at eight and lunch" isn't both at eight.
      if (own.some(isNamed) && next?.some(isNamed)) break;
    }
    const order = withoutTelling(part, plan);
    const after = order && made(from + 1, part);
    if (after) return [order, ...after];
    if (!isAside(part, parts[from + 1])) {
      const word = part.find(isStrange);
      ask ??= word ? { about: 'word', said: word.said } : { about: 'what' };
      return null;
    }
    hear(part);
    return made(from + 1, part);
  }

  /** An aside gives its day to what has none. */
  function hear(part: Token[]) {
    const town = valueOf<string>(part, 'town');
    const days = valueOf<number[]>(part, 'days') ?? (town ? inTown(plan, town) : null);
    if (says(part, 'praise')) told.praised.push(...(days ?? []));
    else if (days) Object.assign(told, { days, part: valueOf<Part>(part, 'part') });
  }

  const found = made(0, before);
  return found ? { made: found, told } : { ask: ask! };
}
