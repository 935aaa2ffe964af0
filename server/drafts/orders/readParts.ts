import {
  isContrast,
  isAside,
  isInsteadOf,
  isLimit,
  isOnlyRest,
  isOtherDish,
  isPurpose,
  isQuestion,
  isRepeated,
  says,
} from './asides';
import { inTown } from './dayMarks';
import type { Ask, Days, Meal, Part } from './order';
import { orderOf, type Made } from './orderOf';
import type { SeenPlan } from './seenPlan';
import { isMark, isSameUse, isStrange, isWhat, times, type Token } from './token';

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

/** "We eat with friends on Friday night" */
const partOf = (part: Token[]): Part | undefined =>
  valueOf<Meal>(part, 'meal') === 'dinner' ? 'evening' : undefined;

const isNamed = (token: Token) => isWhat(token) && !token.case;
const isOtherWhat = (token: Token) => isNamed(token) && token.is !== 'tables';
const leavingOut = ['drop', 'no', 'clear'];
const more = ['and', 'also', 'but', ','];
/** What an order can begin with. */
const starting = 'put add see move drop no swap turn keep clear can meal days'.split(' ');
const doing = [...leavingOut, 'free', 'ease', 'swap', 'walk'];

/** "Three museums are too many, drop one" is about museums, however many they are. */
function uncounted(token: Token): Token {
  const [{ kind, count } = {}] = (token.is === 'pick' ? token.value : []) as Counted[];
  return count ? { ...token, is: 'kinds', value: kind } : token;
}

const isOnlyDay = (part: Token[]) =>
  says(part, 'days') && part.every(({ is }) => ['days', 'part', '??'].includes(is));

