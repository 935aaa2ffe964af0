import type { Window } from '../../planner/guide/openHours';
import { cityOf } from '../../planner/guide/places';
import type { FoundPlace } from '../../planner/reading/ownPlan/ownPlan.types';
import { entriesOf, rowOf } from '../../trips/hours/dayEntries';
import { entryFor } from '../../trips/hours/stopEntries';
import { addPlace } from '../hours/addPlace';
import { isBehind } from '../hours/behind';
import { withEntries } from '../hours/fitting';
import { inGap } from '../hours/roomFor';
import {
  cityOfDay,
  isOver,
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
  const filled = inGap(old, entryFor(newStop(found, city!, newRow()))!, left, begins);
  return (
    filled && {
      plan: { ...plan, days: plan.days.with(day, withEntries(old, filled.entries, telling)) },
    }
  );
}

/** Something new in place of a stop: on its day, or on another one where it is closed on that. */
export function takeItsPlace(task: Work, gone: Standing, next: FoundPlace): Outcome {
  const { plan, telling, words } = task;
  if (isBehind(gone, plan, telling))
    return { refused: words.say('place_behind', { place: gone.stop.name ?? '' }) };
  const left = { ...task, plan: { ...plan, days: withoutStop(plan, gone, task) } };
  const then = atItsHour(left, gone.at, next, hoursOf(plan, gone));
  if (then) return then;
  const there = addPlace({ ...left, at: gone.at }, next);
  if ('plan' in there) return there;
  const others = [...plan.days.keys()]
    .filter((at) => at !== gone.at && !isOver(plan.days[at]!, telling))
    .sort((a, b) => visitsOf(plan.days[a]!).length - visitsOf(plan.days[b]!).length);
  for (const at of others) {
    const elsewhere = addPlace({ ...left, at }, next);
    if ('plan' in elsewhere) return elsewhere;
  }
  return there;
}
