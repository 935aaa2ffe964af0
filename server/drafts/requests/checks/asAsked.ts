import { readDiets } from '../../../planner/reading/readDiets';
import { has } from '../../../planner/words/lexicon';
import { partUnused } from './allUsed';
import { asks, type ChangeWord } from '../words/changeWords';
import { daysMeant, readDays } from '../words/daysMeant';
import { placesNamed } from '../words/findNamed';
import { dayElsewhere } from '../words/inTown';
import { mealsLost, stopsLost } from './lost';
import { mealNamed } from '../hours/mealTables';
import { visitsOf, type Outcome, type Plan, type Task } from '../plan';
import { isStill } from '../words/wholeTrip';
import { isSameDay } from '../../draftDays';
import { rowOf } from '../../../trips/hours/dayEntries';

/** What makes room on a day without naming anything: whatever stands there may go. */
const lightens = [
  'calmer',
  'lessWalking',
  'freeDay',
  'cleared',
  'free',
  'indoors',
  'rain',
  'seaDay',
  'rest',
] as const satisfies ChangeWord[];

/** A change with the request as this check reads it, whatever the one that made the change has read. */
export interface Checked {
  task: Task;
  plain: string;
  after: Plan;
  /** Positions of the days that are other than before. */
  changed: number[];
  /** Positions of the days that are named. */
  named: number[] | null;
  places: ReturnType<typeof placesNamed>;
  /** "A calmer day": what goes isn't said. */
  isOpen: boolean;
}

function read(task: Task, after: Plan): Checked {
  const days = readDays(task);
  const plain = 'refused' in days ? task.plain : days.plain;
  const before = task.plan.days;
  const changed = after.days.flatMap((day, at) => (isSameDay(before[at]!, day) ? [] : [at]));
  const isOpen =
    asks(plain, ...lightens) ||
    has(plain, 'relaxed') ||
    has(plain, 'gentle') ||
    readDiets(plain).diets.length > 0;
  // Room made by the request before is offered, and not named.
  const { named } = daysMeant(task.hasRoom ? { ...task, daysBefore: undefined } : task);
  return { task, plain, after, changed, named, places: placesNamed({ ...task, plain }), isOpen };
}

/** A trip out of town takes its day, and what stood there goes to others, which keep all they had. */
function takesIn({ task, after, places }: Checked, at: number): boolean {
  const kept = visitsOf(after.days[at]!).map(rowOf);
  return (
    places.others.some(({ type }) => type === 'day_trip') &&
    visitsOf(task.plan.days[at]!).every((stop) => kept.includes(rowOf(stop)))
  );
}

/** A day that nobody has named, from 0; what moves to another day has a day of its own as well. */
function dayBeyond(checked: Checked): number | null {
  const { task, changed, named, places } = checked;
  const { kept } = daysMeant(task);
  const own = places.inPlan.map(({ at }) => at);
  const isMeant = (at: number) =>
    !named || named.includes(at) || own.includes(at) || takesIn(checked, at);
  const beyond = changed.find((at) => kept.includes(at) || !isMeant(at));
  return beyond ?? (places.inPlan.length ? null : dayElsewhere(task, changed));
}

/** Why an outcome isn't what was asked for, in the traveller's words. */
function objection(checked: Checked): string | null {
  const { task, plain, after, places } = checked;
  const { words, plan } = task;
  const unused = (part: string) =>
    `${words.say('part_missed', { part: task.written ?? part })} ${words.say('nothing_yet', {})}`;
  if (after.fromDate !== plan.fromDate)
    return isStill(places) && !mealNamed(plain) ? null : unused(task.text);
  const beyond = dayBeyond(checked);
  if (beyond !== null) return words.say('would_change_day', { day: beyond + 1 });
  const lost = [...stopsLost(checked), ...mealsLost(checked)];
  if (lost.length) return words.say('would_lose', { places: words.list(lost) });
  const part = partUnused(checked);
  return part && unused(part);
}

/**
 * An outcome counts only where it is what was asked for, and all of it. This reads the request on its
 * own, so that no change has to be trusted.
 */
export function asAsked(task: Task, outcome: Outcome): Outcome {
  if ('refused' in outcome || outcome.plan === task.plan) return outcome;
  const checked = read(task, outcome.plan);
  const refused = objection(checked);
  return refused === null ? outcome : { refused };
}
