import { isKnownFor } from '../../../planner/guide/dishes';
import { restaurantsOf } from '../../../planner/guide/places';
import { isTreat } from '../../../planner/guide/treats';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { tableOf } from '../../doing/tablesTold';
import { tablesOf, type Eat } from '../../orders/apply/eating/eatenLike';
import { dietOf, isMood, isTaste, VIEW } from '../../orders/apply/eating/tablesLike';
import { foundOn, guidePlace } from '../../orders/apply/found';
import { sortsUnwanted } from '../../orders/making/eatOrder';
import { hourAt, mealAt, type Hour } from '../../orders/making/when';
import type { Days, Meal, Order, Part, Place, What } from '../../orders/order';
import { isStrange, says, type Token } from '../../orders/token';
import { cityOfDay, type Plan } from '../../plan';
import { valueOf } from '../remarks/asked';
import { dishIn } from './dishIn';
import { inGarden, whereSaid } from './tableThere';

/** The restaurants of the plan that a message names, or that have what it doesn't want. */
export function tablesUnliked(tokens: Token[], { days }: Plan, dish?: string): What[] {
  const planned = days.flatMap(entriesOf).filter(tableOf);
  const named = tokens.flatMap(({ is, value }) => (is === 'place' ? (value as Place).key : []));
  const served = dish ? tablesOf({ do: 'eat', like: dish, days: null }, { days }) : [];
  const keys = [...named, ...served.flatMap(({ entry }) => entry.stop?.stop_key ?? [])];
  return planned.flatMap(({ stop }) => {
    const { stop_key: key = '', name = '' } = stop ?? {};
    return key && keys.includes(key) ? [{ place: { key, name: name ?? '' } }] : [];
  });
}

/** Lunch or dinner, also where only its time of the day is named. */
export function mealSaid(tokens: Token[]): Meal | undefined {
  const [part, hour] = [valueOf(tokens, 'part'), valueOf<Hour>(tokens, 'hour')];
  const then = part === 'evening' ? 'dinner' : hour && mealAt(hour);
  return valueOf<Meal>(tokens, 'meal') ?? then;
}

const isDish = ({ is, value }: Token) => is === 'dish' && !dietOf(value as string);

/** "A cosy coffee house on Sunday, about three" is no other lunch. */
function asTreat(order: Eat, tokens: Token[]): Order | null {
  const treat = tokens.find(({ is, value }) => is === 'kind' && isTreat(value as string));
  const isOpen = order.like === 'other' || isMood(order.like);
  if (!treat || !isOpen || order.instead || says(tokens, 'meal')) return null;
  const [hour, part] = [valueOf<Hour>(tokens, 'hour'), valueOf<Part>(tokens, 'part')];
  const when = hour ? { at: hourAt(hour, 'visit') } : part && { part };
  return {
    do: 'put',
    what: [{ kind: treat.value as string }],
    days: order.days,
    ...(when && { when }),
  };
}

/** "The last dinner" */
function lastOf(
  { days, meal = 'dinner' }: Pick<Eat, 'days' | 'meal'>,
  tokens: Token[],
  plan: Plan,
): Days {
  const own = tokens.filter(({ is }) => is !== '-');
  const edge = own.find((one, at) => one.is === 'edge' && own[at + 1]?.is === 'meal');
  // On the last day, they may be home by then.
  const isOpen = !days || !foundOn(plan, { meal }, days).length;
  const there = isOpen && edge ? foundOn(plan, { meal }, null) : [];
  const found = there.at(edge?.value === 'last' ? -1 : 0);
  return found ? [found.at] : days;
}

/** What can stand between a "no" and the dish: "no more wine bars or trattorias". */
const between = /^(?:-|\?|more|again|or|and|all|kinds?|dish|put|want|tables)$/;

/** "Somewhere without raw fish" */
export function isUnwanted(like: string, tokens: Token[]): boolean {
  // "No, something lighter"
  if (isTaste(like)) return false;
  const at = tokens.findIndex((one) => isDish(one) && one.value === like);
  // "Rather than falafel"
  if (/^(?:instead|than)$/.test(tokens[at - 1]?.is ?? '')) return true;
  const last = tokens.findLastIndex((one, index) => index < at && !between.test(one.is));
  // "We can't use chopsticks, western food please"
  const isOther = tokens[last]?.is === 'not' && tokens.slice(last + 1, at).some(isStrange);
  return at > 0 && !isOther && /^(?:no|not)$/.test(tokens[last]?.is ?? '');
}

