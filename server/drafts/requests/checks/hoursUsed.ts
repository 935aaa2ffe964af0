import { entriesOf } from '../../../trips/hours/dayEntries';
import type { Checked } from './asAsked';
import { asks, type ChangeWord } from '../words/changeWords';
import { clocksSaid, countsTime } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import { daysAt, type Plan } from '../plan';

const HALF_DAY = 720;
/** A day that shall begin at ten may begin when the first place opens. */
const NEARLY = 60;
export const edges = [
  'before',
  'after',
  'begin',
  'lateStart',
  'cleared',
  'free',
] as const satisfies ChangeWord[];
const isHour = (from: number | null, at: number) => from !== null && (from - at) % HALF_DAY === 0;

/** Whether nothing of a day goes on over an hour, on the clock of twelve hours or of twenty-four. */
function isEdge(day: Plan['days'][number], at: number): boolean {
  const timed = entriesOf(day).filter(({ from }) => from !== null);
  return [at, at + HALF_DAY].some((hour) => {
    const isFree = timed.every(({ from, to }) => to! <= hour || from! >= hour);
    const first = Math.min(...timed.map(({ from }) => from!));
    return isFree || (first >= hour && first <= hour + NEARLY);
  });
}

/** Whether something begins at an hour that is said, or did so before. */
export function isHourUsed({ task, plain, after, changed, named }: Checked, at: number): boolean {
  const days = named ?? changed;
  const stands = (plan: Plan) =>
    days.some(
      (day) => plan.days[day] && entriesOf(plan.days[day]!).some(({ from }) => isHour(from, at)),
    );
  const isOther = clocksSaid(plain).length > 1 && stands(task.plan);
  return (
    isOther ||
    stands(after) ||
    (asks(plain, ...edges) && days.some((day) => isEdge(after.days[day]!, at)))
  );
}

/** "Dinner at 8" isn't served by a lunch at that hour. */
export function isMealThen({ task, after, changed, named }: Checked, part: string): boolean {
  const meal = mealNamed(part);
  const [clock, other] = clocksSaid(part);
  if (!meal || !clock || other || asks(part, ...edges)) return true;
  // Where it is so on several days, it is so on all.
  const isEach = changed.length > 1 && !named;
  const days = isEach ? daysAt({ ...task, at: null }) : changed;
  const meals = days.flatMap((at) => entriesOf(after.days[at]!).filter((one) => one.meal === meal));
  return meals.every(({ from }) => isHour(from, clock.at));
}

/** "An hour later" is later by an hour, or as early or late as it is open. */
export function isSpanUsed({ task, plain, after, changed, named }: Checked): boolean {
  if (clocksSaid(plain).length || !countsTime(plain)) return true;
  // "An hour more for lunch" is how long it takes.
  if (!asks(plain, 'later', 'earlier', 'move', 'everything', 'remove', ...edges)) return false;
  const hours = ({ days }: Plan) =>
    changed.flatMap((at) => entriesOf(days[at]!).map(({ from }) => from));
  const meal = mealNamed(plain);
  const isLeft = (at: number) =>
    !changed.includes(at) && entriesOf(after.days[at]!).some((one) => one.meal === meal);
  const isPartly =
    !!meal && !named && changed.length > 1 && daysAt({ ...task, at: null }).some(isLeft);
  return !isPartly && hours(task.plan).join() !== hours(after).join();
}

/** A day that is named and has stayed as it was, from 0, though what is asked for isn't there yet. */
export function dayUnused({ task, plain, after, changed, named, places }: Checked): number | null {
  const own = places.inPlan.map(({ at }) => at);
  const clocks = clocksSaid(plain);
  const isDone = (at: number) => {
    const entries = entriesOf(after.days[at]!);
    if (clocks.length)
      return entries.some(({ from }) => clocks.some((one) => isHour(from, one.at)));
    return !asks(plain, 'add', 'more', 'swap') || asks(plain, 'remove', 'calmer', 'lessWalking');
  };
  const isLeft = (at: number) => !changed.includes(at) && !own.includes(at) && !isDone(at);
  return task.hasRoom ? null : (named?.find(isLeft) ?? null);
}
