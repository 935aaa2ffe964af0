import { awayFrom, cityOfDay, newStop, visitsOf, type Plan } from '../plan';
import { sunOn } from '../../planner/guide/daylight';
import { cityOf } from '../../planner/guide/places';
import {
  entriesOf,
  entryAt,
  isSame,
  withoutTable,
  type DayEntry,
} from '../../trips/day/dayEntries';
import { frameIn, spotOf } from '../../trips/day/stopEntries';
import { customPlace } from '../../trips/stops/customPlace';
import type { StoredDay } from '../../trips/trips';
import type { Meal, Order, What, When } from '../order';
import { asWritten } from '../read/names';
import { isTaste } from '../read/words/kindsOf';
import { arrange, lengthOf, limitsOf, type Begins } from './arrange';
import { beginsOf, parts } from './begins';
import {
  except,
  hasMeals,
  isDayTrip,
  isVisit,
  lengths,
  tableOf,
  tables,
  withEntries,
} from './entries';
import {
  foundFirst,
  foundOn,
  guidePlace,
  hasSome,
  isNew,
  leastBut,
  newOnes,
  type Found,
} from './found';
import { putMeal } from './putMeal';
import { isAboard, sail } from './sail';
import { whyNever, whyNot } from './whyNot';
import { daysOf, refuse, withDay, type Outcome, type Work } from './work';

type Put = Extract<Order, { do: 'put' }>;
type Sight = Exclude<What, { meal: Meal }>;

/** So early one is up for something that is to be seen early. */
const EARLY = 570;
/** So long before the sun rises or sets one is there to see it. */
const SUN = 40;

function sunOf({ plan, telling }: Work, { sun }: When, entry: DayEntry, at: number): Begins | null {
  const day = plan.days[at];
  const city = sun && cityOfDay(day);
  if (!city) return null;
  const [rises, sets] = sunOn(city, frameIn(day.record.date, telling.month));
  const begins = sun === 'rise' ? rises - SUN : sets - Math.max(SUN, lengthOf(entry) - SUN / 2);
  return [Math.round(begins / 5) * 5, Math.round((sun === 'rise' ? rises : sets) / 5) * 5 - 10];
}

/** The orders of a day in which something stands where it is wanted, the one that changes less first. */
function linesFor({ edge, beside }: When, entry: DayEntry, day: StoredDay, others: DayEntry[]) {
  if (edge) {
    const visits = others.filter((one) => isVisit(one) && one.from !== null);
    return [edge === 'first' ? [entry, ...visits] : [...visits, entry]];
  }
  if (!beside) return [[]];
  const [next] = foundOn({ days: [day] }, beside.what, null);
  const at = next ? others.findIndex((one) => isSame(one, next.entry)) : -1;
  if (at < 0) return [];
  const timed = others.filter(({ from }) => from !== null);
  const behind = timed.indexOf(others[at]) + (beside.side === 'after' ? 1 : 0);
  const pair = [others[at], entry];
  return [timed.toSpliced(behind, 0, entry), beside.side === 'after' ? pair : pair.reverse()];
}

/** The day with an entry where it is wanted; null when there is no room for it. */
function placed(
  work: Work,
  at: number,
  { entry, gone }: { entry: DayEntry; gone: DayEntry[] },
  begins: Begins,
  when: When,
): StoredDay | null {
  const day = work.plan.days[at];
  const others = except(entriesOf(day), entry, ...gone);
  for (const line of linesFor(when, entry, day, others)) {
    const now = arrange(work, day, [...others, entry], {
      begins: new Map([[entry, begins]]),
      line,
    });
    if (now) return now;
  }
  return null;
}

/** The plan without an entry; a table leaves its meal behind. */
function taken({ plan, telling }: Work, { entry, at }: Found): Plan {
  const day = plan.days[at];
  const left = entriesOf(day).flatMap((one) =>
    !isSame(one, entry) ? one : one.meal && one.stop ? withoutTable(one, one.meal) : [],
  );
  return withDay(plan, at, withEntries(day, left, telling));
}

/** What an order is about as it stands in the plan, or else as the guide has it for a day. */
function candidates(work: Work, what: Sight, standing: Found | undefined, at: number): DayEntry[] {
  if (standing) return [standing.entry];
  if ('kind' in what) return newOnes(work, what.kind, at);
  const { key, name } = what.place;
  if (!key) {
    const own = asWritten(name, work.message);
    const stop = { ...customPlace(work.newRow()), name: own, en_name: own };
    return [
      {
        is: 'stop',
        stop: { ...stop, trip_day_destination_id: work.newRow() },
        from: null,
        to: null,
      },
    ];
  }
  const found = guidePlace(what.place);
  const city = found && cityOf(found.place.id);
  if (!found || found.type === 'town' || !city) return [];
  return [{ is: 'stop', stop: newStop(found, city, work.newRow()), from: null, to: null }];
}

/** The days on which something new can be, those first that have the most room and are near. */
function openDays(work: Work, what: Sight): number[] {
  const { plan } = work;
  const found = 'place' in what ? guidePlace(what.place) : null;
  const city = found && cityOf(found.place.id);
  const fullness = (at: number) => {
    const day = plan.days[at];
    const spot = found && 'lat' in found.place ? found.place : null;
    const away = spot && visitsOf(day).some(spotOf) ? awayFrom(day, spot) : 0;
    return visitsOf(day).length + away;
  };
  return daysOf(work, null)
    .filter((at) => !city || cityOfDay(plan.days[at]) === city)
    .filter((at) => !plan.days[at].content.asked?.isFull)
    .sort((one, other) => fullness(one) - fullness(other));
}

