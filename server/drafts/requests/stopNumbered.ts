import { asks, patternsOf } from './changeWords';
import { todayIn, visitsOf, type Standing, type Task } from './plan';
import { dayNamed, dayNumber, numberSaid, withoutDays } from './readRequests';

const stop = patternsOf('stops');
const [last, next] = (['last', 'next'] as const).map(
  (word) => new RegExp(`${patternsOf(word)} ?${stop}|${stop} ${patternsOf(word)}`, 'u'),
);

/** "Stop 3", "the last stop", "the next stop": of the day that a request names, or else of today. */
export function stopNumbered({ plain, at, plan, telling }: Task): Standing[] {
  if (!asks(plain, 'stops') || asks(plain, 'swap', 'add')) return [];
  const { days, begun = [] } = plan;
  const named = dayNamed(plain, days.length);
  const today = todayIn(plan, telling);
  const day = at ?? (named === null ? today : named - 1);
  if (!days[day]) return [];
  const ahead = visitsOf(days[day]).map((one) => ({ stop: one, at: day }));
  const all = [...begun.filter((one) => one.at === day), ...ahead];
  const rest = withoutDays(plain);
  const number = numberSaid(rest, stop);
  // "The last two stops" are more than one.
  const isOne = !new RegExp(dayNumber, 'u').test(rest);
  const found =
    number !== null
      ? all[number - 1]
      : !isOne
        ? undefined
        : last!.test(rest)
          ? all.at(-1)
          : next!.test(rest) && day === today
            ? ahead[0]
            : undefined;
  return found ? [found] : [];
}