/** "A view of the Eiffel Tower", and "a gluten-free burger": what is said beside it says more. */
function likeOf({ like }: Eat, tokens: Token[], plan: Plan): string {
  if (sortsUnwanted(tokens).includes(like)) return 'other';
  if (isUnwanted(like, tokens)) {
    const wished = tokens.find((one) => isDish(one) && !isUnwanted(one.value as string, tokens));
    return (wished?.value as string | undefined) ?? 'other';
  }
  const dish = dishIn(tokens.filter(isDish));
  // "A French bistro on Friday, not one of those with photos": what they begin with is what they want.
  const isFirst =
    tokens.find(({ is }) => !/^(?:-|good|want|put|can|we|rather)$/.test(is))?.is === 'dish';
  if (like === 'other' && isFirst && !says(tokens, 'other', 'is', 'drop', 'swap'))
    return dish ?? like;
  if (dietOf(like) && dish && !says(tokens, 'no', 'not')) return dish;
  const sight = valueOf<Place>(tokens, 'place');
  const seen = sight?.name.toLowerCase();
  const isSeen = plan.days.some((day) => {
    const city = cityOfDay(day);
    return !!seen && !!city && restaurantsOf(city).some((place) => isKnownFor(place, seen));
  });
  // Where the guide knows no table with a view of the parliament, one with any will do.
  if (sight && like === seen && !isSeen && guidePlace(sight)?.type === 'sight') return VIEW;
  return like === VIEW && seen && isSeen ? seen : like;
}

/** "Carbonara on Sunday" may be the lunch that they have then. */
function withMealSaid(order: Eat, tokens: Token[], plan: Plan): Eat {
  const { meal, days, ...open } = order;
  const isHad = (one: Meal) => foundOn(plan, { meal: one }, days).length > 0;
  const isSaid = says(tokens, 'meal', 'part', 'hour');
  // "Pie and mash once", or "in London", is lunch where they close at three.
  const isAnyDay = !days || (days.length > 1 && says(tokens, 'town'));
  if (isAnyDay && !isSaid && isDish({ is: 'dish', value: order.like, said: '' }) && dishIn(tokens))
    return { ...open, days };
  // "Saturday's restaurant for one with a terrace": the one that there is.
  const isSeated = (one: Meal) =>
    foundOn(plan, { meal: one }, days).some(({ entry }) => tableOf(entry));
  const isOther = says(tokens, 'tables') && says(tokens, 'swap', 'turn', 'other');
  if (!isSaid && days && meal && isOther && !isSeated(meal)) return { ...open, days };
  return !meal || isSaid || !days || isHad(meal) || !(isHad('lunch') || isHad('dinner'))
    ? order
    : { ...open, days };
}

/** "A steak on Saturday instead of all that seafood": where they have seafood then. */
function insteadOf({ days, instead }: Eat, like: string, tokens: Token[], plan: Plan) {
  const [old, ...more] = tokens.filter((one) => isDish(one) && one.value !== like);
  const isNot = !!old && isUnwanted(old.value as string, tokens);
  const isOther = isNot || says(tokens, 'instead', '<instead', 'than', 'rather');
  if (instead || !old || more.length || !isOther) return {};
  const there = { days: days ? days.map((at) => plan.days[at]!) : plan.days };
  const meal = mealSaid(tokens);
  const isThen = (what: What) =>
    !meal || foundOn(there, what, null).some(({ entry }) => entry.meal === meal);
  const unliked = tablesUnliked([], there, old.value as string).filter(isThen);
  return unliked.length ? { instead: unliked } : {};
}

/** Whether none of the tables there has what nobody wants. */
function isWithout(tokens: Token[], there: Plan): boolean {
  const unwanted = tokens.flatMap((one) =>
    isDish(one) && isUnwanted(one.value as string, tokens) ? (one.value as string) : [],
  );
  const isPlanned = there.days.some((day) => entriesOf(day).some(tableOf));
  return (
    unwanted.length > 0 &&
    isPlanned &&
    unwanted.every((dish) => !tablesUnliked([], there, dish).length)
  );
}

