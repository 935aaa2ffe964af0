import { isSnackBar, isTable as isForMeals } from '../../planner/days/chooseMeals';
import { serves } from '../../planner/guide/dishes';
import { kilometres, type Position } from '../../planner/guide/distance';
import { windowFor, type Window } from '../../planner/guide/openHours';
import type { Restaurant } from '../../planner/guide/places.types';
import { isTreat, treats as sweets } from '../../planner/guide/treats';
import { entriesOf, entryAt, isSame, isUnmoved, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { atMeal, entryFor, frameIn, plainTaste, spotOf } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange } from '../hours/arrange';
import { timed } from '../hours/dayItems';
import { detourFor } from '../hours/detour';
import { fit, limitsIfAsked, withEntries } from '../hours/fitting';
import { inSameOrder } from '../hours/inSameOrder';
import { farthest, isUsual, tablesNear } from '../hours/mealTables';
import { leastNoticed } from '../hours/noticed';
import { isSet } from '../hours/whatStays';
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
/** Of so many cafés that are the nearest, the one for which the day changes least */
const AROUND = 3;
/** What it costs that one goes to the next nearest. */
const FARTHER = 45;
/** Nobody goes farther for a drink on the way, and so much farther for a better café, in kilometres. */
const [NEAR, STEPS] = [2.5, 1.5];
/** So long nobody sits over a coffee, and so long at least. */
const [PAUSE, QUICK] = [45, 30];
/** So much earlier or later is as good, and so much more where nobody has said an hour. */
const BREAKS = [0, 15, -15, 30, -30, 45, 60];
const ANY_TIME = [...BREAKS, 75, 90, -45, -60, -75, -90, 105, 120, 135, 150];
/** Who has dinner so soon after it is no longer hungry, which costs as much as so many minutes of other hours. */
const [SOON, SPOILT] = [45, 150];
/** And what each kilometre costs that it is out of the way. */
const AWAY = 30;
/** So much later is still the hour that somebody has said. */
const SHORTLY = 15;
/** Who comes straight from a museum doesn't wait for the next quarter of an hour. */
const AT_ONCE = [5, 10, 20];

/** Any café has a cake and a breakfast, and any bar a glass of wine. */
const usual = ['pastry', 'breakfast', 'hot chocolate', 'wine', 'cocktail'];

const isTable = (place: Restaurant) => isForMeals(place, plainTaste) && !isSnackBar(place);

