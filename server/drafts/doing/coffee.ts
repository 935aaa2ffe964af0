import { isSnackBar, isTable as isForMeals } from '../../planner/days/chooseMeals';
import { serves } from '../../planner/guide/dishes';
import { kilometres, type Position } from '../../planner/guide/distance';
import { windowFor, type Window } from '../../planner/guide/openHours';
import type { Restaurant } from '../../planner/guide/places.types';
import { isTreat, treats as sweets } from '../../planner/guide/treats';
import { entriesOf, entryAt, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { atMeal, entryFor, frameIn, plainTaste, spotOf } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange } from '../hours/arrange';
import { timed } from '../hours/dayItems';
import { fit, withEntries } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { isUsual, tablesNear } from '../hours/mealTables';
import { leastNoticed } from '../hours/noticed';
import { noRoom } from '../hours/whyNot';
import { inTurn, type Wish } from '../hours/wishedOrder';
import { cityOfDay, newStop, type Outcome, type Work } from '../plan';

/** What people have between two sights, and which kitchens are for that. */
const treats = {
  ...sweets,
  bar: /^bar$|\bpub\b|beer|wine (?:bar|tavern)/i,
};
export type Treat = keyof typeof treats;
/** What somebody has between two sights who names that place and no meal: in a pub, they eat as well. */
export const treatAt = (place: Restaurant): Treat | undefined =>
  (Object.keys(treats) as Treat[]).find(
    (treat) => serving(treat)(place) && (isTreat(treat) || /^bar$/i.test(place.cuisine)),
  );
export const serving =
  (treat: Treat) =>
  ({ cuisine }: Restaurant): boolean =>
    treats[treat].test(cuisine);
export const [MORNING, AFTERNOON] = [630, 930];
/** Nobody goes farther for a drink on the way, in kilometres. */
const NEAR = 2.5;
/** So long nobody sits over a coffee. */
const PAUSE = 45;
/** So much earlier or later is as good, and so much more where nobody has said an hour. */
const BREAKS = [0, 15, -15, 30, -30, 45, 60];
const ANY_TIME = [...BREAKS, 75, 90];
/** Who comes straight from a museum doesn't wait for the next quarter of an hour. */
const AT_ONCE = [5, 10, 20];

const isTable = (place: Restaurant) => isForMeals(place, plainTaste) && !isSnackBar(place);

interface Pause {
  from?: number;
  /** Somebody has said that hour. */
  isSaid?: boolean;
  near?: Position | null;
  only?: Restaurant;
  /** They go there straight from here. */
  after?: DayEntry;
}

/** Behind something, or straight after it: nobody turns the day round for a coffee. */
function behind(before: DayEntry[], after: DayEntry, seat: DayEntry, isNext: boolean): Wish {
  const turn = timed(before);
  return (all) => {
    const others = all.filter((one) => one.from !== null && !isSame(one, seat));
    const isAsBefore = others.every((one, at) => isSame(one, turn[at]!));
    return isAsBefore ? inTurn(after, seat, isNext)(all) : null;
  };
}

/** The entries of a day with a coffee among them. */
function seatedOn(
  task: Work,
  day: StoredDay,
  entry: DayEntry,
  { from = AFTERNOON, isSaid = false, after }: Pause,
): DayEntry[] | null {
  const entries = entriesOf(day);
  const open = windowsOf(entry, frameIn(day.record.date, task.telling.month));
  const seatAt = (hour: number) => entryAt(entry, hour, hour + PAUSE);
  const wayAt = (minutes: number) => {
    const hour = from + minutes;
    const isOpen = windowFor(open, hour, hour + PAUSE);
    return isOpen ? (inSameOrder(day, entries, seatAt(hour), task) ?? []) : [];
  };
  const all = [...(isSaid ? BREAKS : ANY_TIME), ...(after ? AT_ONCE : [])]
    .map(wayAt)
    .filter(({ length }) => length);
  const seat = seatAt(from);
  const as = (isNext: boolean) => after && behind(entries, after, seat, isNext);
  const ways = after ? all.filter((way) => as(false)!(way) !== null) : all;
  const straight = ways.filter((way) => as(true)?.(way) === 0);
  const fitted = isSaid ? ways[0] : leastNoticed(entries, straight.length ? straight : ways);
  const begins: Window = [from, from + PAUSE];
  return (
    fitted ??
    // A museum that closes soon may be a little shorter for it.
    arrange(day, entries, [{ entry: seat, begins, order: as(true) }], task) ??
    (after ? leastNoticed(entries, all) : null) ??
    fit(day, entries, task.telling, entry)?.entries ??
    null
  );
}

/** A café on the way, about an hour of the day: at an hour that was said, or about then where the day notices it least. */
export function withCoffee(task: Work, at: number, treat: Treat, pause: Pause = {}): Outcome {
  const { from = AFTERNOON, near, only } = pause;
  const { plan, telling, words, newRow } = task;
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  const all = city ? tablesNear(task, day, city) : [];
  const { sweets = [] } = task;
  // Who wants churros goes where they are good, if that is anywhere near.
  const known = all.filter((place) => !isTable(place) && sweets.some((one) => serves(place, one)));
  const own = known.length ? known : all.filter(serving(treat));
  const then = entriesOf(day).findLast((one) => one.stop && one.from !== null && one.from <= from);
  // Custard tarts in Belém, where they are by then, and not beside the table for dinner.
  const spot = near ?? (known.length && then?.stop ? spotOf(then.stop) : null);
  const away = (place: Restaurant) => (spot ? kilometres(place, spot) : 0);
  const cafes = only
    ? [only]
    : own
        .filter((place) => isUsual(place) && (treat !== 'bar' || away(place) <= NEAR))
        .sort((one, other) => away(one) - away(other));
  for (const place of cafes) {
    const stop = newStop({ type: 'restaurant', place }, city!, newRow());
    const table = entryFor(stop, from)!;
    const entry = atMeal(table, null);
    const entries = seatedOn(task, day, entry, pause);
    if (entries)
      return {
        plan: { ...plan, days: plan.days.with(at, withEntries(day, entries, telling)) },
        told: sweets.length && !only && !known.length ? [words.say('no_house_known', {})] : [],
      };
  }
  const [nearest] = cafes;
  return nearest ? noRoom(task, nearest.name, at) : { refused: words.say('no_such_table', {}) };
}
