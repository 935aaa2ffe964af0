import { windowsOn } from '../../../planner/guide/openHours';
import { cityOf, restaurantsOf, sightsOf } from '../../../planner/guide/places';
import type { Restaurant, Sight } from '../../../planner/guide/places.types';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { frameIn } from '../../../trips/hours/stopEntries';
import { mealOf } from '../../hours/mealOf';
import { guidePlace } from '../../orders/apply/found';
import { plainText } from '../../../planner/words/plainText';
import type { Order, Place, What } from '../../orders/order';
import { cityOfDay, isJourney, visitsOf, type Plan } from '../../plan';

/** When most shows begin, and how late others do. */
const [USUAL, LATEST] = [1170, 1230];

/** When the show of an evening begins in a house; null where there is none. */
function showOn({ days }: Plan, at: number, house: Sight): number | null {
  const { date } = days[at]!.record;
  const windows = date ? windowsOn(house, frameIn(date, 1)) : [];
  const hours = windows.map(([opens, closes]) => [Math.max(opens, USUAL), closes] as const);
  return hours.find(([from, to]) => from <= LATEST && from + house.minutes <= to)?.[0] ?? null;
}

/** Those first of which the guide says what is asked for: "a musical", "a concert". */
function byText(houses: Sight[], text: string): Sight[] {
  const said = plainText(text).match(/\p{L}{5,}/gu) ?? [];
  const fits = ({ name, summary }: Sight) => {
    const own = plainText(`${name} ${summary}`);
    return Number(said.some((word) => own.includes(word)));
  };
  return [...houses].sort((one, other) => fits(other) - fits(one));
}

/** The stages that are meant: one by its name, or those of the town. */
function housesOf(what: What, { days }: Plan, at: number): Sight[] {
  if (typeof what !== 'object' || 'meal' in what) return [];
  const found = 'place' in what ? guidePlace(what.place) : null;
  const city = cityOfDay(days[at]!);
  if (found)
    return found.type === 'sight' &&
      found.place.kind === 'theatre' &&
      cityOf(found.place.id) === city
      ? [found.place]
      : [];
  const isAny = 'kind' in what && what.kind === 'theatre';
  return isAny && city ? sightsOf(city).filter(({ kind }) => kind === 'theatre') : [];
}

/** "A flamenco show", where one has dinner with it. */
function playingOn(what: What, { days }: Plan, at: number, text: string): Place | null {
  const [said] = /\b(?:fado|flamenco)\b/i.exec(text) ?? [];
  const city = cityOfDay(days[at]!);
  const isAny = typeof what === 'object' && 'kind' in what && what.kind === 'theatre';
  if (!said || !isAny || !city) return null;
  const tells = (place: Sight | Restaurant) =>
    `${place.name} ${place.summary}`.toLowerCase().includes(said.toLowerCase());
  const table = sightsOf(city).some(tells) ? undefined : restaurantsOf(city).find(tells);
  return table ? { key: `d:${table.id}`, name: table.name } : null;
}

/** So long they sit at dinner and then are on the way to their seats. */
const BEFORE = 120;
const eveningAt = (place: Place, on: number, begins: number): Order[] => [
  {
    do: 'put',
    days: [on],
    what: [{ meal: 'dinner' }],
    when: { at: begins - BEFORE, limit: 'latest' },
    near: { place },
  },
  { do: 'put', days: [on], what: [{ place }], when: { at: begins } },
];

/** "A musical on Tuesday night": dinner is over by then, though nobody has said at what time it begins. */
export const toShows = (orders: Order[], plan: Plan, text: string): Order[] =>
  orders.flatMap((order) => {
    if (order.do !== 'put' || order.instead || order.what.length > 1) return order;
    const { part, at: hour, beside } = order.when ?? {};
    if ((part && part !== 'evening') || hour !== undefined || beside) return order;
    const seenOn = (at: number) => visitsOf(plan.days[at]!).length;
    const dined = [...plan.days.keys()]
      .filter((at) => !isJourney(plan.days[at]!))
      .filter((at) => entriesOf(plan.days[at]!).some((one) => mealOf(one) === 'dinner'))
      .sort((one, other) => seenOn(one) - seenOn(other));
    const [first = dined[0]] = order.days ?? [];
    const table = first === undefined ? null : playingOn(order.what[0]!, plan, first, text);
    if (table)
      return { ...order, days: [first!], what: [{ place: table }], when: { part: 'evening' } };
    for (const on of order.days ?? dined)
      for (const house of byText(housesOf(order.what[0]!, plan, on), text)) {
        const begins = showOn(plan, on, house);
        const place = { key: `d:${house.id}`, name: house.name };
        // "A Broadway show" is one in the evening, also where nobody says that.
        const isMeant = (part ?? house.best) === 'evening';
        const isThere = visitsOf(plan.days[on]!).some((stop) => stop.stop_key === place.key);
        if (begins !== null && isMeant && !isThere) return eveningAt(place, on, begins);
      }
    return order;
  });
