import { numberOf, numberSource } from '../../../planner/words/lexicon';
import { asks, patternsOf } from './changeWords';
import { namesAny } from './namesAny';
import { kindsIn, kindWords, sightOf } from './sightsMeant';
import { todayIn, visitsOf, type Standing, type Task } from '../plan';
import { dayNamed, dayNumber, numberSaid, withoutDays } from './daysNamed';

const stop = patternsOf('stops');
const [last, next] = (['last', 'next'] as const).map(
  (word) => new RegExp(`${patternsOf(word)} ?の?${stop}|${stop} ${patternsOf(word)}`, 'u'),
);

const anyKind = patternsOf(...kindWords);

/** "The second museum": the number of a stop among those of its kind; null where none is named so. */
export function numberOfKind(plain: string): number | null {
  const rest = withoutDays(plain);
  return asks(plain, 'add', 'more') || !kindsIn(rest).length ? null : numberSaid(rest, anyKind);
}

const counted = new RegExp(`(${numberSource}) ?[个個座家]?(?:개의? )?${anyKind}`, 'u');

/** "美術館が三つ" */
const countedBehind = new RegExp(`${anyKind}[がはを]? ?(${numberSource}) ?(?:つ|か所|軒)`, 'u');

/** How many of a kind are meant: 1 for "a museum", 2 for "two museums", or null. */
export function countOfKind(plain: string): number | null {
  const rest = withoutDays(plain);
  const found = counted.exec(rest) ?? countedBehind.exec(rest);
  return numberOf(found?.[1] ?? '') || (namesAny(plain) ? 1 : null);
}

/** "The second museum" of the day that a request names, or else of the only day that has so many. */
export function stopOfKind({ plain, at, plan }: Task): Standing | null {
  const number = numberOfKind(plain);
  const named = at ?? (dayNamed(plain, plan.days.length) ?? 0) - 1;
  const kinds = kindsIn(withoutDays(plain));
  const found = [...plan.days.entries()].flatMap(([day, visited]) => {
    if (named >= 0 && day !== named) return [];
    const ofKind = visitsOf(visited).filter((stop) =>
      kinds.includes(sightOf({ stop })?.kind ?? ''),
    );
    const stop = number !== null && ofKind[number - 1];
    return stop ? [{ stop, at: day }] : [];
  });
  return found.length === 1 ? found[0]! : null;
}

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
