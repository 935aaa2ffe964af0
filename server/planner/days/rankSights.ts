import { kilometres } from '../guide/distance';
import type { Sight } from '../guide/places.types';
import type { DayTask } from './dayTask.types';
import { exhibitions } from './sightWorth';

const isAlike = (one: Sight, other: Sight) =>
  (one.kind === other.kind && kilometres(one, other) > 1.2) ||
  [one, other].every(({ kind }) => exhibitions.includes(kind));

const neighbours = (sight: Sight, open: Sight[]) =>
  open.filter(
    (each) => each !== sight && each.tags.includes('iconic_sites') && kilometres(each, sight) < 1.5,
  ).length;

/** The best next sights: worth a visit, and near what the day already has. */
export function rankSights(
  { taste, isOnly, least = 2 }: DayTask,
  open: Sight[],
  chosen: Sight[],
  worth: Map<number, number>,
  minutes: number,
): Sight[] {
  // Two museums a day are enough, unless one comes for them.
  const repeated = taste.interests.includes('art_galleries') ? 0 : 14;
  const value = (sight: Sight) => {
    const away = chosen.map((each) => kilometres(each, sight));
    const far = taste.shortWays ? 1.6 : 1;
    const near = away.length === 0 ? 0 : (Math.min(...away) * 16 + Math.max(...away) * 8) * far;
    const again = chosen.some((each) => isAlike(each, sight)) ? repeated : 0;
    // Neighbours are seen together, as the Colosseum and the Forum are: one ticket, one walk.
    const isNext = away.some((km) => km < 1.2) ? 14 : 0;
    const evenings = chosen.some((each) => each.best === 'evening' && sight.best === 'evening');
    // The first sight of a day is the one worth coming for, however long it takes.
    const isFirst = chosen.length === 0;
    const length = isFirst ? 0 : Math.abs(minutes - sight.minutes) / 5;
    // One day goes where many famous things stand together.
    const company = isOnly && isFirst ? Math.min(4, neighbours(sight, open)) * 5 : 0;
    const long = isOnly ? Math.max(0, sight.minutes - (isFirst ? 210 : 90)) / 2 : 0;
    return (
      worth.get(sight.id)! + isNext + company - near - again - length - long - (evenings ? 25 : 0)
    );
  };
  const isThin = chosen.reduce((sum, sight) => sum + sight.minutes, 0) < 150;
  return open
    .filter((sight) => !chosen.includes(sight))
    .map((sight) => ({ sight, value: value(sight) }))
    .filter((each) => chosen.length < least || each.value > (isThin ? -70 : -40))
    .sort((a, b) => b.value - a.value || a.sight.id - b.sight.id)
    .map((each) => each.sight);
}