const isTable = (entry: DayEntry) => {
  const house = tableOf(entry);
  return house ? hasMeals(house) : entry.stop?.icon_key === 'restaurant';
};

/** Which meal somebody has at a table, if they say when. */
function mealThere({ when = {}, instead }: Put, { meal, from }: DayEntry) {
  if (instead && 'meal' in instead) return instead.meal;
  const hour = when.at ?? (when.part ? parts[when.part][0] : null);
  if (hour !== null) return hour < 960 ? 'lunch' : 'dinner';
  return from === null ? 'dinner' : meal;
}

/** An entry as it comes to a day, and what goes for it: a table takes the place of another, and a day out that of all visits. */
function asWanted(order: Put, given: DayEntry, day: StoredDay, gone?: Found) {
  const all = entriesOf(day);
  const meal = isTable(given) ? mealThere(order, given) : undefined;
  if (meal && given.is === 'stop') {
    const old = all.find((one) => one.meal === meal);
    const from = old?.from ?? tables[meal][0] + 60;
    const entry: DayEntry = { ...given, meal, from, to: from + lengths[meal] };
    const when = order.when ?? {};
    const isOpen = when.at === undefined && when.by === undefined;
    return { entry, begins: isOpen ? tables[meal] : null, gone: old ? [old] : [] };
  }
  const then = gone?.entry.from;
  const entry = then != null ? entryAt(given, then, then + lengthOf(given)) : given;
  const isOut = isDayTrip(entry);
  const visits = isOut ? all.filter((one) => isVisit(one) || one.meal === 'lunch') : [];
  return { entry, begins: null, gone: [...visits, ...(gone ? [gone.entry] : [])] };
}

/** Who wants more culture on a full day has it in place of what would be missed the least. */
function inPlaceOfOther(order: Put, kind: string, work: Work, on: number[]): Outcome | null {
  for (const at of isTaste(kind) ? on : []) {
    const instead = leastBut(work, kind, at);
    const outcome = instead && put({ ...order, days: [at], instead }, work);
    if (outcome && 'plan' in outcome) return outcome;
  }
  return null;
}

interface Aim {
  order: Put;
  /** What is to be put somewhere, if the plan has it. */
  standing?: Found;
  /** What goes for it. */
  gone?: Found;
}

function putOn({ order, standing, gone }: Aim, given: DayEntry, at: number, work: Work): Outcome {
  const { when = {} } = order;
  const wanted = asWanted(order, given, work.plan.days[at], gone);
  const { entry } = wanted;
  const begins = wanted.begins ?? sunOf(work, when, entry, at) ?? beginsOf(when, entry);
  const never = whyNever(work, entry, at, begins);
  if (never) return never;
  const isElsewhere = standing && (standing.at !== at || standing.entry.meal !== entry.meal);
  const plan = isElsewhere ? taken(work, standing) : work.plan;
  const day = placed({ ...work, plan }, at, wanted, begins, when);
  if (day) return { plan: withDay(plan, at, day) };
  return when.edge || when.beside
    ? refuse(work, 'order_stays', { day: at + 1 })
    : whyNot(work, entry, at, begins);
}

/** Where they only come to town at noon, nothing is early. */
const comesLate = ({ when, days }: Put, { at }: Found, { plan, telling }: Work): boolean =>
  when?.edge === 'first' &&
  when.part === 'morning' &&
  !days &&
  limitsOf(plan.days[at], telling).isThere > EARLY;

/** Something on a day, at an hour or beside something else, from the plan or the guide. */
export function put(order: Put, work: Work): Outcome {
  const { what, when = {}, days } = order;
  const { plan } = work;
  if ('meal' in what) return putMeal(order, what.meal, work);
  // Several at once are moved one by one, so that each finds its place.
  if ('kind' in what && what.all) return refuse(work, 'which_stop');
  if ('kind' in what && what.kind === 'sea' && plan.days.some(isAboard)) return sail(order, work);

  const instead = order.instead && 'meal' in order.instead ? undefined : order.instead;
  const gone = instead && foundFirst(plan, instead, days)[0];
  const standing = isNew(what) ? undefined : foundFirst(plan, what, days)[0];
  const near = days ?? (standing ? [standing.at] : null);
  const beside = when.beside && foundFirst(plan, when.beside.what, near)[0];
  if ((instead && !gone) || (when.beside && !beside)) return refuse(work, 'which_stop');
  const place = standing?.entry.stop?.name ?? ('place' in what ? what.place.name : '');
  if (standing && !days && !order.instead && !Object.keys(when).length)
    return refuse(work, 'stands_on', { place, day: standing.at + 1 });

  const own = gone ?? beside ?? standing;
  const on = days ?? (own && !comesLate(order, own, work) ? [own.at] : openDays(work, what));
  let refused: Outcome | undefined;
  for (const at of on) {
    for (const given of candidates(work, what, standing, at)) {
      const needsDay = isDayTrip(given) || (isTable(given) && !own);
      if (needsDay && !standing && !days) return refuse(work, 'which_day');
      const outcome = putOn({ order, standing, gone }, given, at, work);
      if ('plan' in outcome) return outcome;
      refused ??= outcome;
    }
  }
  if ('kind' in what) {
    if (!refused) return refuse(work, hasSome(work, what.kind) ? 'all_planned' : 'none_of_kind');
    const other = own || order.when ? null : inPlaceOfOther(order, what.kind, work, on);
    return other ?? refuse(work, 'no_other_then');
  }
  if (!refused) return refuse(work, 'unknown_stop');
  // One reason for each day would be too many.
  return !days && !own && on.length > 1 ? refuse(work, 'no_room', { place }) : refused;
}
