import {
  isContrast,
  isAside,
  isElsewhere,
  isInsteadOf,
  isLimit,
  isOnlyRest,
  isOtherDish,
  isPurpose,
  isQuestion,
  isRepeated,
  says,
  wishing,
} from './asides';
import { inTown } from './dayMarks';
import type { Ask, Days, Meal, Order, Part } from './order';
import { orderOf, type Made } from './orderOf';
import { afterStory, besideStory } from './runOn';
import type { NamedPlace } from './placeNames';
import { stopsOn, type SeenPlan } from './seenPlan';
import { ofTrip } from './whichDays';
import {
  isMark,
  isSameUse,
  isSight,
  isStrange,
  isWhat,
  times,
  typeOf,
  withDinner,
  type Token,
} from './token';
import { NOON, type Hour } from './when';

/** What a message says beside its orders. */
export interface Told {
  days: Days;
  part?: Part;
  /** When a train leaves, or something else that is told. */
  hour?: Hour;
  /** Days that are fine as they are. */
  praised: number[];
}

/** What a part asks for, as it sounds; null where that is in doubt. */
export type Listen = (part: Token[]) => Order[] | null;

/** The orders of a message, or what keeps it from being read. */
export type Found = { made: Made[]; told: Told } | { ask: Ask };

const changing = [...wishing, 'put', 'no', 'keep', 'free', 'ease', 'cheap', 'other', 'rather'];

/** More parts than these make no order together. */
const mostParts = 4;
/** In words; nobody says two orders in more without a sign between them. */
const longestPart = 80;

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

/** "Three museums are too many, drop one" is about museums, however many they are. */
function uncounted(token: Token): Token {
  const [{ kind, count } = {}] = (token.is === 'pick' ? token.value : []) as Counted[];
  return count ? { ...token, is: 'kinds', value: kind } : token;
}

const isOnlyDay = (part: Token[], ...more: string[]) =>
  says(part, 'days', 'all', 'each') &&
  part.every(({ is }) => ['days', 'part', 'all', 'each', '??', ...more].includes(is));

/** "We skip the cruise, change it to a park", where many leave out the "it" */
const isOnlyGoal = (part: Token[]) =>
  says(part, 'turn', 'swap') && part.filter(isWhat).every((one) => one.case === 'to');

/** "The monkeys! Can we see the monkeys?" */
const isCalledOut = ([token, ...more]: Token[], next: Token[] | undefined) =>
  !more.length && token!.is === 'place' && !!next?.some(({ value }) => value === token!.value);

const isDoing = (part: Token[]) =>
  says(part, 'see', 'put') &&
  !says(part, 'can', 'add', 'drop', 'want', 'move') &&
  !part.some(isMark);

