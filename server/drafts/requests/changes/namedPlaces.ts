/*
 * Carries out requests that name places: inPlan holds those that stand in the plan, others those
 * that don't. The main function first settles what changes nothing or must be refused, then
 * removes or moves the places of the plan, and at last adds the others. Each step works on the
 * plan that the one before it left in changed, and a refusal on the way is returned without the
 * changes made so far. Replacing one planned place by another, and removing all but some, have
 * functions of their own.
 */
import { keeps } from '../../../../src/sentences/changes/takesAway';
import { entriesOf, rowOf } from '../../../trips/hours/dayEntries';
import { addPlace } from '../hours/addPlace';
import { askedAt, asks } from '../words/changeWords';
import { isBehind } from '../hours/behind';
import {
  besidesNames,
  namesAnother,
  namesThisOne,
  namesUnknown,
  placesNamed,
} from '../words/findNamed';
import { withEntries } from '../hours/fitting';
import { without } from '../hours/squeeze';
import { asksToReplace, placeToGo } from '../words/replaced';
import type { Change, Outcome, Standing, Task } from '../plan';
import { dayNamed } from '../words/daysNamed';
import { withoutStop, movePlace, isOn } from '../../doing/movePlace';

/** "Replace the tower with the castle", and the castle stands in the plan already: it takes the tower's day. */
function replaceByOwn(task: Task, inPlan: Standing[]): Outcome {
  const { key } = placeToGo(task, inPlan, []);
  // Without a day in the request, the place may go from whichever day it stands on.
  const old = inPlan.find(({ stop, at }) => stop.stop_key === key && (task.at ?? at) === at);
  const next = inPlan.find(({ stop }) => stop.stop_key !== key);
  if (!next && namesAnother(task, inPlan[0]!))
    return { refused: task.words.say('unknown_stop', {}) };
  if (!old || !next) return isOn(task, inPlan[0]!);
  const plan = { ...task.plan, days: withoutStop(task.plan, old, task) };
  // On the same day it is enough to take the old one out. Otherwise the next moves to that day, in
  // a plan that the old one has left already.
  return next.at === old.at ? { plan } : movePlace({ ...task, plan }, next, old.at);
}

/** "Remove everything but the tower", and not "remove the tower, but leave everything else" */
function isAllBut(plain: string): boolean {
  const all = askedAt(plain, 'everything');
  const isOther = asks(plain, 'add', 'move', 'replace', 'keep');
  // The exception must not come before "everything", which tells the two sentences above apart.
  return all >= 0 && askedAt(plain, 'except') >= all && asks(plain, 'remove') && !isOther;
}

function onlyThese({ plain, plan, words, telling, at }: Task, named: Standing[]): Outcome {
  // Days are counted from 1 here and from 0 in "at": an "at" of 2 gives number 3, and days[2] is
  // read again below.
  const number = at === null ? dayNamed(plain, plan.days.length) : at + 1;
  if (number === null) return { refused: words.say('which_day', {}) };
  const day = plan.days[number - 1];
  if (!day) return { refused: words.say('no_such_day', { count: plan.days.length }) };
  // If none of the named places is on that day, keeping "only these" would empty it, so nothing is
  // removed.
  if (!named.some((one) => one.at === number - 1)) return isOn({ words }, named[0]!);
  const kept = named.map(({ stop }) => rowOf(stop));
  const entries = entriesOf(day);
  // Besides the named places, bookings, entries without a stop and what is behind already stay.
  const gone = entries.filter(
    ({ stop }) =>
      stop &&
      !stop.booking &&
      !kept.includes(rowOf(stop)) &&
      !isBehind({ stop, at: number - 1 }, plan, telling),
  );
  const left = withEntries(day, without(entries, gone), telling);
  return { plan: { ...plan, days: plan.days.with(number - 1, left) } };
}

/** Adds, removes and moves the places that a request names. */
export const namedPlaces: Change = (task) => {
  const { plain, plan, words } = task;
  const { inPlan, others } = placesNamed(task);
  if (!inPlan.length && !others.length) {
    // An unknown name is refused only if it isn't to be removed or moved; those requests give
    // null.
    const isNew = (namesUnknown(task) || namesThisOne(task)) && !asks(plain, 'remove', 'move');
    return isNew ? { refused: words.say('unknown_stop', {}) } : null;
  }
  const isKept = asks(plain, 'keep') && !asks(plain, 'add', 'move', 'replace');
  // A wish to keep places gives the plan back unchanged, and not null.
  if (isKept || keeps(plain)) return { plan };
  // One place that is behind refuses the whole request, so this comes before the first change.
  const past = inPlan.find((one) => isBehind(one, plan, task.telling));
  if (past) return { refused: words.say('place_behind', { place: past.stop.name ?? '' }) };
  const here = inPlan.filter(({ at }) => task.at === null || at === task.at);
  const isSwap = inPlan.length + others.length > 1 && asksToReplace(task);
  // With no place from outside the plan, both sides of the replacement stand in it already.
  if (asksToReplace(task) && !others.length) return replaceByOwn(task, inPlan);
  const replaces = (isSwap || asks(plain, 'replace', 'swap')) && others.length > 0;
  const toGo = replaces ? placeToGo(task, inPlan, others) : null;
  // The place to go is one that the plan doesn't have, so there is nothing to replace.
  if (toGo && others.some(({ place }) => toGo.key === `d:${place.id}`)) {
    return { refused: words.say('not_in_plan', { place: toGo.name }) };
  }
  if (!others.length && isAllBut(plain)) return onlyThese(task, inPlan);
  const removes = replaces || (asks(besidesNames(plain, inPlan), 'remove') && !asks(plain, 'move'));
  let changed: Outcome = { plan };

  if (removes) {
    if (!inPlan.length) {
      return { refused: words.say('not_in_plan', { place: others[0]!.place.name }) };
    }
    if (!here.length) return isOn(task, inPlan[0]!);
    // Each round starts from changed.plan; starting from plan would bring back the stop removed
    // before.
    for (const one of here)
      changed = { plan: { ...plan, days: withoutStop(changed.plan, one, task) } };
    const isBoth = replaces || asks(plain, 'add');
    // A mere removal ends here. Otherwise the code goes on to add the others.
    if (!isBoth) return changed;
    // What comes instead stands on the same day.
    task = { ...task, at: replaces ? here[0]!.at : task.at };
  } else if (inPlan.length) {
    const to = dayNamed(plain, plan.days.length);
    const emptied = task.hasRoom ? (task.daysBefore?.named?.[0] ?? null) : null;
    // A day named in the text comes first, then the day of the task, then, where a removal has
    // left room, the first day named before. "Day 3" becomes 2.
    const target = to === null ? (task.at ?? emptied) : to - 1;
    // Places that are on the target day already are left alone; if that is all of them, nothing
    // moves.
    const away = inPlan.filter(({ at }) => at !== target);
    if (target === null || !away.length) return isOn(task, inPlan[0]!);
    for (const one of away) {
      const moved = movePlace({ ...task, plan: changed.plan }, one, target);
      if ('refused' in moved) return moved;
      changed = moved;
    }
  }
  // The text is searched for a day only if the task has none, so a replacement stays on the day of
  // the old place.
  const day = task.at === null ? dayNamed(plain, plan.days.length) : null;
  if (day !== null && !plan.days[day - 1]) {
    return { refused: words.say('no_such_day', { count: plan.days.length }) };
  }
  for (const found of others) {
    const next = { ...task, at: day === null ? task.at : day - 1, plan: changed.plan };
    const added = addPlace(next, found);
    if ('refused' in added) return added;
    changed = added;
  }
  return changed;
};
