import { cityOf, sightsOf } from '../../planner/guide/places';
import { isTreat } from '../../planner/guide/treats';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { worthOf } from '../hours/fitting';
import { isDayTrip, isSet } from '../hours/whatStays';
import { foundOn, guidePlace, standingOf } from '../orders/apply/found';
import { isOfKind, isOneEnough } from '../orders/apply/suits';
import { movableOn } from '../orders/apply/together/makeRoom';
import type { Days, Order, Place, What } from '../orders/order';
import { cityOfDay, isInPlan, isJourney, type Plan } from '../plan';
import { carryOutMessage, tellDone } from './carryOutMessage';
import type { Spoken, Understood } from './message';
import { remembered } from './remembered';
import { refusal } from './replies/answered';

type Put = Extract<Order, { do: 'put' }>;

/** So many places of a kind are tried, and so many ways to make room for one. */
const [MOST_PLACES, MOST_WAYS] = [3, 6];

/** What is wanted and isn't in the plan: a place, or some of a kind. */
function soughtBy(what: What | undefined, days: Days, plan: Plan): Place[] {
  if (typeof what !== 'object' || 'meal' in what) return [];
  if ('place' in what) {
    const type = guidePlace(what.place)?.type;
    const isNew = !standingOf(plan, what.place) && !plan.gone?.includes(what.place.key);
    return isNew && (type === 'sight' || type === 'day_trip') ? [what.place] : [];
  }
  const { kind } = what;
  const city = cityOfDay(plan.days[days?.[0] ?? 0]!);
  if (!city || isTreat(kind) || /^(?:stop|bar|family|walk|quarter)$/.test(kind)) return [];
  if (isOneEnough(kind) && foundOn(plan, what, days).length) return [];
  return sightsOf(city)
    .filter((one) => isOfKind(kind)(one) && !isInPlan(plan, one.id))
    .slice(0, MOST_PLACES)
    .map(({ id, name }) => ({ key: `d:${id}`, name }));
}

/** How long a visit takes with the way there and back. */
function lengthOf(place: Place): number {
  const found = guidePlace(place);
  const minutes = found && 'minutes' in found.place ? found.place.minutes : 0;
  return minutes + (found?.type === 'day_trip' ? 2 * found.place.travel_minutes : 0);
}

/** How much more what is famous counts. */
const POWER = 20;

interface Way {
  place: Place;
  at: number;
  gone: DayEntry[];
}

/** Less than that can be found in the gaps of a day. */
const SLACK = 45;

/** What could go on a day for a place: the least that takes as long, or several, the least first. */
function waysOn(plan: Plan, place: Place, at: number, { days, instead = [] }: Put): Way[] {
  const lengthOfOne = ({ from, to }: DayEntry) => to! - from!;
  const old = instead.flatMap((one) => foundOn(plan, one, [at])).map(({ entry }) => entry);
  const needed = old.reduce((sum, one) => sum - lengthOfOne(one), lengthOf(place) - SLACK);
  // Who names the day gives up what they were to see out of town.
  const trips = entriesOf(plan.days[at]!).filter((one) => days && isDayTrip(one) && !isSet(one));
  const all = [...trips, ...movableOn(plan, at)].filter(
    (one) => !old.some((gone) => isSame(gone, one)),
  );
  const one = all.find((entry) => lengthOfOne(entry) >= needed);
  let left = needed;
  const several = all.filter((entry) => {
    const isMissing = left > 0;
    left -= lengthOfOne(entry);
    return isMissing;
  });
  return [...(one ? [[one]] : []), several]
    .filter(({ length }) => length)
    .map((gone) => ({ place, at, gone }));
}

/** The ways to have it, those first by which they miss the least. */
function waysFor(order: Put, plan: Plan): Way[] {
  const { what, days, instead = [] } = order;
  const [old] = instead.flatMap((one) => foundOn(plan, one, days));
  // Rather four small things than the one that all come for.
  const worth = ({ gone }: Way) => gone.reduce((sum, { stop }) => sum + worthOf(stop!) ** POWER, 0);
  return soughtBy(what[0], days, plan)
    .flatMap((place) => {
      const city = cityOf(Number(place.key.replace('d:', '')));
      return (days ?? (old ? [old.at] : [...plan.days.keys()]))
        .filter((at) => cityOfDay(plan.days[at]!) === city && !isJourney(plan.days[at]!))
        .flatMap((at) => waysOn(plan, place, at, order));
    })
    .sort((one, other) => worth(one) - worth(other))
    .slice(0, MOST_WAYS);
}

/** "The film studios", when all days are full: there is time if something else goes, and they are asked about that. */
export function roomMade(message: Understood, orders: Order[]): Spoken | null {
  const { base, words, last } = message;
  const [order, ...others] = orders;
  const isAlone = others.every((one) => one.do === 'stay');
  if (order?.do !== 'put' || !isAlone || order.what.length > 1 || order.near) return null;
  if (Object.keys(order.when ?? {}).some((key) => key !== 'part')) return null;
  for (const { place, at, gone } of waysFor(order, base)) {
    const left = gone.map(({ stop }) => ({ key: stop!.stop_key ?? '', name: stop!.name ?? '' }));
    const what = [...left.map((one) => ({ place: one })), ...(order.instead ?? [])];
    const own: Order[] = [
      { do: 'drop', what, days: null },
      { do: 'put', what: [{ place }], days: [at], ...(order.when && { when: order.when }) },
      ...others,
    ];
    const done = carryOutMessage(message, own);
    if ('refused' in done || done.undone?.length || !standingOf(done.plan, place)) continue;
    if (message.isSure) return tellDone(message, own, done);
    const places = words.list(left.map(({ name }) => name));
    const ask = words.say('ask_room', { place: place.name, day: at + 1, places });
    const answer = remembered(message, refusal(ask));
    const forRoom = left.map(({ key }) => key);
    const open = { message: message.message, last: last && { ...last, open: undefined }, forRoom };
    return { ...answer, said: { ...answer.said!, open } };
  }
  return null;
}
