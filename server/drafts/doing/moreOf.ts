import { suits } from '../../planner/days/sightWorth';
import type { Window } from '../../planner/guide/openHours';
import type { Sight } from '../../planner/guide/places.types';
import type { TextKey } from '../../planner/words/tripWords';
import { entryFor, frameIn, plainTaste } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { notFull } from '../hours/askedHours';
import { withEntries } from '../hours/fitting';
import { betweenOthers, cheapestOf, inGap, inItsHours } from '../hours/roomFor';
import {
  cityOfDay,
  daysAt,
  isAtSea,
  isInPlan,
  newStop,
  sightsFor,
  stillWanted,
  type Outcome,
  type Work,
} from '../plan';
import { onEachDay } from './eachDay';

export const isFamous = ({ tags }: Sight) => tags.includes('iconic_sites');

/** Where one goes to eat. */
const FOOD = 'foodie_experiences';
/** So many are tried where others have to change places for it, which takes a while. */
const MOST = 8;
const [RANK, AREA] = [3, 15];
/** What each minute costs that something new leaves empty of the hours that something else had. */
const SHORTER = 0.2;

interface Options {
  isNight?: boolean;
  /** Between which it shall begin. */
  begins?: Readonly<Window>;
  /** When it would fill the hole that something else has left. */
  instead?: Readonly<Window>;
  /** Whatever there is, a walk through a quarter as well. */
  isAny?: boolean;
}

/** A day with something new, and what that costs it. */
interface Richer {
  day: StoredDay;
  cost: number;
}

/** A day with one more sight of a kind, where it has time for it. */
export function richerDay(
  task: Work,
  day: StoredDay,
  isWanted: (sight: Sight) => boolean,
  { isNight = false, begins, instead, isAny = false }: Options = {},
): Richer | null {
  const { plan, telling, newRow } = task;
  const city = cityOfDay(day);
  if (!city) return null;
  const frame = frameIn(day.record.date, telling.month);
  const isOut = (id: number) =>
    isInPlan(plan, id) || (isAny && !!plan.unwanted?.includes(`d:${id}`));
  const known = sightsFor(task, city)
    .filter((sight) => isWanted(sight) && (isNight || sight.kind !== 'nightlife'))
    .filter((sight) => !isOut(sight.id) && suits(sight, plainTaste, frame));
  const free = stillWanted(known, plan);
  const walks = isAny ? city.areas.filter(({ id }) => !isOut(id)) : [];
  const all = [
    ...free.map((place, rank) => ({ found: { type: 'sight', place } as const, cost: rank * RANK })),
    ...walks.map((place) => ({ found: { type: 'area', place } as const, cost: AREA })),
  ].map(({ found, cost }) => ({ entry: entryFor(newStop(found, city, newRow()))!, cost }));
  const best = (options: typeof all, room: typeof inGap, then = begins) =>
    options
      .flatMap(({ entry, cost }) => {
        const filled = room(day, entry, task, then);
        // Half an hour on a terrace is little for who leaves out the Vatican.
        const empty = then === instead && then ? then[1] - then[0] - entry.to! + entry.from! : 0;
        const less = Math.max(0, empty) * SHORTER;
        return filled ? [{ entries: filled.entries, cost: filled.cost + cost + less }] : [];
      })
      .sort((one, other) => one.cost - other.cost)[0];
  const found =
    (instead && (best(all, inGap, instead) ?? best(all.slice(0, MOST), inItsHours, instead))) ??
    best(all, inGap) ??
    best(all.slice(0, MOST), betweenOthers);
  return found ? { day: withEntries(day, found.entries, telling), cost: found.cost } : null;
}

export const withSight = (...all: Parameters<typeof richerDay>): StoredDay | null =>
  richerDay(...all)?.day ?? null;

/** The plan with something new on the day that has the most time for it. */
export function onBestDay(
  task: Work,
  richer: (day: StoredDay) => Richer | null,
  refusal: TextKey,
): Outcome {
  const { plan, words } = task;
  const best = cheapestOf(plan, notFull(plan.days, daysAt(task)), (day) =>
    isAtSea(day) ? null : richer(day),
  );
  return best
    ? { plan: { ...plan, days: plan.days.with(best.at, best.day) } }
    : { refused: words.say(refusal, {}) };
}

/** "One more for Wednesday, you choose": on each of these days, or on the one that has the most time. */
export function oneMore(task: Work, isEach: boolean, begins?: Readonly<Window>): Outcome {
  const isWanted = ({ tags }: Sight) => !tags.includes(FOOD);
  const richer = (now: Work, day: StoredDay) =>
    richerDay(now, day, isWanted, { begins, isAny: true });
  return isEach
    ? onEachDay(task, (day, _at, now) => richer(now, day)?.day ?? null, 'nothing_fits')
    : onBestDay(task, (day) => richer(task, day), 'nothing_fits');
}

/** Why there is nothing more of a kind to add. */
export function nothingMore(task: Work, isWanted: (sight: Sight) => boolean) {
  const cities = new Set(daysAt(task).map((at) => cityOfDay(task.plan.days[at]!)));
  const all = [...cities].flatMap((city) => (city ? sightsFor(task, city).filter(isWanted) : []));
  if (!all.length) return 'none_of_kind';
  return all.every(({ id }) => isInPlan(task.plan, id)) ? 'all_planned' : 'no_other_then';
}
