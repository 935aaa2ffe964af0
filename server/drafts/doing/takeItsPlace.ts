import type { Window } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import type { FoundPlace } from '../../planner/reading/ownPlan/ownPlan.types';
import { entriesOf, rowOf } from '../../trips/hours/dayEntries';
import { entryFor } from '../../trips/hours/stopEntries';
import { addPlace } from '../hours/addPlace';
import { isBehind } from '../hours/behind';
import { withEntries } from '../hours/fitting';
import { inItsHours } from '../hours/roomFor';
import { isClosedOn } from '../hours/whyNot';
import {
  cityOfDay,
  newStop,
  visitsOf,
  type Outcome,
  type Plan,
  type Standing,
  type Work,
} from '../plan';
import { withoutStop } from './movePlace';

/** When a stop was: what takes its place begins then, so that no hole is left. */
export function hoursOf({ days }: Plan, { stop, at }: Standing): Window | undefined {
  const entry = entriesOf(days[at]!).find((one) => one.stop && rowOf(one.stop) === rowOf(stop));
  return entry?.from == null ? undefined : [entry.from, entry.to!];
}

/** Something new at about the hour of a stop that has gone; null where it is closed then, or too long. */
function atItsHour(left: Work, day: number, found: FoundPlace, begins?: Window): Outcome | null {
  const { plan, telling, newRow } = left;
  const city = cityOf(found.place.id);
  const old = plan.days[day]!;
  if (!begins || city !== cityOfDay(old) || !/^(?:sight|area)$/.test(found.type)) return null;
  const filled = inItsHours(old, entryFor(newStop(found, city!, newRow()))!, left, begins);
  return (
    filled && {
      plan: { ...plan, days: plan.days.with(day, withEntries(old, filled.entries, telling)) },
    }
  );
}

/** Says why something isn't on the day on which it was wanted, where it is closed then. */
function withReason(task: Work, wanted: number, { place }: FoundPlace, plan: Plan): Outcome {
  const { words } = task;
  const on = plan.days.findIndex((day) => visitsOf(day).some(({ id }) => Number(id) === place.id));
  const entry = entriesOf(plan.days[on]!).find(({ stop }) => Number(stop?.id) === place.id);
  return entry && isClosedOn(plan.days[wanted]!, entry, task.telling)
    ? {
        plan,
        told: [words.say('closed_so_on', { place: place.name, day: wanted + 1, on: on + 1 })],
      }
    : { plan };
}

/** Something new in place of a stop: on its day, or on another one where it is closed on that and no day was said. */
export function takeItsPlace(
  task: Work,
  gone: Standing,
  next: FoundPlace,
  isOnDay = false,
): Outcome {
  const { plan, telling, words } = task;
  if (isBehind(gone, plan, telling))
    return { refused: words.say('place_behind', { place: gone.stop.name ?? '' }) };
  const left = { ...task, plan: { ...plan, days: withoutStop(plan, gone, task) } };
  const then = atItsHour(left, gone.at, next, hoursOf(plan, gone));
  if (then) return then;
  const there = addPlace({ ...left, at: gone.at }, next);
  if ('plan' in there || isOnDay) return there;
  const elsewhere = addPlace({ ...left, at: null, kept: [...(task.kept ?? []), gone.at] }, next);
  return 'plan' in elsewhere ? withReason(task, gone.at, next, elsewhere.plan) : there;
}