/** Another table with all that the message says of it. */
export function asSaid(order: Eat, tokens: Token[], plan: Plan): Order {
  const treat = asTreat(order, tokens);
  if (treat) return treat;
  const own = withMealSaid(order, tokens, plan);
  const days = lastOf(own, tokens, plan);
  const like = likeOf(own, tokens, plan);
  // "Da Enzo has a mad queue, can we go somewhere else?"
  const isOpen = like === 'other' && !days && !own.instead;
  // "We don't like falafel": who wants another one names the dish for that.
  const unliked = isOpen
    ? tablesUnliked(tokens, plan, dishIn(tokens.filter(isDish)) ?? sortsUnwanted(tokens)[0])
    : [];
  // "No steakhouse on Saturday", when there is none: nothing has to change for that.
  const isOnlyNot =
    like === 'other' && !own.instead && !says(tokens, 'other', 'instead', 'but', 'swap', 'turn');
  const isNone =
    isOnlyNot && !!days && isWithout(tokens, { days: days.map((at) => plan.days[at]!) });
  const isAtSea = !own.near && tokens.some(({ is, value }) => is === 'kind' && value === 'beach');
  return {
    ...own,
    days,
    like,
    ...whereSaid({ ...own, days }, tokens, plan),
    ...(unliked.length && { instead: unliked }),
    ...(isAtSea && { near: { kind: 'beach' } }),
    ...insteadOf(own, like, tokens, plan),
    ...(isNone && { instead: [] }),
  };
}

/** "Tapas in La Latina": a table there at which they have that. */
export function ofDish(order: Order, tokens: Token[]): Order {
  const [what, ...more] = order.do === 'put' && order.near && !order.instead ? order.what : [];
  const like = dishIn(tokens.filter(isDish));
  const isMeal = typeof what === 'object' && 'meal' in what && !more.length;
  if (order.do !== 'put' || !isMeal || !like || isUnwanted(like, tokens)) return order;
  if (says(tokens, 'and', 'then', 'before', 'after', 'instead')) return order;
  const { days, near, when } = order;
  const at = when?.at === undefined ? {} : { at: when.at };
  return { do: 'eat', like, meal: what.meal, days, near, ...at };
}

const waters = ['beach', 'river', 'harbour', 'lake'];
/** "Fish by the water one evening" is eaten there. */
export function asEaten(order: Order, tokens: Token[]): Order {
  const [what, ...more] = order.do === 'put' && !order.instead ? order.what : [];
  const like = dishIn(tokens.filter(isDish));
  const found = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
  // "A proper curry, Brick Lane if it's any good"
  const isStreet =
    (found?.type === 'area' || (found?.type === 'sight' && found.place.kind === 'nightlife')) &&
    !says(tokens, 'hour');
  const isThere =
    isStreet || (typeof what === 'object' && 'kind' in what && waters.includes(what.kind));
  if (says(tokens, 'and', 'then', 'after', 'before')) return order;
  if (!isThere || more.length || !like) return inGarden(order, tokens);
  const meal = mealSaid(tokens);
  return { do: 'eat', like, days: order.days, ...(meal && { meal }), near: what };
}

/** "A nice place by the river for lunch" is one from which they see it, and not where the boats leave. */
export function byWater(order: Order, tokens: Token[]): Order {
  const [what, ...more] = order.do === 'put' && order.near ? order.what : [];
  const isWater = tokens.some(
    ({ is, value }) => is === 'kind' && value !== 'beach' && waters.includes(value as string),
  );
  return isWater && !more.length && typeof what === 'object' && 'meal' in what
    ? { do: 'eat', like: 'water', days: order.days, meal: what.meal }
    : order;
}

/** "Somewhere more central for dinner" is nearer to the middle of the town, whatever they eat there. */
export function inCentre(order: Order, tokens: Token[]): Order {
  const isCentral = tokens.some(({ is, value }) => is === 'kind' && value === 'centre');
  const [what] = order.do === 'put' && !order.instead ? order.what : [];
  const isMeal =
    typeof what === 'object' && ('meal' in what || ('kind' in what && what.kind === 'centre'));
  if (!isCentral || (order.do !== 'eat' && !isMeal && what !== 'tables')) return order;
  const near = { kind: 'centre' };
  if (order.do === 'eat' && dishIn(tokens.filter(isDish))) return { ...order, near };
  const own = order.do === 'eat' ? order.meal : undefined;
  const meal = own ?? mealSaid(tokens) ?? (says(tokens, 'tables') ? 'dinner' : undefined);
  return meal ? { do: 'put', what: [{ meal }], days: order.days, near } : order;
}

/** "The first dinner is too late" */
export function onEdge(order: Order, tokens: Token[], plan: Plan): Order {
  const [what, ...more] = order.do === 'put' ? order.what : [];
  const isMeal = !more.length && typeof what === 'object' && 'meal' in what;
  return isMeal
    ? { ...order, days: lastOf({ days: order.days, meal: what.meal }, tokens, plan) }
    : order;
}
