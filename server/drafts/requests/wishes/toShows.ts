import { windowsOn } from '../../../planner/guide/openHours';
import { kilometres } from '../../../planner/guide/distance';
import { cityOf, sightsOf } from '../../../planner/guide/places';
import type { Sight } from '../../../planner/guide/places.types';
import { treatAt } from '../../doing/coffee';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { frameIn } from '../../../trips/hours/stopEntries';
import { mealOf } from '../../hours/mealOf';
import { guidePlace } from '../../orders/apply/found';
import { played } from '../../orders/apply/suits';
import { plainText } from '../../../planner/words/plainText';
import type { Order, Place, What, When } from '../../orders/order';
import { cityOfDay, isJourney, visitsOf, type Plan } from '../../plan';

/** When most shows begin, and how late others do; what is seen before the evening is no show. */
const [USUAL, LATEST, EVENING] = [1170, 1230, 1080];

const NEXT_DOOR = 0.1;
/** So long it takes them from dinner to their seats, and at least round the corner. */
const [WAY, WALK] = [30, 15];

/** Whether a house plays so late that they can have dinner as planned, and go there afterwards. */
function isAfterDinner({ days }: Plan, at: number, house: Sight): boolean {
  const { date } = days[at]!.record;
  const dinner = entriesOf(days[at]!).find((one) => mealOf(one) === 'dinner');
  const [, closes = 0] = (date && windowsOn(house, frameIn(date, 1)).at(-1)) || [];
  return !!dinner && dinner.to! + WAY + house.minutes <= closes;
}

/** The last curtain may fall so much after the doors are said to close. */
const ENCORE = 30;