interface Pause {
  from?: number;
  /** Somebody has said that hour. */
  isSaid?: boolean;
  /** It is over by then. */
  until?: number;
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

/** A day with a coffee of so many minutes at each of these hours at which all else can follow it. */
function seatsAt(task: Work, day: StoredDay, entry: DayEntry, hours: number[], minutes: number) {
  const entries = entriesOf(day);
  const limits = limitsIfAsked(day, task.telling);
  const open = windowsOf(entry, frameIn(day.record.date, task.telling.month));
  // Nobody is late for their tickets over a coffee.
  const isInTime = (way: DayEntry[]) =>
    entries.filter(isSet).every((one) => way.some((now) => isUnmoved(one, now)));
  return hours.flatMap((hour) => {
    const seat = entryAt(entry, hour, hour + minutes);
    const isOpen = windowFor(open, hour, hour + minutes);
    const way = isOpen ? inSameOrder(day, entries, seat, task, { limits }) : null;
    return way && isInTime(way) ? [way] : [];
  });
}

/** What a coffee costs at its hour and in its place, beside what changes for it. */
const costOf = (seat: DayEntry) => (way: DayEntry[]) => {
  const own = way.find((one) => isSame(one, seat))!;
  const isSoon = way.some(({ meal, from }) => meal === 'dinner' && from! - own.to! < SOON);
  return (isSoon ? SPOILT : 0) + AWAY * detourFor(own, way);
};

/** The entries of a day with a coffee among them. */
function seatedOn(
  task: Work,
  day: StoredDay,
  entry: DayEntry,
  { from = AFTERNOON, isSaid = false, until = Infinity, after }: Pause,
): DayEntry[] | null {
  const entries = entriesOf(day);
  const begin = [...(isSaid ? BREAKS : ANY_TIME), ...(after ? AT_ONCE : [])]
    .map((by) => from + by)
    .filter((hour) => hour + QUICK <= until);
  const whole = seatsAt(task, day, entry, begin, PAUSE);
  const all = whole.length ? whole : seatsAt(task, day, entry, begin, QUICK);
  const seat = entryAt(entry, from, from + PAUSE);
  const as = (isNext: boolean) => after && behind(entries, after, seat, isNext);
  const ways = after ? all.filter((way) => as(false)!(way) !== null) : all;
  const straight = ways.filter((way) => as(true)?.(way) === 0);
  const fitted = isSaid
    ? ways[0]
    : leastNoticed(entries, straight.length ? straight : ways, costOf(seat));
  const begins: Window = [from, from + PAUSE];
  return (
    fitted ??
    // A museum that closes soon may be a little shorter for it, rather than be seen at another time.
    (isSaid
      ? arrange(day, entries, [{ entry: seat, begins: [from, from + SHORTLY] }], task)
      : null) ??
    arrange(day, entries, [{ entry: seat, begins, order: as(true) }], task) ??
    (after ? leastNoticed(entries, all) : null) ??
    (until === Infinity ? fit(day, entries, task.telling, entry)?.entries : null) ??
    null
  );
}

/** A café on the way, about an hour of the day: at an hour that was said, or about then where the day notices it least. */
export function withCoffee(task: Work, at: number, treat: Treat, pause: Pause = {}): Outcome {
  const { from = AFTERNOON, isSaid, near, only } = pause;
  const { plan, telling, words, newRow } = task;
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  // Plans are made without most cafés: who asks for one may have any.
  const sweets = treat === 'icecream' ? [] : (task.sweets ?? []);
  const wide = { ...task, isWide: true };
  const around = near && city ? tablesNear(wide, day, city, Infinity) : [];
  const there = around.filter((place) => kilometres(place, near!) <= NEAR);
  // For a beer garden one goes a little farther than for any beer, and across the town for a bar on a roof.
  const wanted = sweets.length || task.isLiked ? farthest.dinner : farthest.lunch;
  const most = sweets.includes('rooftop') ? Infinity : wanted;
  // One eats in a beer garden as well, and a steakhouse with good wines is no wine bar.
  const isServed = (place: Restaurant) =>
    treat === 'bar' ? serving(treat)(place) : !isTable(place);
  // Who wants churros goes where they are good, if that is anywhere near.
  const isKnown = (place: Restaurant) =>
    isServed(place) && sweets.some((one) => serves(place, one));
  const isNear = there.some(sweets.length ? isKnown : serving(treat));
  const all = isNear || !city ? there : tablesNear(wide, day, city, most);
  const known = all.filter(isKnown);
  const some = known.length ? known : all.filter(serving(treat));
  const liked = task.isLiked ? some.filter(task.isLiked) : [];
  const own = liked.length ? liked : some;
  const then = entriesOf(day).findLast((one) => one.stop && one.from !== null && one.from <= from);
  // Custard tarts in Belém, where they are by then, and not beside the table for dinner.
  const spot = near ?? (then?.stop ? spotOf(then.stop) : null);
  const away = (place: Restaurant) => (spot ? kilometres(place, spot) : 0);
  // The ones of which plans are made are worth a few steps more.
  const worth = (place: Restaurant) =>
    away(place) + (city!.restaurants.includes(place) ? 0 : STEPS);
  const isDear = (place: Restaurant) => Number(!isUsual(place));
  const cafes = only
    ? [only]
    : own
        .filter(
          (place) =>
            treat !== 'bar' || (isUsual(place) && away(place) <= (sweets.length ? most : NEAR)),
        )
        .sort((one, other) => isDear(one) - isDear(other) || worth(one) - worth(other));
  const ways = new Map<DayEntry[], number>();
  for (const place of cafes) {
    const stop = newStop({ type: 'restaurant', place }, city!, newRow());
    const table = entryFor(stop, from)!;
    const entry = atMeal(table, null);
    const entries = seatedOn(task, day, entry, pause);
    if (entries) ways.set(entries, ways.size * FARTHER + (isSaid ? 0 : costOf(entry)(entries)));
    if (ways.size === AROUND) break;
  }
  const best = leastNoticed(entriesOf(day), [...ways.keys()], (way) => ways.get(way)!);
  if (best)
    return {
      plan: { ...plan, days: plan.days.with(at, withEntries(day, best, telling)) },
      told:
        sweets.some((one) => !usual.includes(one)) && !only && !known.length
          ? [words.say('no_house_known', {})]
          : task.isLiked && !only && !liked.length
            ? [words.say('closest_table', {})]
            : [],
    };
  const [nearest] = cafes;
  return nearest ? noRoom(task, nearest.name, at) : { refused: words.say('no_such_table', {}) };
}
