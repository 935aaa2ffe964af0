import { findPlaces } from '../../planner/reading/findPlaces';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn, knownPlace } from '../../trips/hours/stopEntries';
import { rowOf, stopsOf } from '../draftDays';
import { entriesOf, withStopsInOrder } from '../writeDay';
import { noRoom } from './addPlace';
import { isBehind } from './behind';
import { asks } from './changeWords';
import { placesNamed } from './findNamed';
import { kindsIn } from './moreOf';
import { cityOfDay, isSameTown, visitsOf, type Change, type Standing, type Task } from './plan';
import { numbersIn, withoutDays } from './readRequests';
import { asksToReplace } from './replaced';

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

/** "The cathedral and the castle": the only ones on a day, beside a stop that has its name in the text. */
function byKind(task: Task, at: number, named: Standing[]): Standing[] {
  const city = cityOfDay(task.plan.days[at]!);
  const kinds = kindsIn(city ? findPlaces(task.text, city).rest : task.plain);
  const others = standingOn(task, at).filter(({ stop }) => {
    const found = knownPlace(stop);
    const isNamed = named.some((one) => one.stop === stop);
    return !isNamed && found?.type === 'sight' && kinds.includes(found.place.kind);
  });
  return [...named.filter((one) => one.at === at), ...others];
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
  const today = plan.days.findIndex(({ record }) => record.date === telling.now?.date);
  const days = task.at === null ? [...plan.days.keys()] : [task.at];
  const pairs = days
    .flatMap((at) => [...(inPlan.length ? [] : [byPlace(task, at)]), byKind(task, at, inPlan)])
    .filter(([one, other, third]) => one && other && one !== other && !third);
  const ofToday = pairs.find(([one]) => one!.at === today);
  return ofToday ?? (pairs.length === 1 ? pairs[0]! : null);
}

/** "Swap the cathedral and the castle": each is seen when the other was to be. */
export const swapStops: Change = (task) => {
  const { plain, plan, telling, words } = task;
  if (!asks(plain, 'swap')) return null;
  const [one, other] = pairIn(task) ?? [];
  // "Swap the tower for the castle" of another day brings it here, and the tower goes.
  if (!one || !other || (asksToReplace(task) && one.at !== other.at)) return null;
  const past = [one, other].find((each) => isBehind(each, plan, telling));
  if (past) return { refused: words.say('place_behind', { place: past.stop.name ?? '' }) };
  if (!isSameTown(plan.days[one.at]!, plan.days[other.at]!)) {
    return { refused: words.say('other_town', { one: one.at + 1, other: other.at + 1 }) };
  }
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
    const begins = Math.min(...entriesOf(day).flatMap(({ from }) => from ?? []));
    return withStopsInOrder(day, stops, telling, Number.isFinite(begins) ? begins : 0);
  });
  for (const at of changed) {
    const frame = frameIn(days[at]!.record.date, telling.month);
    const closed = entriesOf(days[at]!).find(
      (entry) =>
        entry.stop &&
        !windowsOf(entry, frame).some(([open, close]) => open <= entry.from! && entry.to! <= close),
    );
    if (closed) return noRoom(task, closed.stop!.name ?? '', at);
  }
  return { plan: { ...plan, days } };
};
