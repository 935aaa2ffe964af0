import { hourAt, type Hour } from '../../../orders/making/when';
import { foundOn, type Found } from '../../../orders/apply/found';
import { mealOf } from '../../../hours/mealOf';
import { isDayTrip } from '../../../hours/whatStays';
import { entriesOf } from '../../../../trips/hours/dayEntries';
import type { Meal, Order, Place, What } from '../../../orders/order';
import { isSight, says, type Token } from '../../../orders/token';
import { hoursIn, type Clause } from './clauses';
import { WAY } from './events';
import { dayOf, type Fact, type Whole } from './fact';
import { isHeardAs } from './heardAs';

/** Beside these, "the beach until five" is how long they are there, and no "closed until five". */
const light =
  'until <until hour days keep want can we to they see longer at it part from <to <at tell'.split(
    ' ',
  );

/** Who leaves so soon after a visit would begin was never there. */
const LEAST = 30;
/** Who is there all that time has no lunch. */
const [NOON, FED] = [720, 870];

const whatOf = ({ is, value }: Token): What =>
  is === 'place'
    ? { place: { key: (value as Place).key, name: (value as Place).name } }
    : { kind: value as string };

/** The one visit of the plan that is meant. */
export function visitOf(tokens: Token[], { plan }: Whole): Found | undefined {
  const [sight, ...more] = tokens.filter(isSight);
  if (!sight || more.length || !/^(?:place|kind)$/.test(sight.is)) return undefined;
  const named = tokens.find(({ is }) => is === 'days')?.value as number[] | undefined;
  const [own, ...others] = foundOn(plan, whatOf(sight), named ?? null);
  return others.length || own?.entry.from == null ? undefined : own;
}

const placeOf = ({ entry: { stop } }: Found): Place => ({
  key: stop?.stop_key ?? '',
  name: stop?.name ?? '',
});

const DAY_BEGINS = 540;

/** "We'll be on the beach at Cascais until four", which isn't planned: they are away until then. */
function awayTill(tokens: Token[], said: number, at: number, whole: Whole): Fact | null {
  const named = tokens.find(({ is }) => is === 'place')?.value as Place | undefined;
  const days = tokens.find(({ is }) => is === 'days')?.value as number[] | undefined;
  const isKnown = !!named && !foundOn(whole.plan, { place: named }, null).length;
  return isKnown && days?.length === 1 && at < said
    ? { is: 'away', on: days[0]!, said, at, to: said, place: { key: named.key, name: named.name } }
    : null;
}

/** "Nine until noon" too, where noon alone is no exact hour. */
const allHours = (tokens: Token[]) =>
  tokens.flatMap(({ is, value }) =>
    is === 'hour' && typeof value === 'object' ? [hourAt(value as Hour, 'visit')] : [],
  );

/** "We want to stay on the island until five": that is when they leave it, and not when the day is over. */
export function staying(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  // "All morning at the museum, until one or so"
  const before = whole.clauses[whole.clauses.indexOf(clause) - 1];
  const isOfLast = !clause.tokens.some(isSight) && !!before && !says(before.tokens, 'hour');
  const tokens = [...(isOfLast ? before.tokens : []), ...clause.tokens];
  const [first, last = first, ...more] = allHours(tokens);
  const isNoon = last === NOON && first! < NOON;
  const said = isNoon ? NOON : hourAt(hour, 'visit');
  // "At the baths from nine till noon"
  const isSpan = first! < last! && said === last && says(tokens, 'from', 'to', 'until');
  const isUntil = tokens.some(
    ({ is }, at) =>
      is === 'hour' &&
      (tokens[at - 1]?.is === 'until' ||
        tokens[at + 1]?.is === '<until' ||
        // "在海滩待到六点"
        (tokens[at - 1]?.is === 'to' && tokens[at - 2]?.is === 'see')),
  );
  if (more.length || !(isSpan || (isUntil && said === last))) return null;
  if (!tokens.every((one) => isSight(one) || light.includes(one.is))) return null;
  // "At the baths from nine till noon on Monday", which are planned for Sunday
  const own =
    visitOf(tokens, whole) ??
    (isSpan
      ? visitOf(
          tokens.filter(({ is }) => is !== 'days'),
          whole,
        )
      : undefined);
  if (!own) return awayTill(tokens, said, isSpan ? first! : DAY_BEGINS, whole);
  const on = dayOf(clause, whole, own.at) ?? own.at;
  if (isSpan) return { is: 'staying', on, said, at: first!, place: placeOf(own) };
  const { from, to } = own.entry;
  const isFasting = from! < NOON && said > FED && !isDayTrip(own.entry);
  const isOther = said - from! < LEAST || isFasting;
  return {
    is: 'staying',
    on: own.at,
    said,
    at: isOther ? said - (to! - from!) : from!,
    place: placeOf(own),
  };
}

