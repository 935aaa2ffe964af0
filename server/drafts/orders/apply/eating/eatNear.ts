import { kilometres, type Position } from '../../../../planner/guide/distance';
import { entriesOf, type DayEntry } from '../../../../trips/hours/dayEntries';
import { spotOf } from '../../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../../trips/trips';
import { onEachDay } from '../../../doing/eachDay';
import { mealOf } from '../../../hours/mealOf';
import { withTableFor } from '../../../hours/mealTables';
import { NEARLY } from '../../../hours/tableHour';
import type { Outcome, Plan, Work } from '../../../plan';
import type { Days, Meal, Place, What, When } from '../../order';
import { eatAt } from './eatAt';
import { foundOn, guidePlace } from '../found';
import { mealThere, putMeal } from './putMeal';
import { daysOr, inTurn, onDays, refusedFor } from '../working';

const orderOn = ({ days }: Plan, at: number) =>
  entriesOf(days[at]!)
    .map(({ stop, meal }) => stop?.stop_key ?? meal)
    .join();

/** "Lunch at the Naschmarkt": there, where it is nothing else already. Null: nobody eats there. */
export function eatThere(
  work: Work,
  meal: Meal,
  place: Place,
  days: Days,
  when: When = {},
): Outcome | null {
  const put = eatAt(work, place, days, when, meal);
  if (put) return put;
  const [own] = foundOn(work.plan, { place }, days);
  if (!own || mealOf(own.entry) !== meal) return null;
  const { at, entry } = own;
  const by = Math.abs((when.at ?? entry.from!) - entry.from!);
  const timed = by ? putMeal(work, meal, [at], when) : null;
  const isTurned =
    !timed || 'refused' in timed || orderOn(timed.plan, at) !== orderOn(work.plan, at);
  return isTurned && by <= NEARLY ? { plan: work.plan, told: [mealThere(work, own)] } : timed;
}

/** Where one sleeps after a day. */
export function bedOf({ record }: StoredDay): Position | null {
  const bed = record.location_for_sleep;
  return bed && typeof bed === 'object' && bed.latitude != null
    ? { lat: Number(bed.latitude), lng: Number(bed.longitude) }
    : null;
}

/** In kilometres: around the corner, and as far as people walk to a table where none is nearer. */
const [NEAR, WALK] = [1, 1.8];

const isWithin = (most: number, table: Position | null | undefined, spot: Position | null) =>
  !!table && !!spot && kilometres(table, spot) <= most;

const isThere = ({ stop }: DayEntry, spot: Position | null, most = NEAR) =>
  isWithin(most, stop && spotOf(stop), spot);

const mealsOn = (day: StoredDay, meal: Meal) => entriesOf(day).filter((one) => one.meal === meal);

/** The day with another table for its meal; null where that is near already, or none is. */
function withTableNear(work: Work, day: StoredDay, meal: Meal, spot: Position | null) {
  const [old] = mealsOn(day, meal);
  const within = (most: number, isWide = false) =>
    old && !isThere(old, spot, most)
      ? withTableFor({ ...work, isWide }, day, old, (table) => isWithin(most, table, spot))
      : null;
  return within(NEAR) ?? within(WALK) ?? within(WALK, true);
}

/** A table near the spot that each day has for it. */
function seatedNear(
  work: Work,
  meal: Meal,
  on: number[],
  spotOn: (day: StoredDay) => Position | null,
  when: When,
): Outcome {
  const own = on.flatMap((at) => {
    const day = work.plan.days[at]!;
    return mealsOn(day, meal).map((one) => isThere(one, spotOn(day)));
  });
  const none = own.length > 0 && own.every(Boolean) ? 'nothing_changed' : 'no_such_table';
  const seated = (now: Work): Outcome => {
    const seat = (day: StoredDay, _at: number, task: Work) =>
      withTableNear(task, day, meal, spotOn(day));
    const outcome = onEachDay(onDays(now, on), seat, none);
    if ('refused' in outcome) return outcome;
    const far = on
      .map((at) => outcome.plan.days[at]!)
      .flatMap((day) => mealsOn(day, meal).filter((one) => !isThere(one, spotOn(day), WALK)))
      .flatMap(({ stop }) => stop?.name || []);
    const places = work.words.list(far);
    return { ...outcome, told: far.length ? [work.words.say('no_other_table', { places })] : [] };
  };
  const timed = when.at === undefined ? [] : [(now: Work) => putMeal(now, meal, on, when)];
  return inTurn(work, [seated, ...timed]);
}

/** Lunch on the way to the castle, or dinner near the hotel: that is on each day, where none is named. */
export function eatNear(
  work: Work,
  meal: Meal,
  near: What | 'hotel',
  days: Days,
  when: When = {},
): Outcome {
  if (near === 'hotel')
    return seatedNear(work, meal, daysOr(work, days) ?? [...work.plan.days.keys()], bedOf, when);
  const isPlace = typeof near === 'object' && 'place' in near;
  const there = isPlace && eatThere(work, meal, near.place, days, when);
  if (there) return there;
  const here = foundOn(work.plan, near, days);
  const [place] = here.length ? here : foundOn(work.plan, near, null);
  const known = isPlace ? guidePlace(near.place)?.place : null;
  const spot = place?.entry.stop ? spotOf(place.entry.stop) : known;
  const on = days ?? (place ? [place.at] : null);
  if (!spot || !on) return refusedFor(work, spot ? 'which_day' : 'which_stop');
  return seatedNear(work, meal, on, () => spot, when);
}
