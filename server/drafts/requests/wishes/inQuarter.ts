import { isTreat } from '../../../planner/guide/treats';
import { serves } from '../../../planner/guide/dishes';
import { restaurantsOf } from '../../../planner/guide/places';
import type { Restaurant } from '../../../planner/guide/places.types';
import { hasFood } from '../../orders/apply/eating/eatAt';
import { foundOn, guidePlace } from '../../orders/apply/found';
import { withoutAside } from '../../orders/making/eatOrder';
import type { Days, Meal, Order, Place, Read, What } from '../../orders/order';
import type { NamedPlace } from '../../orders/placeNames';
import { isStrange, says, type Token, ownOf } from '../../orders/token';
import { cityOfDay, type Plan } from '../../plan';
import { valueOf } from '../remarks/asked';

/** Whether there is a house for that in the town of these days, or in any. */
export const isHad = (like: string, days: Days, plan: Plan): boolean =>
  (days ?? [...plan.days.keys()]).some((at) => {
    const city = cityOfDay(plan.days[at]!);
    return !!city && restaurantsOf(city).some((place: Restaurant) => serves(place, like));
  });

/** The places that a word can mean: "in Chelsea" the stadium, and "in Brooklyn" the bridge, but "outside" none. */
const placesOf = ({ is, value, isApart, told = [] }: Token): Place[] =>
  is === 'place' ? [value as Place] : isApart ? told : [];

/** The sight that an order puts, or takes for what is eaten. */
function isAbout(order: Order, { key, name }: Place): boolean {
  if (order.do === 'eat') return order.like === name.toLowerCase();
  const [what, ...more] = order.do === 'put' && !order.near && !order.instead ? order.what : [];
  return typeof what === 'object' && 'place' in what && what.place.key === key && !more.length;
}

/** The part of a town that an order puts into a day, and nothing else. */
function quarterPut(order: Order): Place | undefined {
  const [what, ...more] = order.do === 'put' && !order.near && !order.instead ? order.what : [];
  const place = typeof what === 'object' && 'place' in what && !more.length ? what.place : null;
  return place && guidePlace(place)?.type === 'area' ? place : undefined;
}

const isMeal = ({ is }: Token): boolean => is === 'meal';
export const isQuarterName = ({ is, value }: Token): boolean =>
  is === 'place' && (value as NamedPlace).kinds.includes('quarter');

/** "Dinner in Chelsea", "dinner in Brooklyn", of which only a sight is known: it is had near that. */
export function inQuarter(order: Order, tokens: Token[], plan: Plan): Order {
  const own = ownOf(tokens);
  const end = own.findIndex(({ is }) => is === ',' || is === '.');
  const isAny = order.do === 'eat' && /^(?:other|good)$/.test(order.like) && !order.instead;
  const isOnlyMeal = !says(own, 'and', 'then', 'before', 'after', 'hour');
  const quarter = isAny
    ? own.slice(0, end < 0 ? undefined : end).find(isQuarterName)?.value
    : isOnlyMeal && quarterPut(order);
  // "We don't want to eat at the hotel, somewhere in the Jordaan"
  const named = own.find(isMeal)?.value ?? (says(own, 'tables') ? 'dinner' : undefined);
  const eatenThere = isAny ? order.meal : named;
  // "Somewhere nice in Alfama for dinner"
  if (eatenThere && quarter) {
    const { key, name } = quarter as Place;
    const what = [{ meal: eatenThere as Meal }];
    const at = order.do === 'eat' ? order.at : undefined;
    const near = { place: { key, name } };
    return { do: 'put', what, days: order.days, near, ...(at !== undefined && { when: { at } }) };
  }
  const said = own.filter(({ is }) => is !== '-');
  const meal = said.findIndex(isMeal);
  const next = said[meal + 1];
  if (meal < 0 || !next || next.case || says(own, 'hour', 'and')) return order;
  const place = placesOf(next).find((one) => isAbout(order, one));
  const found = place && guidePlace(place);
  // At a market or a table, they eat there, and out of town as well.
  const isQuarter = found && !/^(?:restaurant|day_trip)$/.test(found.type);
  if (!isQuarter || (found.type === 'sight' && hasFood(found.place))) return order;
  const { days } = order;
  const eaten = said[meal]!.value as Meal;
  // The guide may have tables in that very part of the town.
  if (isStrange(next) && isHad(next.said, days, plan))
    return { do: 'eat', like: next.said, meal: eaten, days };
  const near = { place: { key: place!.key, name: place!.name } };
  return { do: 'put', what: [{ meal: eaten }], days, near };
}