/** What "it" stands for. */
function antecedent(last: Token[]): Token[] {
  // "The tower has so many steps, drop it"
  const isTold = last.some(({ is }) => is === 'place') && says(last, 'so', 'busy', 'because');
  const named = last.filter((one) => isNamed(one) && !(isTold && one.is.startsWith('kind')));
  // "We'd like seafood, a bit later please"
  const dish = last.find(({ is }) => is === 'dish');
  const whats = last.filter(isWhat);
  const known = named.length
    ? named
    : dish && !whats.length
      ? [{ is: 'meal', value: 'dinner', said: dish.said }]
      : whats;
  // "The restaurant on Tuesday evening is too dear, something cheaper"
  const part = valueOf<Part>(last, 'part');
  const meal = part && { is: 'meal', value: part === 'evening' ? 'dinner' : 'lunch' };
  return known.map((token) =>
    uncounted({ ...token, ...(token.is === 'tables' && meal), case: undefined }),
  );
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

/** "Take out lunch on Tuesday we'll have a picnic" */
function beforeWe(part: Token[], plan: SeenPlan): Made | null {
  const at = part.findIndex(({ is }, index) => is === 'we' && index > 1);
  const [own, rest] = [part.slice(0, at), part.slice(at)];
  const isTold =
    at > 0 && says(own, ...leavingOut) && !says(rest, 'want', 'can', ...leavingOut, ...times);
  return isTold ? orderOf(own, plan) : null;
}

/** "Drop the castle move dinner to eight" */
function twoIn(part: Token[], plan: SeenPlan): [Made, Made] | null {
  if (part.length > longestPart) return null;
  for (let at = 1; at < part.length; at += 1) {
    const halves = [part.slice(0, at), part.slice(at)];
    // "The castle at ten the tower at three"
    const isNext = part[at]!.is === 'place' && halves.every((half) => says(half, ...times));
    const isStart = isNext || starting.includes(part[at]!.is);
    if (!isStart || !halves.every((half) => half.some(isMark))) continue;
    const [one, other] = halves.map((half) => orderOf(half, plan));
    if (one && other) return [one, other];
  }
  return null;
}

/** "The market a bit earlier, at seven": what stands in the morning stays there, and "the tower at night, at nine" is late. */
function asBefore(own: Token[], last: Token[], plan: SeenPlan): Token[] {
  const keys = last.map(({ value }) => (value as NamedPlace | undefined)?.key);
  // "The opera in the evening, and on Wednesday start at eleven"
  const isSame = last.some(isNamed) && !own.some(isNamed) && !says(own, 'days', 'begin', 'end');
  const part = isSame ? valueOf<Part>(last, 'part') : undefined;
  const isEarly =
    part === 'forenoon' ||
    (says(last, 'earlier') &&
      stopsOn(plan, null).some(({ stop }) => keys.includes(stop.key) && (stop.at ?? NOON) < NOON));
  const isLate = !!part && part !== 'forenoon';
  return own.map((one) => {
    const hour = one.value as Hour;
    if (one.is !== 'hour' || hour.isExact || !(isEarly || isLate)) return one;
    const at = isLate && hour.at < NOON ? hour.at + NOON : hour.at;
    return { ...one, value: { at, isExact: true } };
  });
}

/** "We never eat much for lunch, so find a cheap place" */
function withItsMeal(own: Token[], last: Token[]): Token[] {
  const [meal, ...more] = last.filter(({ is }) => is === 'meal');
  const isTold = !!meal && !more.length && says(last, 'so') && !says(own, 'meal', ...leavingOut);
  return isTold ? own.map((one) => (one.is === 'tables' ? meal : one)) : own;
}

/** The order of one part, which may go on from the last one. */
function orderAfter(
  said: Token[],
  last: Token[],
  plan: SeenPlan,
  isFirst: boolean,
  around: Days,
): Made | null {
  const own = withItsMeal(withDinner(asBefore(said, last, plan), last), last);
  // "We'd love sushi, find a place on Friday"
  const dish = last.find(({ is }) => is === 'dish');
  if (
    dish &&
    says(own, 'add') &&
    own.every(({ is }) => ['add', 'can', '??', ...times].includes(is))
  )
    return orderOf([dish, ...own], plan);
  const what = antecedent(last);
  // "Lunch at one, and at eight in the evening" is about another meal.
  const isOther = says(what, 'meal') && says(own, 'part');
  // "Only from outside" isn't about that sight alone.
  const isOnly = says(own, 'only') && !says(own, 'it') && !own.some(isMark);
  // "Is the castle closed? I think it's around the tenth"
  const isStillAsked = isQuestion(last) && says(own, 'we') && !says(own, ...changing);
  const isOpen = !own.some(isNamed) && !isOnly && !isStillAsked;
  const days = isFirst && !says(own, 'days') ? last.filter(({ is }) => is === 'days') : [];
  // "The Vatican is enough for Tuesday, all the rest can go"
  const others = says(own, 'rest') && says(own, ...leavingOut) && what.length > 0;
  if (others) {
    const kept = what.map((token) => ({ ...token, case: 'except' }));
    return orderOf([...kept, ...last.filter(({ is }) => is === 'days'), ...own], plan);
  }
  // "The castle at nine, then the tower"
  const next = own.filter(isNamed);
  const isNext = own[0]?.is === 'then' && own.length === 2 && next.length === 1 && what.length > 0;
  if (isNext) {
    const after = { ...what.at(-1)!, case: 'after' };
    return orderOf([...next, after, ...last.filter(({ is }) => is === 'days')], plan);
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
    (says(what, 'meal') || (what.length > 0 && says(last, 'part'))) &&
    says(own, 'hour') &&
    own.every(({ is }) => ['hour', 'put', 'can', 'want', '??'].includes(is));
  // "The tower on Tuesday, at sunset"
  const isItsSun = says(own, 'sun') && !says(own, 'and', 'add');
  // "The Louvre takes all day, so move it a day back", where no language needs the "it"
  const isItsDay =
    says(own, 'span') && says(own, 'later', 'earlier') && !says(own, 'trip') && what.some(isSight);
  const isIts = says(own, 'it') || !own.some(isMark) || isItsHour || isItsSun || isItsDay;
  if (longer && isIts) return longer;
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

/** "The cruise, I get seasick, so drop it", where no language needs the "it" */
function withReason([topic, reason, next]: Token[][], plan: SeenPlan): Made | null {
  const isTopic =
    !!topic && topic.some(isNamed) && topic.every((one) => isMark(one) || one.is === '??');
  const isTold = !!reason && says(reason, 'so', 'because') && !reason.some(isWhat);
  if (!isTopic || !isTold || !next || next.some(isWhat)) return null;
  const days = says([...topic, ...next], 'days') ? [] : reason.filter(({ is }) => is === 'days');
  return orderOf([...topic, ...days, ...next], plan);
}

const isTold = (part: Token[]) =>
  part.every(
    (one) =>
      ['tell', 'we', 'they', 'is', 'because', 'so'].includes(one.is) ||
      // "I'm giving a talk at UNSW"
      (isStrange(one) && ['we', 'they'].includes(part[0]!.is)),
  );

/** "Not the castle, it's too far, change to a park" is one order, and where it ends. */
function exchange(parts: Token[][], from: number, plan: SeenPlan): [Made, number] | null {
  const to = parts.findIndex((part, at) => at > from && !isTold(part));
  const [part, next] = [parts[from]!, parts[to]];
  const isGoal = !!next && next.some((one) => one.case === 'to') && isOnlyGoal(next);
  if (!isGoal || says(next, 'it') || !says(part, ...leavingOut) || !part.some(isNamed)) return null;
  const own = part.filter(({ is }) => is !== 'tell' && is !== 'they');
  const made = orderOf([...own, ...next], plan);
  return made && made.order.do === 'put' ? [made, to + 1] : null;
}

/** "On Monday we'd like to go not to Ramiro but to the tower": the second stands alone. */
function contrasted(parts: Token[][], from: number, plan: SeenPlan): Made | null {
  const [part, next = []] = [parts[from]!, parts[from + 1]];
  const isBare = next.length === 1 && isSight(next[0]!) && (next[0]!.case ?? 'to') === 'to';
  const named = part.filter((one) => isWhat(one) && (one.case ?? 'not') === 'not');
  const isNot = says(part, 'no', 'not') || named[0]?.case === 'not';
  if (!isBare || !isNot || named.length !== 1 || !isSight(named[0]!)) return null;
  const own = part
    .filter(({ is }) => is !== 'no' && is !== 'not')
    .map((one) => (one === named[0] ? { ...one, case: 'instead' } : one));
  const made = orderOf([...own, { ...next[0]!, case: undefined }], plan);
  return made && made.order.do === 'put' ? made : null;
}

/** "Only until four on Monday, then we want to rest": what comes behind the end of a day is free. */
const isRestAfter = (part: Token[], last: Token[]) =>
  part[0]!.is === 'then' &&
  says(part, 'free') &&
  !part.some(isMark) &&
  last.some((one) => one.is === 'hour' && ['until', 'latest', 'before'].includes(one.case ?? ''));

const verbs = 'drop clear turn swap put add see move'.split(' ');
/** "It's not quite right, can you change it?" is no "don't change it". */
const isTorn = ({ order }: Made, parts: Token[][]) =>
  order.do === 'keep' &&
  !says(parts.flat(), 'keep') &&
  !parts.some((part) => says(part, ...verbs) && part.some((one) => /not$/.test(typeOf(one))));

const naming = ['days', 'part', 'meal', 'tables', 'dish', 'place', 'kind'];
/** "Monday's castle, …" only says what it is about. */
const isOnlyTopic = (part: Token[]) =>
  part.every((one) => naming.includes(one.is) && !one.case) &&
  !!part.findLast(({ is }) => is !== 'tables')?.isOf &&
  says(part.slice(0, -1), 'days', 'part', 'meal');

/** "There's a gap on Tuesday after the castle, put something nice there" */
function filled(part: Token[], next: Token[] | undefined, plan: SeenPlan): Made | null {
  const isGap =
    says(part, 'free', 'full') &&
    !says(part, ...leavingOut, 'keep', 'want', 'can', 'put') &&
    !part.some(isNamed);
  const isPut =
    !!next &&
    says(next, 'add', 'put') &&
    says(next, 'good', 'more', 'add') &&
    !says(next, 'we', 'they');
  if (!isGap || !next || next.some(isMark) || !(isPut || says(next, 'full'))) return null;
  const when = part.filter(({ is, case: own }) => (is === 'days' || is === 'part') && !own);
  return orderOf([{ is: 'full', said: '' }, ...when], plan);
}

/** "On Saturday afternoon we're at a class, so keep that free" */
function withItsTime(part: Token[], next: Token[] | undefined, plan: SeenPlan): Made | null {
  const isSpan =
    next?.[0]?.is !== 'then' && part.some((one) => one.case === 'until' || one.case === 'from');
  const isKept =
    !!next &&
    !next.some(isMark) &&
    ((says(next, 'free', 'clear') && (isSpan || says(next, 'it', 'keep'))) ||
      // "So don't plan anything"
      (says(next, 'not') && says(next, 'all', 'stops')));
  const when = part.filter(({ is }) => times.includes(is));
  return isKept && when.length && !says(part, ...leavingOut)
    ? orderOf([...when, ...next], plan)
    : null;
}

/** "The castle on Monday, and on Tuesday we're tired, so keep it free": why it is asked for has its day. */
function onItsDay([first, ...more]: Made[], reason: Token[]): Made[] {
  const days = valueOf<number[]>(reason, 'days');
  if (!first || !days || first.order.days || ofTrip.includes(first.order.do))
    return first ? [first, ...more] : [];
  const part = first.order.do === 'free' ? valueOf<Part>(reason, 'part') : undefined;
  return [{ ...first, order: { ...first.order, days, ...(part && { part }) } as Order }, ...more];
}

/** Reads the parts of a message one after the other, each by itself where it can be. */
export function readParts(
  parts: Token[][],
  before: Token[],
  plan: SeenPlan,
  around: Days = null,
  listen: Listen = () => null,
): Found {
  let ask: Ask | null = null;
  const told: Told = { days: around, praised: [] };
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
    if (says(part, 'hearsay') || isCalledOut(part, parts[from + 1])) return made(from + 1, part);
    const known = [isOtherDish, isInsteadOf, isOnlyRest, isElsewhere, isRestAfter];
    if (known.some((isSaid) => isSaid(part, last))) return made(from + 1, last);
    // "Do we need the market? Get rid of it"
    if (isQuestion(part)) return made(from + 1, !isAfter && part.some(isWhat) ? part : last);
    if (
      (isAfter && isContrast(part) && (!says(part, 'days') || says(last, 'days'))) ||
      (from > 0 &&
        ((isAfter && isRepeated(part, last)) || isPurpose(part, last) || isLimit(part))) ||
      // "We want to find a pub and watch the tennis"
      (part[0]!.is === 'and' && from > 1 && isDoing(part) && isPurpose(parts[from - 1]!, last)) ||
      // "One more night, until Saturday"
      (says(last, 'span') && part.every(({ is }) => is === 'date' || is === 'days'))
    )
      return made(from + 1, last);
    // "At noon, because paella is too much for an evening"
    const isOnlyWhy = part[0]!.is === 'because' && from > 0 && !says(part, ...changing);
    if (isOnlyWhy && (last.some(isWhat) || says(last, 'days', 'dish'))) return made(from + 1, last);
    // "At eight in the evening, all lit up at night"
    const isSameTime = says(last, 'hour') && part.every(({ is }) => is === 'part');
    if (isAfter && isSameTime) return made(from + 1, last);
    const [exchanged, nextAt] = exchange(parts, from, plan) ?? [];
    const afterExchange = exchanged && made(nextAt!, exchanged.tokens);
    if (afterExchange) return [exchanged, ...afterExchange];
    const gap = filled(part, parts[from + 1], plan);
    const afterGap = gap && made(from + 2, gap.tokens);
    if (afterGap) return [gap, ...afterGap];
    const other = contrasted(parts, from, plan);
    const afterOther = other && made(from + 2, other.tokens);
    if (afterOther) return [other, ...afterOther];
    // "From four on Sunday we're at a christening, my godson's, so keep that clear"
    const wishAt = parts.findIndex((each, at) => at > from && !isTold(each));
    const topic = withTopic(part, parts[from + 1], plan);
    const kept = topic ?? withItsTime(part, parts[wishAt], plan);
    const to = topic ? from + 1 : wishAt;
    const afterTopic = kept && made(to + 1, parts[to]!);
    if (afterTopic) return [kept, ...afterTopic];
    if (isOnlyTopic(part) && parts.length > from + 1) {
      hear(part);
      return made(from + 1, part);
    }
    const reasoned = withReason(parts.slice(from), plan);
    const afterReason = reasoned && made(from + 3, reasoned.tokens);
    if (afterReason) return [reasoned, ...afterReason];
    const short = beforeWe(part, plan);
    const afterShort = short && made(from + 1, short.tokens);
    if (afterShort) return [short, ...afterShort];
    for (let to = from + 1; to <= Math.min(parts.length, from + mostParts); to += 1) {
      const own = parts.slice(from, to).flat();
      const next = parts[to];
      // "Not the castle but the tower" is one order.
      const isStay = !!next && says(next, 'overnight') && !next.some(isMark);
      const isHalf = isStay || (own.every((one) => one.case === 'not') && !!next?.some(isWhat));
      // "An evening without a restaurant, on Wednesday maybe"
      // "Somewhere with seafood, Tuesday at noon"
      const isFood = says(own, 'dish', 'tables') && !says(own, 'meal', 'hour');
      const isOpen =
        !!next && isOnlyDay(next, ...(isFood ? ['hour', 'meal'] : [])) && !says(own, 'days');
      const around = valueOf<number[]>(last, 'days') ?? told.days;
      const dated = isOpen ? orderAfter([...own, ...next], last, plan, from === 0, around) : null;
      const afterDated = dated && made(to + 1, dated.tokens);
      if (afterDated) return [dated, ...afterDated];
      const whole = isHalf ? null : orderAfter(own, last, plan, from === 0, around);
      const order = whole && isTorn(whole, parts.slice(from, to)) ? null : whole;
      const rest = order && made(to, own);
      if (rest) return [order, ...rest];
      // "Dinner at eight and lunch" isn't both at eight.
      if (own.some(isNamed) && next?.some(isNamed)) break;
    }
    const two = twoIn(part, plan);
    const afterTwo = two && made(from + 1, two[1].tokens);
    if (afterTwo) return [...two, ...afterTwo];
    const beside = besideStory(part, plan);
    const afterTold = beside && made(from + 1, beside.tokens);
    if (afterTold) return [beside, ...afterTold];
    const behind = afterStory(part, plan);
    const afterBehind = behind && made(from + 1, behind.made.tokens);
    if (afterBehind) {
      hear(behind.story);
      return [behind.made, ...afterBehind];
    }
    // "Skip the castle, and somewhere for noodles on Monday": what no row knows, beside what one does.
    const [sounded] = listen(part[0]!.is === 'and' ? part.slice(1) : part) ?? [];
    const afterSound = sounded && made(from + 1, part);
    if (afterSound)
      return [{ order: sounded, tokens: part, unclear: [], isRest: false }, ...afterSound];
    if (!isAside(part, parts[from + 1], parts.length > 1)) {
      const word = part.find(isStrange);
      ask ??= word ? { about: 'word', said: word.said } : { about: 'what' };
      return null;
    }
    hear(part);
    // "The museum, my son loves dinosaurs, on Monday"
    const next = made(from + 1, part.some(isWhat) ? part : last);
    return next && from > 0 && says(part, 'so', 'because') ? onItsDay(next, part) : next;
  }

  /** An aside gives its day to what has none. */
  function hear(part: Token[]) {
    const town = valueOf<string>(part, 'town');
    // "Our train gets to Madrid at noon"
    const arrival = says(part, 'travel') ? 1 : undefined;
    const days =
      valueOf<number[]>(part, 'days') ?? (town ? inTown(plan, town).slice(0, arrival) : null);
    if (says(part, 'praise')) told.praised.push(...(days ?? []));
    const hour = valueOf<Hour>(part, 'hour');
    if (hour) told.hour = hour;
    if (!says(part, 'praise') && days)
      Object.assign(told, { days, part: valueOf<Part>(part, 'part') ?? partOf(part) });
  }

  const found = made(0, before);
  return found ? { made: found, told } : { ask: ask! };
}
