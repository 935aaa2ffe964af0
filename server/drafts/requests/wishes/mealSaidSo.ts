import { isTreat } from '../../../planner/guide/treats';
import { hourAt, type Hour } from '../../orders/making/when';
import { mealAt } from '../../../planner/days/chooseMeals';
import { hasFood } from '../../orders/apply/eating/eatAt';
import { usual } from '../../orders/apply/eating/putMeal';
import { foundOn, guidePlace, isHouse } from '../../orders/apply/found';
import { suitsKind } from '../../orders/apply/suits';
import type { Meal, Order, Read, What } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import { isStrange, ownOf, says, type Token } from '../../orders/token';
import type { Plan } from '../../plan';
import type { Heard, Wording } from '../message';
import { valueOf } from '../remarks/asked';
import { nameIn } from '../replies/questions';
import { namedIn } from './otherOne';
import { mealSaid } from './tableSaid';

const BRUNCH = 660;
const isBrunch = ({ is, said }: Token) =>
  is === 'meal' && /brunch|ブランチ|브런치|早午餐|برانش/.test(said);

/** "Brunch on Sunday", also instead of lunch, is a lunch at eleven. */
export function asBrunch(order: Order, tokens: Token[]): Order {
  const isOfLunch =
    order.do === 'eat'
      ? order.like === 'other' && order.meal === 'lunch' && !order.instead
      : (order.do === 'put' || order.do === 'drop') && JSON.stringify(order.what) === LUNCH;
  const isOpen = !says(tokens, 'hour', 'no', 'drop') && !(order.do === 'put' && order.when);
  return isOfLunch && isOpen && tokens.some(isBrunch)
    ? { do: 'put', what: [{ meal: 'lunch' }], days: order.days, when: { at: BRUNCH } }
    : order;
}
const LUNCH = JSON.stringify([{ meal: 'lunch' }]);

const sightIn = (what: What) => {
  const found = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
  return found?.type === 'sight' ? found.place : null;
};
/** Where people sit on the grass. */
function isLawn(what: What): boolean {
  const sight = sightIn(what);
  return !!sight && !sight.indoor && sight.kind !== 'cruise';
}
function isPark(what: What): boolean {
  const sight = sightIn(what);
  return !!sight && suitsKind('picnic')(sight);
}

/** "A picnic in the park rather than a restaurant on Friday": that meal has no table, and the day a park. */
export function asPicnic(orders: Order[], { said, text, language, plan }: Wording): Order[] {
  if (!isAbout(text, 'picnic', language)) return orders;
  const isGone = orders.some((one) => one.do === 'drop');
  return orders.flatMap((order): Order[] => {
    const { days } = order;
    if (!days || (order.do !== 'eat' && order.do !== 'put')) return [order];
    const whats = [...(order.near && order.near !== 'hotel' ? [order.near] : [])];
    if (order.do === 'put') whats.push(...order.what);
    const isPicnic =
      (order.do === 'eat' && order.like === 'picnic') ||
      /"kind":"(?:picnic|park|garden)"/.test(JSON.stringify(whats));
    const lawn = whats.find(isLawn);
    const meal = mealSaid(said) ?? (isPicnic ? 'lunch' : undefined);
    if (!meal || !(isPicnic || lawn)) return [order];
    // A market at which they have lunch has food for it.
    const had = namedIn(plan, [{ meal }], order);
    const tables = isGone ? [] : had.filter(isHouse);
    const isThere = (what: What) => foundOn(plan, what, days).length > 0;
    const has = lawn ? isThere(lawn) : !!order.near || namedIn(plan, ['all'], order).some(isPark);
    const when = { beside: { side: 'after', what: { meal } } } as const;
    // Nobody crosses the town for it.
    const park = lawn ? { what: [lawn] } : { what: [{ kind: 'picnic' }], near: had[0] };
    const made: Order[] = has ? [] : [{ do: 'put', ...park, days, when }];
    if (tables.length) made.unshift({ do: 'drop', what: tables, days });
    return made.length || isGone ? made : [{ do: 'keep', what: [{ meal }], days }];
  });
}
/** "Skip the restaurant on Sunday", when lunch is all that they have then. */
export function ofMealHad(order: Order, tokens: Token[], plan: Plan): Order {
  const { do: deed, days } = order;
  const isDinner = deed === 'drop' && JSON.stringify(order.what) === '[{"meal":"dinner"}]';
  const isHad = (meal: Meal) => foundOn(plan, { meal }, days).length > 0;
  const isOpen = says(tokens, 'tables') && !says(tokens, 'meal', 'part', 'hour');
  return isDinner && isOpen && days && !isHad('dinner') && isHad('lunch')
    ? { ...order, what: [{ meal: 'lunch' }] }
    : order;
}

