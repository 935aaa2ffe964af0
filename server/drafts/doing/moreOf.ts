import { suits } from '../../planner/days/sightWorth';
import type { Sight } from '../../planner/guide/places.types';
import { entriesOf } from '../../trips/hours/dayEntries';
import { entryFor, frameIn, plainTaste } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { withEntryAt } from '../hours/atHour';
import { fit, withEntries } from '../hours/fitting';
import { cityOfDay, daysAt, isInPlan, mostVisits, newStop, visitsOf, type Work } from '../plan';

export const isFamous = ({ tags }: Sight) => tags.includes('iconic_sites');

/** So much way is worth it. */
const longestDetour = 45;
/** The same in place of a stop that took a way as well. */
const wayOfAnother = 90;

const [MORNING, AFTERNOON, LATEST, STEP] = [540, 780, 1290, 30];

/** One of these sights in a part of the day: "a temple in the morning". */
function withSightAt(task: Work, day: StoredDay, sights: Sight[], [from, to]: readonly number[]) {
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

interface Options {
  isNight?: boolean;
  /** Something else has made room for it. */
  hasRoom?: boolean;
  /** Between which it shall begin. */
  hours?: readonly [number, number] | null;
}

/** One more sight of a kind. */
export function withSight(
  task: Work,
  day: StoredDay,
  isWanted: (sight: Sight) => boolean,
  { isNight = false, hasRoom = task.hasRoom, hours = null }: Options = {},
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
export function nothingMore(task: Work, isWanted: (sight: Sight) => boolean) {
  const cities = new Set(daysAt(task).map((at) => cityOfDay(task.plan.days[at]!)));
  const all = [...cities].flatMap((city) => city?.sights.filter(isWanted) ?? []);
  const isPlanned = all.length > 0 && all.every(({ id }) => isInPlan(task.plan, id));
  return isPlanned ? 'all_planned' : 'nothing_fits';
}
