import { suits } from '../../../planner/days/sightWorth';
import type { Sight } from '../../../planner/guide/places.types';
import type { StoredDay } from '../../../trips/trips';
import { has } from '../../../planner/words/lexicon';
import { entryFor, frameIn, plainTaste } from '../../../trips/hours/stopEntries';
import { entriesOf, isSame } from '../../../trips/hours/dayEntries';
import { withEntryAt } from '../hours/atHour';
import { asks } from '../words/changeWords';
import { eachDay } from '../words/eachDay';
import { fit, withEntries, worthOf } from '../hours/fitting';
import { hoursNamed } from './freeHours';
import { ordersMore } from '../words/ordersMore';
import { partsOf } from '../words/readRequests';
import { isNightly, kindsIn, sightOf, sightsMeant } from '../words/sightsMeant';
import { countOfKind, numberOfKind } from '../words/stopNumbered';
import {
  cityOfDay,
  daysAt,
  isInPlan,
  mostVisits,
  newStop,
  visitsOf,
  type Change,
  type Task,
} from '../plan';

export const isFamous = ({ tags }: Sight) => tags.includes('iconic_sites');

/** So much way is worth it. */
const longestDetour = 45;
/** The same in place of a stop that took a way as well. */
const wayOfAnother = 90;

const [MORNING, AFTERNOON, LATEST, STEP] = [540, 780, 1290, 30];

/** One of these sights in a part of the day: "a temple in the morning". */
function withSightAt(task: Task, day: StoredDay, sights: Sight[], [from, to]: readonly number[]) {
  const city = cityOfDay(day)!;
  const begins = Math.max(from!, from! < AFTERNOON && from! > 0 ? AFTERNOON : MORNING);
  for (const place of sights) {
    const stop = newStop({ type: 'sight', place }, city, task.newRow());
    for (let hour = begins; hour < Math.min(to!, LATEST); hour += STEP) {
      const placed = withEntryAt(task, day, entryFor(stop, hour)!, hour);
      if (placed) return placed;
    }
  }
  return null;
}

/** One more sight of a kind. */
export function withSight(
  task: Task,
  day: StoredDay,
  isWanted: (sight: Sight) => boolean,
  isNight = false,
  hasRoom = task.hasRoom,
): StoredDay | null {
  const { plan, telling, newRow } = task;
  const city = cityOfDay(day);
  if (!city) return null;
  const entries = entriesOf(day);
  const frame = frameIn(day.record.date, telling.month);
  const free = city.sights
    .filter((sight) => isWanted(sight) && (isNight || sight.kind !== 'nightlife'))
    .filter((sight) => !isInPlan(plan, sight.id) && suits(sight, plainTaste, frame))
    .slice(0, 12);
  if (!hasRoom && visitsOf(day).length >= mostVisits) return null;
  const hours = hoursNamed(task.plain);
  if (hours && !hasRoom) return withSightAt(task, day, free, hours);
  const options = free.flatMap((sight, rank) => {
    const stop = newStop({ type: 'sight', place: sight }, city, newRow());
    const fitted = fit(day, entries, telling, entryFor(stop)!);
    return fitted && fitted.addedMinutes <= (hasRoom ? wayOfAnother : longestDetour)
      ? [{ entries: fitted.entries, cost: fitted.addedMinutes + rank * 3 }]
      : [];
  });
  const best = options.sort((a, b) => a.cost - b.cost)[0];
  return best ? withEntries(day, best.entries, telling) : null;
}

/** Why there is nothing more of a kind to add. */
export function nothingMore(task: Task, isWanted: (sight: Sight) => boolean) {
  const cities = new Set(daysAt(task).map((at) => cityOfDay(task.plan.days[at]!)));
  const all = [...cities].flatMap((city) => city?.sights.filter(isWanted) ?? []);
  const isPlanned = all.length > 0 && all.every(({ id }) => isInPlan(task.plan, id));
  return isPlanned ? 'all_planned' : 'nothing_fits';
}

/** More of what the traveller likes, or none of what they don't. */
export const moreOf: Change = (task) => {
  const { plain, telling } = task;
  // "Drop it and add something else"
  const isAny = task.hasRoom && asks(plain, 'other', 'something') && !sightsMeant(plain);
  const isWanted = isAny || asks(plain, 'excursion') ? () => true : sightsMeant(plain);
  if (!isWanted) return null;
  if (asks(plain, 'remove')) {
    // "The second museum", where there is one
    if (numberOfKind(plain) !== null) return { refused: task.words.say('which_stop', {}) };
    const isNamed = (part: string) =>
      asks(part, 'remove') &&
      !!sightsMeant(part) &&
      // "One sight fewer", "the children don't want to"
      (kindsIn(part).length > 0 || !asks(part, 'stops', 'family_friendly'));
    if (!partsOf(plain).some(isNamed)) return null;
    // "Drop it and a garden instead" doesn't say what.
    if (asks(plain, 'instead')) return null;
    const kinds = kindsIn(plain);
    const isUnwanted = (sight: Sight | null) =>
      !!sight && (kinds.length > 0 ? kinds.includes(sight.kind) : isWanted(sight));
    const [first, last] = hoursNamed(plain) ?? [0, Infinity];
    const all = daysAt(task)
      .flatMap((at) => entriesOf(task.plan.days[at]!))
      .filter((entry) => isUnwanted(sightOf(entry)))
      .filter(({ from }) => (from ?? first) >= first && (from ?? first) < last)
      .sort((one, other) => worthOf(one.stop!) - worthOf(other.stop!));
    // "Fewer museums" are some all the same.
    const some = has(plain, 'fewer') ? Math.ceil(all.length / 2) : all.length;
    const gone = all.slice(0, countOfKind(plain) ?? some);
    return eachDay(
      task,
      (day) => {
        const entries = entriesOf(day);
        const left = entries.filter((one) => !gone.some((entry) => isSame(entry, one)));
        return left.length < entries.length ? withEntries(day, left, telling) : null;
      },
      'nothing_changed',
    );
  }
  const isNamed = (part: string) => !!sightsMeant(part) || asks(part, 'excursion');
  if (!isAny && !ordersMore(plain, isNamed)) return null;
  const refusal = nothingMore(task, isWanted);
  return eachDay(task, (day, _at, now) => withSight(now, day, isWanted, isNightly(plain)), refusal);
};
