import { mealAt } from '../../../planner/days/chooseMeals';
import { findPlaces } from '../../../planner/reading/findPlaces';
import { entriesOf, entryAt, isSame, rowOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { knownPlace } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { stopsOf } from '../../draftDays';
import { arrange } from '../hours/arrange';
import { isBehind } from '../hours/behind';
import { calledOn } from '../words/calledOn';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { closedOn, fit, mealsOf, reordered, withEntries } from '../hours/fitting';
import { halvesOf } from '../words/halves';
import { callWords, kindWords, kindWordsOf, sightOf } from '../words/sightsMeant';
import {
  todayIn,
  cityOfDay,
  isSameTown,
  visitsOf,
  type Change,
  type Standing,
  type Task,
} from '../plan';
import { numbersIn, withoutDays } from '../words/daysNamed';
import { namesStrange } from './replaceByKind';
import { asksToReplace } from '../words/replaced';
import { noRoom } from '../hours/whyNot';
import { isStill } from '../words/wholeTrip';

const AFTERNOON = 960;

const standingOn = ({ plan }: Task, at: number): Standing[] =>
  visitsOf(plan.days[at]!).map((stop) => ({ stop, at }));

/** "The first two stops", "stops 2 and 4", "the first and the last stop" of a day. */
function byPlace(task: Task, at: number): Standing[] {
  const plain = withoutDays(task.plain);
  if (!asks(plain, 'stops')) return [];
  const all = standingOn(task, at);
  const [first, last] = [asks(plain, 'first'), asks(plain, 'last')];
  const digits = /\d/.test(plain) ? numbersIn(plain, all.length) : [];
  if (digits.length === 2) return digits.flatMap((number) => all[number - 1] ?? []);
  // Nobody wants lunch in the place of the first visit.
  const visits = all.filter(({ stop }) => knownPlace(stop)?.type !== 'restaurant');
  if (first && last) return [visits[0]!, visits.at(-1)!];
  return last ? visits.slice(-2) : first ? visits.slice(0, 2) : [];
}

/** "The cathedral and the castle", or "both museums": the only ones on a day. */
function byKind(task: Task, at: number): Standing[] {
  const called = calledOn(task, at).flatMap(({ entry }) => entry.stop ?? []);
  if (called.length) return called.map((stop) => ({ stop, at }));
  const said = kindWords.filter((word) => asks(task.plain, word));
  return standingOn(task, at).filter(({ stop }) => {
    const found = knownPlace(stop);
    return (
      said.length === 1 && found?.type === 'sight' && kindWordsOf(found.place).includes(said[0]!)
    );
  });
}

/** "The Zorblat Museum" isn't the museum of the day. */
function namesNew(task: Task, { at }: Standing): boolean {
  const city = cityOfDay(task.plan.days[at]!);
  const { old, next } = halvesOf(city ? findPlaces(task.text, city).rest : task.plain);
  return namesStrange(task, old) || namesStrange(task, next);
}

/** "For the museum", and not "for a museum" or "for another one" */
const forThisOne =
  / (?:for|gegen|por|contre) (?!(?:an?|another|some\p{L}*|eine?n?|etwas|une?|una?|otr[oa]) )/u;

/** The two stops that a request names, if it does. */
function pairIn(task: Task): Standing[] | null {
  const { inPlan, others } = placesNamed(task);
  if (others.length) return null;
  if (inPlan.length === 2) return inPlan;
  if (asksToReplace(task) && !forThisOne.test(task.plain)) return null;
  const { plan, telling } = task;
  const today = todayIn(plan, telling);
  const days = task.at === null ? [...plan.days.keys()] : [task.at];
  const pairs = days
    .flatMap((at) => [...(inPlan.length ? [] : [byPlace(task, at)]), byKind(task, at)])
    .filter(([one, other, third]) => one && other && one !== other && !third);
  const ofToday = pairs.find(([one]) => one!.at === today);
  return (
    ofToday ?? (pairs.length === 1 ? pairs[0]! : inPlan.length ? null : acrossDays(task, days))
  );
}

/** "The cathedral and the tower" where each is the only one, on days of their own. */
function acrossDays(task: Task, days: number[]): Standing[] | null {
  const called = days.flatMap((at) =>
    calledOn(task, at).flatMap(({ entry, spot }) =>
      entry.stop ? [{ stop: entry.stop, at, spot }] : [],
    ),
  );
  return called.length === 2 && called[0]!.spot !== called[1]!.spot ? called : null;
}

/** "Swap the first and last stop" is about stops, even where it doesn't say which. */
const isAboutStops = (task: Task): boolean =>
  (asks(task.plain, 'stops', 'towers', ...callWords) || !isStill(placesNamed(task))) &&
  !asksToReplace(task) &&
  !asks(task.plain, 'remove', 'other', 'something', 'one');

/** Which meals a day has, at a table, in a food hall or wherever one likes. */
const eaten = (day: StoredDay): DayEntry[] =>
  entriesOf(day).filter((entry) => {
    const sight = sightOf(entry);
    return entry.meal ?? (sight && mealAt(sight));
  });

/** The food hall that has left a day was its lunch: that is had elsewhere. */
function withMeals({ telling }: Task, before: StoredDay, after: StoredDay): StoredDay {
  return eaten(before).reduce((day, { from, to }) => {
    if (from === null || to === null) return day;
    const meal = from < AFTERNOON ? 'lunch' : 'dinner';
    const isHad = eaten(day).some((one) => (one.from ?? 0) < AFTERNOON === from < AFTERNOON);
    if (isHad) return day;
    const entry = { is: 'meal', meal, isGivenUp: true, from, to } as const;
    const fitted = fit(day, entriesOf(day), telling, entry);
    return fitted ? withEntries(day, fitted.entries, telling) : day;
  }, after);
}

/** Each of two stops at the hour of the other, and all else about where it was. */
function withTurned(task: Task, one: Standing, other: Standing): StoredDay[] | null {
  const { days } = task.plan;
  const entryOf = ({ stop, at }: Standing) =>
    entriesOf(days[at]!).find((entry) => entry.stop && rowOf(entry.stop) === rowOf(stop))!;
  const [a, b] = [entryOf(one), entryOf(other)];
  if (a.from === null || b.from === null) return null;
  const at = (entry: DayEntry, from: number) =>
    entryAt(entry, from, from + entry.to! - entry.from!);
  const [first, second] = [at(b, a.from), at(a, b.from)];
  const turned = (entry: DayEntry) =>
    isSame(entry, a) ? first : isSame(entry, b) ? second : entry;
  const changed = [...new Set([one.at, other.at])].map((index) => {
    const day = days[index]!;
    const entries = entriesOf(day).map(turned);
    return { index, day, order: arrange(day, entries, [], task) };
  });
  const isTurned = ({ order }: (typeof changed)[number]) => {
    const spotOf = ({ stop }: DayEntry) => order!.findIndex((entry) => entry.stop === stop);
    return one.at !== other.at || spotOf(a) < spotOf(b) !== a.from! < b.from!;
  };
  return changed.every((each) => each.order && isTurned(each))
    ? changed.reduce(
        (all, { index, day, order }) =>
          all.with(index, withMeals(task, day, withEntries(day, order!, task.telling))),
        days,
      )
    : null;
}

/** "Swap the cathedral and the castle": each is seen when the other was to be. */
export const swapStops: Change = (task) => {
  const { plain, plan, telling, words } = task;
  if (!asks(plain, 'swap')) return null;
  const [one, other] = pairIn(task) ?? [];
  if ((!one || !other) && isAboutStops(task)) {
    const isOfDay = task.at === null && asks(plain, 'stops');
    return { refused: words.say(isOfDay ? 'which_day' : 'which_stop', {}) };
  }
  // "Swap the tower for the castle" of another day brings it here, and the tower goes.
  if (!one || !other || (asksToReplace(task) && one.at !== other.at)) return null;
  if (namesNew(task, one)) return { refused: words.say('unknown_stop', {}) };
  const isTable = ({ stop }: Standing) => knownPlace(stop)?.type === 'restaurant';
  // Nobody has lunch at the hour of a museum.
  if (isTable(one) !== isTable(other))
    return { refused: words.say('order_stays', { day: one.at + 1 }) };
  const past = [one, other].find((each) => isBehind(each, plan, telling));
  if (past) return { refused: words.say('place_behind', { place: past.stop.name ?? '' }) };
  if (!isSameTown(plan.days[one.at]!, plan.days[other.at]!)) {
    return { refused: words.say('other_town', { one: one.at + 1, other: other.at + 1 }) };
  }
  const turned = withTurned(task, one, other);
  if (turned) return { plan: { ...plan, days: turned } };
  const changed = new Set([one.at, other.at]);
  const days = plan.days.map((day, at) => {
    if (!changed.has(at)) return day;
    const stops = stopsOf(day).map((stop) =>
      rowOf(stop) === rowOf(one.stop)
        ? other.stop
        : rowOf(stop) === rowOf(other.stop)
          ? one.stop
          : stop,
    );
    return withMeals(task, day, reordered(day, stops, telling));
  });
  for (const at of changed) {
    const closed = closedOn(days[at]!, telling);
    if (closed) return noRoom(task, closed.name ?? '', at);
    if (one.at === other.at && mealsOf(days[at]!) !== mealsOf(plan.days[at]!))
      return { refused: words.say('order_stays', { day: at + 1 }) };
  }
  return { plan: { ...plan, days } };
};
