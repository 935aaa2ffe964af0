import { restaurantsOf, sightsOf } from '../../../planner/guide/places';
import type { CityRecord, Restaurant, Sight } from '../../../planner/guide/places.types';
import { foundOn } from '../../orders/apply/found';
import { played as told } from '../../orders/apply/suits';
import type { Order, What } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import type { Language } from '../../orders/wordsOf';
import { cityOfDay, isInPlan, type Plan } from '../../plan';
import { eveningsOf, showOn } from './toShows';

type Played = keyof typeof told;
type Put = Extract<Order, { do: 'put' }>;

/** What they want to hear, whatever house has it: "a fado evening". */
function playedIn([what]: What[], text: string, language: Language): Played | undefined {
  // "Some fado, but nothing touristy"
  const isStage = /^(?:theatre|music|puppets|hidden|local|romantic)$/;
  return typeof what === 'object' && 'kind' in what && isStage.test(what.kind)
    ? (Object.keys(told) as Played[]).find((one) => isAbout(text, one, language))
    : undefined;
}

const isTable = (house: Sight | Restaurant): house is Restaurant => 'cuisine' in house;

/** Streets full of bars are no house. */
const isHouse = ({ kind, name }: Sight): boolean =>
  /^(?:theatre|nightlife)$/.test(kind) && !/after dark/i.test(name);

/** The houses of a town that have it, first those that are called after it; one dines in some of them. */
function housesFor(played: Played, city: CityRecord): (Sight | Restaurant)[] {
  const isIn = (said: string) => told[played].test(said);
  const tables = played === 'concert' ? [] : restaurantsOf(city);
  const all = [...sightsOf(city).filter(isHouse), ...tables].filter(
    (house) => isIn(house.name) || isIn(isTable(house) ? house.cuisine : house.summary),
  );
  // An opera house has an orchestra as well.
  const rank = ({ name }: Sight | Restaurant) => (isIn(name) ? 0 : /opera/i.test(name) ? 2 : 1);
  return all.sort((one, other) => rank(one) - rank(other));
}

/** "Dinner where there's fado" is in such a house, and not near one. */
function dinedThere(order: Put): Put {
  const { near, days, what } = order;
  const isStage = typeof near === 'object' && 'kind' in near;
  return isStage && JSON.stringify(what) === '[{"meal":"dinner"}]'
    ? { do: 'put', days, what: [near] }
    : order;
}

/** "A fado evening", "jazz on Friday": in a house that has it, on the first of these days on which it plays. */
export const withPlayed = (
  orders: Order[],
  plan: Plan,
  text: string,
  language: Language,
): Order[] =>
  orders.map((given) => {
    if (given.do !== 'put' || given.what.length > 1) return given;
    const order = dinedThere(given);
    const played = playedIn(order.what, text, language);
    if (!played) return given;
    const { at: hour, beside } = order.when ?? {};
    const isAfter = beside?.side === 'after' && JSON.stringify(beside.what) === '{"meal":"dinner"}';
    // "Jazz instead of the concert" is on the evening of that.
    const [old] = order.instead ?? [];
    const there = old ? foundOn(plan, old, order.days).map(({ at }) => at) : null;
    for (const on of order.days ?? there ?? eveningsOf(plan)) {
      const city = cityOfDay(plan.days[on]!);
      for (const house of city ? housesFor(played, city) : []) {
        if (isInPlan(plan, house.id)) continue;
        if (!isTable(house) && showOn(plan, on, house, hour) === null) continue;
        const what = [{ place: { key: `d:${house.id}`, name: house.name } }];
        const when = old || (order.when && !isAfter) ? order.when : { part: 'evening' as const };
        return { ...order, days: [on], what, ...(when && { when }) };
      }
    }
    // Any stage has concerts, and nobody goes to the opera for jazz.
    return played === 'concert' ? order : { ...order, what: [{ kind: played }] };
  });
