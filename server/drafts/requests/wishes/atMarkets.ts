import { guidePlace } from '../../orders/apply/found';
import type { Meal, Order, What } from '../../orders/order';
import { says, type Token } from '../../orders/token';

/** Where people eat as well. */
const eatenAt = ['market', 'beach'];

const isPlace = (what: What) => typeof what === 'object' && !('meal' in what);
const isEatenAt = (what: What): boolean => {
  if (typeof what !== 'object' || 'meal' in what) return false;
  const found = 'place' in what ? guidePlace(what.place) : null;
  const kind = 'kind' in what ? what.kind : found?.type === 'sight' && found.place.kind;
  return !!kind && eatenAt.includes(kind);
};

/** A meal and the place for it: "lunch at the market", and not "after lunch the market" or "lunch and the market". */
function mealThere(tokens: Token[]): { meal: Meal; kind: string } | null {
  const own = tokens.filter(({ is }) => is !== '-');
  const isFree = ({ case: role }: Token, at: number) =>
    !role && !/^(?:after|before|until)$/.test(own[at - 1]?.is ?? '');
  const meal = own.findIndex((one, at) => one.is === 'meal' && isFree(one, at));
  const place = own.findIndex(
    (one, at) => one.is === 'kind' && eatenAt.includes(one.value as string) && isFree(one, at),
  );
  const between = own.slice(Math.min(meal, place) + 1, Math.max(meal, place));
  const isOne = meal >= 0 && place >= 0 && !says(between, 'and', 'then', '.', 'but');
  return isOne ? { meal: own[meal]!.value as Meal, kind: own[place]!.value as string } : null;
}

/** "For lunch something light, maybe at the food market": that is the lunch, and no visit after it. */
export function atMarkets(orders: Order[], tokens: Token[]): Order[] {
  const [order, ...more] = orders;
  if (!order || more.length || (order.do !== 'put' && order.do !== 'eat')) return orders;
  const { days, instead } = order;
  if (order.do === 'put' && order.what.length === 2 && !order.when) {
    // "Lunch at the Boqueria instead of Cal Pep"
    const there = order.what.find(isPlace);
    const meal = order.what.find((what) => !isPlace(what));
    return there && meal && isEatenAt(there)
      ? [{ do: 'put', what: [meal], days, near: there }]
      : orders;
  }
  // "Can lunch on Thursday be at the market instead?"
  const [old] = instead ?? [];
  const [own] = order.do === 'put' && order.what.length === 1 ? order.what : [];
  if (old && !isPlace(old) && own && isEatenAt(own))
    return [{ do: 'put', what: [old], days, near: own }];
  const said = mealThere(tokens);
  if (!said || instead || says(tokens, 'no', 'not', 'other')) return orders;
  const { meal, kind } = said;
  const there: Order = { do: 'put', what: [{ meal }], days, near: { kind } };
  if (order.do === 'eat') return order.like === 'other' ? [there] : orders;
  const { part: _, beside, ...when } = order.when ?? {};
  const isOfMeal = !beside || JSON.stringify(beside.what) === JSON.stringify({ meal });
  const [what, ...others] = order.what;
  const isMeant = isOfMeal && !Object.keys(when).length && !others.length;
  return isMeant && what && isEatenAt(what) ? [{ ...there, near: what }] : orders;
}