/** Where a meal is to be, beside its hour: in a part of the town, or near something. */
function whereIn(own: Token[]): What | 'hotel' | undefined {
  const isNear = ({ case: role }: Token, at: number) =>
    role === 'near' || own[at - 1]?.is === 'near';
  const spot = own.find((one, at) =>
    one.is === 'hotel' || one.is === 'place' ? isNear(one, at) : false,
  );
  const found = spot ?? own.find((one) => isQuarterName(one) && !one.case);
  if (!found || found.is === 'hotel') return found && 'hotel';
  const { key, name } = found.value as Place;
  return { place: { key, name } };
}

/** "Dinner at half past seven, somewhere in the Village", "in De Pijp, a bit later": there as well as then. */
export function thereToo(order: Order, tokens: Token[]): Order[] {
  const [what, ...more] = order.do === 'put' && !order.near && !order.instead ? order.what : [];
  const { at, by } = (order.do === 'put' && order.when) || {};
  const own = ownOf(tokens);
  const isMeal = typeof what === 'object' && 'meal' in what && !more.length;
  const isTimed = at !== undefined || by !== undefined;
  if (!isMeal || !isTimed || says(own, 'before', 'after', 'then', 'until')) return [order];
  const near = whereIn(withoutAside(own));
  if (!near) return [order];
  const there: Order = { do: 'put', what: [what], days: order.days, near };
  return at === undefined ? [there, order] : [{ ...there, when: { at } }];
}

const wishing = ['add', 'other', 'swap', 'turn', 'want', 'put'];

/**
 * "Balthazar isn't in the Village, can you find one that is?", "I don't like the look of Armando, anywhere else nearby?":
 * another table for the one of the plan that won't do.
 */
export function forTurnedDown(found: Read, tokens: Token[], plan: Plan): Order | null {
  const at = tokens.findIndex(({ is }) => is === 'place');
  const place = tokens[at]?.value as Place | undefined;
  const [own] = place ? foundOn(plan, { place }, null) : [];
  const meal = own?.entry.meal;
  if (!place || !own || !meal) return null;
  const [days, what] = [[own.at], [{ meal }]];
  const quarter = tokens.findIndex(
    (one, next) => isQuarterName(one) && tokens[next - 1]?.is === 'not',
  );
  if (quarter > at && says(tokens.slice(quarter), ...wishing)) {
    const { key, name } = tokens[quarter]!.value as Place;
    return { do: 'put', what, days, near: { place: { key, name } } };
  }
  const isOther = says(tokens.slice(0, at), 'not', 'no', 'tell') && says(tokens.slice(at), 'other');
  const [first, ...more] = 'orders' in found ? found.orders : [];
  // Near the one that they don't want is where they are then.
  const isNear = first?.do === 'put' && JSON.stringify(first.near)?.includes(`"${place.key}"`);
  const instead = [{ place: { key: place.key, name: place.name } }];
  return isOther && !more.length && (!first || isNear)
    ? { do: 'eat', like: 'other', meal, days, instead }
    : null;
}

/** "Pastéis de nata in Belém": had there, and not only a walk through it. */
export function treatThere(found: Read, tokens: Token[]): Order | null {
  const [order, ...more] = 'orders' in found ? found.orders : [];
  const at = tokens.findIndex(
    (one, next) => isQuarterName(one) && !one.case && isTreat(`${tokens[next - 1]?.value}`),
  );
  const days = valueOf<number[]>(tokens, 'days');
  const isOpen = order ? order.do === 'put' && !order.near && !order.instead : 'ask' in found;
  if (at < 0 || !days || !isOpen || more.length || says(tokens, 'before', 'after', 'then'))
    return null;
  const { key, name } = tokens[at]!.value as Place;
  const what = [{ kind: tokens[at - 1]!.value as string }];
  const when = order?.do === 'put' && order.when ? { when: order.when } : {};
  return { do: 'put', what, days, near: { place: { key, name } }, ...when };
}

const plain = /^(?:-|[.,]|\?\?|meal|tables|hotel|days|part|we|they|can|put|want|for)$/;
/** "Dinner at our hotel on Thursday": they eat there, and not near it. */
export const atHotel = (order: Order, tokens: Token[]): Order =>
  order.do === 'put' &&
  order.near === 'hotel' &&
  !!order.days &&
  tokens.every(({ is }) => plain.test(is))
    ? { do: 'drop', what: order.what, days: order.days }
    : order;

/** "Dinner near our theatre" is no dish: any table near one will do. */
export function besideKind(order: Order, tokens: Token[]): Order {
  if (order.do !== 'eat' || !order.meal || order.instead) return order;
  const spot = tokens.find(({ is, said }) => is === 'kind' && said === order.like);
  if (spot?.case !== 'near') return order;
  const near = { kind: spot.value as string };
  return { do: 'put', what: [{ meal: order.meal }], days: order.days, near };
}