/** What stands before the name of a house. */
const before = /^(?:at|chez|bei|beim|im|en|da|de)$/;

/** "Dinner at Septime on Thursday", which nobody knows: they have it there all the same. */
export function withHouseNamed(found: Read, { text }: Pick<Heard, 'text'>): Read {
  if (!('ask' in found) || found.ask.about !== 'word' || !found.ask.isNew) return found;
  const { ask, said, goesOn } = found;
  const tokens = ownOf(said.flat());
  const at = tokens.findIndex((one) => isStrange(one) && ask.said.startsWith(one.said));
  const [meal, days] = [valueOf<Meal>(tokens, 'meal'), valueOf<number[]>(tokens, 'days')];
  const house = before.test(tokens[at - 1]?.said ?? '') ? nameIn(text, ask.said, tokens) : null;
  if (!house || !meal || days?.length !== 1 || /[?？]/.test(text)) return found;
  const hour = valueOf<Hour>(tokens, 'hour');
  const when = hour && { when: { at: hourAt(hour, meal) } };
  const order: Order = { do: 'put', what: [{ meal }], days, house, ...when };
  return { said, ...(goesOn && { goesOn }), orders: [order, ...(found.rest ?? [])] };
}

/** "Café Central on Saturday morning for breakfast" comes before all that they see then. */
export function asBreakfast(order: Order, tokens: Token[], { days }: Plan): Order {
  const { part, edge } = (order.do === 'put' && order.when) || {};
  const [what, ...more] =
    order.do === 'put' && (part === 'forenoon' || edge === 'first') ? order.what : [];
  if (order.do !== 'put' || typeof what !== 'object' || more.length) return order;
  const found = 'place' in what ? guidePlace(what.place) : null;
  const isCafe = 'kind' in what ? isTreat(what.kind) : found?.type === 'restaurant';
  if (!isCafe) return order;
  // "Coffee at Sant'Eustachio every morning"
  const isEach = says(tokens, 'each') && !order.days;
  return {
    ...order,
    ...(isEach && { days: [...days.keys()] }),
    ...(says(tokens, 'breakfast') && { when: { edge: 'first' } }),
  };
}

/** "A cooking class from five to nine, including dinner", "lunch with relatives from one to four": no other one then. */
export function withinHours(orders: Order[], tokens: Token[]): Order[] {
  const [order, ...more] = orders;
  const { from, to, days } = order?.do === 'free' ? order : {};
  const meal = valueOf<Meal>(ownOf(tokens), 'meal');
  const at = meal && usual[meal];
  // "Some time at the hotel before dinner"
  const isBeside = ownOf(tokens).some(
    ({ is, case: role }) => /^<?(?:before|after)$/.test(is) || /before|after/.test(role ?? ''),
  );
  const isWithin =
    !isBeside &&
    at !== undefined &&
    from !== undefined &&
    to !== undefined &&
    from <= at &&
    at < to;
  return isWithin && days && !more.length
    ? [{ do: 'drop', what: [{ meal: meal! }], days }, ...orders]
    : orders;
}

/** "Breakfast at a bar, as the Italians have it, on Tuesday", and none at the hotel, of which the plan knows nothing. */
export function breakfastOut(order: Order, tokens: Token[]): Order {
  const days = valueOf<number[]>(tokens, 'days');
  const isOut =
    tokens.some(({ is }) => /^(?:kind|place|dish|meal)$/.test(is)) &&
    !says(tokens, 'hotel', 'hour');
  return order.do === 'refuse' && order.why === 'breakfast' && days && isOut
    ? { do: 'put', what: [{ kind: 'cafe' }], days, when: { edge: 'first' } }
    : order;
}

/** "Can we eat at La Boqueria on Saturday?": they have lunch there. */
export function eatenInHall(order: Order, tokens: Token[]): Order {
  const own = ownOf(tokens);
  const isEaten = says(own, 'tables') && !says(own, 'meal', 'part', 'hour');
  if (order.do !== 'put' || !isEaten || order.instead || order.when) return order;
  const spots = [...order.what, ...(order.near && order.near !== 'hotel' ? [order.near] : [])];
  const [hall, ...more] = spots.flatMap((what) => {
    const found = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
    return found?.type === 'sight' && hasFood(found.place) ? { what, sight: found.place } : [];
  });
  if (!hall || more.length) return order;
  return {
    do: 'put',
    what: [hall.what, { meal: mealAt(hall.sight) ?? 'lunch' }],
    days: order.days,
  };
}
