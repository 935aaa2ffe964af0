import { isKnownAs } from '../read/words/kindsOf';
import { serves } from '../../planner/guide/dishes';
import { kilometres } from '../../planner/guide/distance';
import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf, type DayEntry } from '../../trips/day/dayEntries';
import type { Order } from '../order';
import { tableOf } from './entries';
import { guidePlace } from './found';
import { seated } from './tables';
import { daysOf, isPast, onEach, refuse, withDay, type Outcome, type Work } from './work';

/** In kilometres: one eats in a quarter, or beside a sight. */
const NEAR = 0.7;
/** What a meal costs that is cheap already. */
const CHEAP = 1;

/** Whether a restaurant is what is asked for in place of another. */
function isLike(like: string, old: DayEntry): (place: Restaurant) => boolean {
  const price = tableOf(old)?.price ?? CHEAP + 1;
  if (like === 'other') return () => true;
  // Somewhere nicer
  if (like === 'good') return (place) => place.price > price;
  return like === 'cheap'
    ? (place) => place.price < price
    : (place) => serves(place, like) || isKnownAs(place.summary, like);
}

/** Another restaurant for a meal, or for all of a day. */
export function eat(order: Extract<Order, { do: 'eat' }>, work: Work): Outcome {
  const { meal, like, days, near } = order;
  const { words } = work;
  const spot = near && guidePlace(near)?.place;
  const isThere = (place: Restaurant) =>
    !near ||
    place.area === near.name ||
    (!!spot && 'lat' in spot && kilometres(spot, place) <= NEAR);
  const refused = (at: number, old: DayEntry[]): Outcome => {
    const tables = old.flatMap(({ stop }) => stop?.name ?? []);
    // Who wants it on the whole trip has it where it can be had.
    if (!old.length)
      return { ...refuse(work, `no_${meal ?? 'dinner'}_then`, { day: at + 1 }), isSo: !days };
    const places = words.list(
      tables.length ? tables : old.map((one) => words.say(`meal_${one.meal!}`, {})),
    );
    if (like === 'other') return refuse(work, 'no_other_table', { places });
    return like === 'cheap'
      ? refuse(work, 'no_cheaper_table', { places })
      : { ...refuse(work, 'no_such_table'), isSo: !days && like === 'local' };
  };
  return onEach(work, daysOf(work, days), (next, at) => {
    const isMeant = (one: DayEntry) =>
      !!one.meal && (!meal || one.meal === meal) && !one.stop?.booking && one.from !== null;
    const day = next.plan.days[at];
    const all = entriesOf(day).filter(isMeant);
    const ahead = all.filter((one) => !isPast(day, one, next.telling));
    const old = ahead.length ? ahead : all;
    const isSo = (one: DayEntry) => {
      const table = tableOf(one);
      if (like === 'cheap') return (table?.price ?? 0) <= CHEAP;
      return like === 'local' && !!table && serves(table, like);
    };
    if (old.length && old.every(isSo)) return refuse(next, 'nothing_changed');
    // One pizza a day will do, where nobody says for which meal.
    const isOne = !meal && !['other', 'cheap', 'good', 'local'].includes(like);
    let { plan } = next;
    for (const one of isOne ? old.toReversed() : old) {
      const table = tableOf(one);
      if (near && table && isThere(table)) return refuse(next, 'nothing_changed');
      const isWanted = isLike(like, one);
      if (isSo(one)) continue;
      const now = seated({ ...next, plan }, at, one, (place) => isWanted(place) && isThere(place));
      // What has just gone isn't what another day gets.
      const gone = [...(plan.gone ?? []), one.stop?.stop_key ?? ''];
      if (now) plan = { ...withDay(plan, at, now), gone };
      if (now && isOne) break;
    }
    return plan === next.plan ? refused(at, old) : { plan };
  });
}