/** When the show of an evening begins in a house, or whether one is on at the hour that was said; null where there is none. */
export function showOn({ days }: Plan, at: number, house: Sight, said?: number): number | null {
  const { date } = days[at]!.record;
  const windows = date ? windowsOn(house, frameIn(date, 1)) : [];
  if (said !== undefined)
    return windows.some(([from, to]) => from <= said && said + house.minutes <= to + ENCORE)
      ? said
      : null;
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

/** A stage, or a hall for basketball: both begin at an hour. */
const isShown = ({ kind, best, hours }: Sight): boolean =>
  kind === 'theatre' || (kind === 'stadium' && best === 'evening' && hours !== 'always');

/** What plays in the evening in a house that is seen by day. */
const playingIn = (house: Sight): Sight[] =>
  sightsOf(cityOf(house.id)!).filter(
    (one) => one !== house && one.kind === 'theatre' && kilometres(one, house) < NEXT_DOOR,
  );

/** The stages that are meant: one by its name, or those of the town. */
function housesOf(what: What, { days }: Plan, at: number): Sight[] {
  if (typeof what !== 'object' || 'meal' in what) return [];
  const found = 'place' in what ? guidePlace(what.place) : null;
  const city = cityOfDay(days[at]!);
  if (found)
    return found.type === 'sight' && isShown(found.place) && cityOf(found.place.id) === city
      ? [found.place, ...playingIn(found.place)]
      : [];
  const isAny = 'kind' in what && what.kind === 'theatre';
  // Who wants to see a play doesn't mean a comedy club.
  const isStage = ({ kind, name }: Sight) => kind === 'theatre' && !played.comedy.test(name);
  return isAny && city ? sightsOf(city).filter(isStage) : [];
}

/** What plays in the town of a day, first what the guide calls as it was said. */
export const stagesOn = (plan: Plan, at: number, text: string): Place[] =>
  byText(housesOf({ kind: 'theatre' }, plan, at), text).map(({ id, name }) => ({
    key: `d:${id}`,
    name,
  }));

/** "Fado after dinner", in a house where one has dinner with it. */
function isSecondDinner({ what: [what], when }: Extract<Order, { do: 'put' }>): boolean {
  const other = when?.beside?.side === 'after' ? when.beside.what : undefined;
  const isLate = typeof other === 'object' && 'meal' in other && other.meal === 'dinner';
  const found = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
  return isLate && found?.type === 'restaurant' && !treatAt(found.place);
}

/** "A dinner cruise": that is where they eat. */
function hasDinner(what: What): boolean {
  const found = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
  return found?.type === 'sight' && /\bdinner\b/i.test(found.place.name);
}

/** Nobody gives up a restaurant for one round the corner from the stage. */
export const hasTable = ({ days }: Plan, on: number): boolean =>
  entriesOf(days[on]!).some((one) => one.meal === 'dinner' && !!one.stop);

/** Where dinner is at eight or later, nobody has it at half past five, and few have it after ten. */
const [LATE, TOO_LATE] = [1200, 1320];

/** Whether they can have dinner once a show is over, as most do in Spain. */
export function isDinedAfter({ days }: Plan, on: number, over: number): boolean {
  const dinner = entriesOf(days[on]!).find((one) => mealOf(one) === 'dinner');
  return (dinner?.from ?? 0) >= LATE && over <= TOO_LATE;
}

/** So long they sit at dinner and then are on the way to their seats. */
const BEFORE = 120;
function eveningAt(plan: Plan, house: Sight, on: number, begins: number): Order[] {
  const place = { key: `d:${house.id}`, name: house.name };
  const over = begins + house.minutes + WAY;
  const dinner: Order = {
    do: 'put',
    days: [on],
    what: [{ meal: 'dinner' }],
    when: isDinedAfter(plan, on, over)
      ? { at: over, limit: 'earliest' }
      : { at: begins - BEFORE, limit: 'latest' },
    ...(!hasTable(plan, on) && { near: { place } }),
  };
  return [dinner, { do: 'put', days: [on], what: [{ place }], when: { at: begins } }];
}

/** The days that end with a dinner, first those on which they see the least. */
export function eveningsOf({ days }: Plan): number[] {
  const seenOn = (at: number) => visitsOf(days[at]!).length;
  return [...days.keys()]
    .filter((at) => !isJourney(days[at]!))
    .filter((at) => entriesOf(days[at]!).some((one) => mealOf(one) === 'dinner'))
    .sort((one, other) => seenOn(one) - seenOn(other));
}

/** "A musical on Tuesday night": dinner is over by then, though nobody has said at what time it begins. */
export const toShows = (orders: Order[], plan: Plan, text: string): Order[] =>
  orders.flatMap((order) => {
    if (order.do !== 'put' || order.instead || order.what.length > 1) return order;
    if (isSecondDinner(order)) return { ...order, when: { part: 'evening' } };
    const { part, at: hour, beside } = order.when ?? {};
    if ((part && part !== 'evening') || (hour ?? EVENING) < EVENING || beside) return order;
    const dined = eveningsOf(plan);
    const [first = dined[0]] = order.days ?? [];
    if (first !== undefined && hasDinner(order.what[0]!))
      return [
        { do: 'drop', days: [first], what: [{ meal: 'dinner' }] },
        { ...order, days: [first], when: { part: 'evening' } },
      ];
    for (const on of order.days ?? dined)
      for (const house of byText(housesOf(order.what[0]!, plan, on), text)) {
        const begins = showOn(plan, on, house, hour);
        const place = { key: `d:${house.id}`, name: house.name };
        // "A Broadway show" is one in the evening, also where nobody says that.
        const isMeant = (part ?? house.best) === 'evening' || hour !== undefined;
        const isThere = visitsOf(plan.days[on]!).some((stop) => stop.stop_key === place.key);
        if (begins === null || !isMeant || isThere) continue;
        if (hour !== undefined || !isAfterDinner(plan, on, house))
          return eveningAt(plan, house, on, begins);
        const { to: over } = entriesOf(plan.days[on]!).find((one) => mealOf(one) === 'dinner')!;
        const when: When = over! + WALK <= begins ? { at: begins } : { part: 'evening' };
        return { ...order, days: [on], what: [{ place }], when };
      }
    // "A jazz club one evening": nobody is there on the way home.
    const [what] = order.what;
    const found = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
    const isOut = found?.type === 'sight' && found.place.kind === 'nightlife';
    return isOut && !order.days && part && dined.length ? { ...order, days: dined } : order;
  });