/** What "it" stands for. */
function antecedent(last: Token[]): Token[] {
  const named = last.filter(isNamed);
  // "We'd like seafood, a bit later please"
  const dish = last.find(({ is }) => is === 'dish');
  const whats = last.filter(isWhat);
  const known = named.length
    ? named
    : dish && !whats.length
      ? [{ is: 'meal', value: 'dinner', said: dish.said }]
      : whats;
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

/** "The cathedral too", "and Tuesday as well": the same with another mark. */
function withAlso(own: Token[], last: Token[], plan: SeenPlan): Made | null {
  const marks = own.filter(isMark);
  const isMore = says(own, 'also') && own.every((one) => isMark(one) || more.includes(one.is));
  if (!isMore || !marks.length) return null;
  const kept = last.filter((one) => !marks.some((mark) => isSameUse(one, mark)));
  return orderOf([...kept, ...marks], plan);
}

/** "Drop the castle move dinner to eight" */
function twoIn(part: Token[], plan: SeenPlan): [Made, Made] | null {
  for (let at = 1; at < part.length; at += 1) {
    const halves = [part.slice(0, at), part.slice(at)];
    if (!starting.includes(part[at]!.is) || !halves.every((half) => half.some(isMark))) continue;
    const [one, other] = halves.map((half) => orderOf(half, plan));
    if (one && other) return [one, other];
  }
  return null;
}

/** "Keep the morning free for packing": why it is asked for may stand in the same part. */
function withoutTelling(own: Token[], plan: SeenPlan): Made | null {
  if (!says(own, 'tell') || !says(own, ...doing)) return null;
  // "Mum's knees hurt, less walking" asks for it, and "my sister didn't want the museum" may not.
  const asides = says(own, ...leavingOut) ? ['tell'] : ['tell', 'they'];
  return orderOf(
    own.filter(({ is }) => !asides.includes(is)),
    plan,
  );
}

/** The order of one part, which may go on from the last one. */
function orderAfter(
  own: Token[],
  last: Token[],
  plan: SeenPlan,
  isFirst: boolean,
  around: Days,
): Made | null {
  const what = antecedent(last);
  // "Lunch at one, and at eight in the evening" is about another meal.
  const isOther = says(what, 'meal') && says(own, 'part');
  const isOpen = !own.some(isNamed) && (says(own, 'it') || !own.some(isWhat));
  const days = isFirst && !says(own, 'days') ? last.filter(({ is }) => is === 'days') : [];
  // "The Vatican is enough for Tuesday, all the rest can go"
  const others = says(own, 'rest') && says(own, ...leavingOut) && what.length > 0;
  if (others) {
    const kept = what.map((token) => ({ ...token, case: 'except' }));
    return orderOf([...kept, ...last.filter(({ is }) => is === 'days'), ...own], plan);
  }
  // "The market first, after that nothing"
  if (says(own, 'then') && says(own, 'free') && !own.some(isMark) && what.length) {
    const after = what.slice(-1).map((token) => ({ ...token, case: 'after' }));
    return orderOf([...after, ...last.filter(({ is }) => is === 'days'), ...own], plan);
  }
  const longer =
    what.length && isOpen && !isOther ? orderOf([...what, ...days, ...own], plan) : null;
  // "It", "find something cheaper" and "at nine on Tuesday" go on with what was named before.
  const isItsHour =
    says(what, 'meal') &&
    says(own, 'hour') &&
    own.every(({ is }) => ['hour', 'put', 'can', 'want', '??'].includes(is));
  if (longer && (says(own, 'it') || !own.some(isMark) || isItsHour)) return longer;
  return (
    withAlso(own, last, plan) ?? withVerbs(own, last, plan) ?? orderOf(own, plan, around) ?? longer
  );
}

/** "Dinner on Monday, something cheaper please" */
function withTopic(part: Token[], next: Token[] | undefined, plan: SeenPlan): Made | null {
  const isTopic = part.every(({ is }) => ['meal', 'days', 'tables'].includes(is));
  if (!isTopic || !says(part, 'meal') || !next || next.some(isOtherWhat)) return null;
  const made = orderOf([...part, ...next], plan);
  return made && made.order.do !== 'put' ? made : null;
}

/** "On Saturday afternoon we're at a class, so keep that free" */
function withItsTime(part: Token[], next: Token[] | undefined, plan: SeenPlan): Made | null {
  const isKept =
    !!next && says(next, 'free', 'clear') && says(next, 'it', 'keep') && !next.some(isMark);
  const when = part.filter(({ is }) => times.includes(is));
  return isKept && when.length && !says(part, ...leavingOut)
    ? orderOf([...when, ...next], plan)
    : null;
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
    if (says(part, 'hearsay')) return made(from + 1, part);
    if ([isOtherDish, isInsteadOf, isOnlyRest].some((isSaid) => isSaid(part, last)))
      return made(from + 1, last);
    if (
      isQuestion(part) ||
      (isAfter && isContrast(part) && (!says(part, 'days') || says(last, 'days'))) ||
      (from > 0 && ((isAfter && isRepeated(part)) || isPurpose(part, last) || isLimit(part)))
    )
      return made(from + 1, last);
    const topic =
      withTopic(part, parts[from + 1], plan) ?? withItsTime(part, parts[from + 1], plan);
    const afterTopic = topic && made(from + 2, parts[from + 1]!);
    if (afterTopic) return [topic, ...afterTopic];
    for (let to = from + 1; to <= Math.min(parts.length, from + mostParts); to += 1) {
      const own = parts.slice(from, to).flat();
      const next = parts[to];
      // "Not the castle but the tower" is one order.
      const isHalf = own.every((one) => one.case === 'not') && !!next?.some(isWhat);
      // "An evening without a restaurant, on Wednesday maybe"
      const isOpen = !!next && isOnlyDay(next) && !says(own, 'days');
      const around = valueOf<number[]>(last, 'days') ?? told.days;
      const dated = isOpen ? orderAfter([...own, ...next], last, plan, from === 0, around) : null;
      const afterDated = dated && made(to + 1, dated.tokens);
      if (afterDated) return [dated, ...afterDated];
      const order = isHalf ? null : orderAfter(own, last, plan, from === 0, around);
      const rest = order && made(to, own);
      if (rest) return [order, ...rest];
      // "Dinner at eight and lunch" isn't both at eight.
      if (own.some(isNamed) && next?.some(isNamed)) break;
    }
    const order = withoutTelling(part, plan);
    const after = order && made(from + 1, part);
    if (after) return [order, ...after];
    const two = twoIn(part, plan);
    const afterTwo = two && made(from + 1, two[1].tokens);
    if (afterTwo) return [...two, ...afterTwo];
    if (!isAside(part, parts[from + 1], parts.length > 1)) {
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
    else if (days) Object.assign(told, { days, part: valueOf<Part>(part, 'part') ?? partOf(part) });
  }

  const found = made(0, before);
  return found ? { made: found, told } : { ask: ask! };
}