/** "We'll be at the beach until lunch": all of that morning, or afternoon. */
export function stayingTillMeal({ tokens }: Clause, whole: Whole): Fact | null {
  const eaten = tokens.findIndex(({ is }) => is === 'meal');
  const others = tokens.filter((_one, at) => at !== eaten);
  const isUntil = tokens[eaten - 1]?.is === 'until' || tokens[eaten + 1]?.is === '<until';
  if (!isUntil || !others.every((one) => isSight(one) || light.includes(one.is))) return null;
  const own = visitOf(tokens, whole);
  if (!own) return null;
  const timed = entriesOf(whole.plan.days[own.at]!).filter(({ from }) => from !== null);
  const meal = tokens[eaten]!.value as Meal;
  const said = timed.find((one) => mealOf(one) === meal)?.from;
  const begins = (meal === 'dinner' && timed.find((one) => mealOf(one) === 'lunch')?.to) || 0;
  const at = Math.max(begins, timed[0]!.from!);
  return said && at < said
    ? { is: 'staying', on: own.at, said, at, place: placeOf(own), meal }
    : null;
}

/** "Back from Oxford by three": that is about the day on which they are there. */
export function backFrom({ tokens, is }: Clause, hour: Hour, whole: Whole): Fact | null {
  const own = is('back') && says(tokens, 'from', '<from') ? visitOf(tokens, whole) : undefined;
  const said = hourAt(hour, 'visit');
  return own ? { is: 'errand', on: own.at, said, at: said, place: placeOf(own) } : null;
}

/** "Our bus to Auschwitz leaves at ten, and we're back about four": they are away all that time. */
export function outAndBack(clause: Clause, hour: Hour, whole: Whole): Fact | null {
  const { clauses } = whole;
  const isOther = (one: Clause) => one.is('wedding') || one.is('appointment') || one.is('hotel');
  if (!clause.is('back') || clause.is('landing') || clauses.some(isOther)) return null;
  const before = clauses.slice(0, clauses.indexOf(clause)).flatMap(({ tokens }) => tokens);
  const on = dayOf(clause, whole, -1) ?? -1;
  const [out, ...more] = hoursIn(before);
  const ends = hourAt(hour, 'visit');
  const from = out && !more.length ? hourAt(out, 'visit') : ends;
  // "They fetch us at three, and we're back at nine"
  const said = ends < from && !hour.isExact ? ends + NOON : ends;
  const named = before.find(({ is }) => is === 'place')?.value as Place | undefined;
  const place = named && { key: named.key, name: named.name };
  if (on < 0 || from >= said) return null;
  // "The ferry to Manly at ten, and back by two", where the plan has Manly
  const isPlanned = !!place && foundOn(whole.plan, { place }, null).length > 0;
  return isPlanned
    ? { is: 'staying', on, said, at: from, place }
    : { is: 'away', on, said, at: from - WAY, to: said, ...(place && { place }) };
}

/** So long it takes most of a day, and so late it is over then; who leaves before that sees nothing first. */
const [A_DAY, TEATIME, WORTH] = [300, 930, 630];

/** Whatever was heard of where they are then, all of that time is for it. */
export function away(orders: Order[], { on, at, to, place }: Fact): Order[] {
  const isOther = (order: Order) =>
    order.days?.join() !== `${on}` && !(place && JSON.stringify(order).includes(`"${place.key}"`));
  const activity = place && { activity: place.name };
  const out: Order = { do: 'free', days: [on], from: at, to, ...activity };
  // Who has been away since the morning has dinner, and sees nothing more.
  const isTired = to! - at >= A_DAY && to! >= TEATIME;
  const rest: Order[] = isTired ? [{ do: 'day', days: [on], ends: at < WORTH ? 0 : at }] : [];
  return [...orders.filter(isOther), ...rest, out];
}

/** They are there at an hour, and as long as they have said. */
export function stayingThere(orders: Order[], fact: Fact): Order[] {
  const { on, said, at, place } = fact;
  const what: What[] = [{ place: place! }];
  const isOwn = (order: Order) =>
    isHeardAs(order, fact) ||
    order.do === 'stay' ||
    (order.do === 'eat' && order.meal === fact.meal) ||
    (order.do === 'put' && JSON.stringify(order.what).includes(`"${place!.key}"`));
  return [
    ...orders.filter((order) => !isOwn(order)),
    { do: 'put', days: [on], what, when: { at } },
    { do: 'stay', days: [on], what, minutes: said - at, isThen: true },
  ];
}
