import type { Meal } from '../../../planner/days/dayTask.types';
import { clockOf, type Window } from '../../../planner/guide/openHours';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { cityOf } from '../../../planner/guide/places';
import { windowsOf } from '../../../trips/hours/fitDay';
import { entryFor, frameIn, knownPlace } from '../../../trips/hours/stopEntries';
import { plainText } from '../../../planner/words/plainText';
import { entriesOf, rowOf } from '../../../trips/hours/dayEntries';
import { addPlace } from '../hours/addPlace';
import { arrange, mealOf, setTo } from '../hours/arrange';
import { isBehind } from '../hours/behind';
import { limitsOf, withEntries } from '../hours/fitting';
import { moveHour } from './moveHour';
import { orderStops } from './orderStops';
import { hours, isSunset } from './partOfDay';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { clocksSaid } from '../words/hourAsked';
import { mealNamed } from '../hours/mealTables';
import { withoutStop } from './namedPlaces';
import {
  awayFrom,
  cityOfDay,
  daysAt,
  isOver,
  newStop,
  visitsOf,
  type Change,
  type Outcome,
  type Standing,
  type Task,
} from '../plan';
import { kindsIn } from '../words/sightsMeant';
import { swapStops } from './swapStops';
import { noRoom, whyNot } from '../hours/whyNot';

function standing({ plan }: Task, { place }: FoundPlace): Standing | null {
  const key = `d:${place.id}`;
  const at = plan.days.findIndex((day) => visitsOf(day).some(({ stop_key }) => stop_key === key));
  const stop = plan.days[at] && visitsOf(plan.days[at]).find(({ stop_key }) => stop_key === key);
  return stop ? { stop, at } : null;
}

type Part = 'forenoon' | 'afternoon' | 'evening';

/** "The gardens instead of the palace": on its day, or on another one where they are closed on that. */
export const instead =
  (old: FoundPlace, next: FoundPlace): Change =>
  (task) => {
    const { plan, telling, words } = task;
    const gone = standing(task, old);
    if (!gone) return { refused: words.say('not_in_plan', { place: old.place.name }) };
    if (isBehind(gone, plan, telling))
      return { refused: words.say('place_behind', { place: old.place.name }) };
    const left = { ...task, plan: { ...plan, days: withoutStop(plan, gone, task) } };
    const there = addPlace({ ...left, at: gone.at }, next);
    if ('plan' in there) return there;
    const others = [...plan.days.keys()]
      .filter((at) => at !== gone.at && !isOver(plan.days[at]!, telling))
      .sort((a, b) => visitsOf(plan.days[a]!).length - visitsOf(plan.days[b]!).length);
    for (const at of others) {
      const elsewhere = addPlace({ ...left, at }, next);
      if ('plan' in elsewhere) return elsewhere;
    }
    return there;
  };

/** "The Vatican" is its museums and its church, and "the Vatican Museums" aren't. */
function sameTown({ plan, text, written = text }: Task, { place }: FoundPlace, at: number) {
  const [town] = place.name.split(' ');
  if (kindsIn(plainText(written)).length || town === cityOf(place.id)?.city) return [];
  return visitsOf(plan.days[at]!).flatMap((stop) => {
    const found = knownPlace(stop);
    const isThere =
      found?.type === 'sight' && found.place.address?.split(', ').at(-1)?.includes(town!);
    return isThere && found.place.id !== place.id ? [found] : [];
  });
}

/** "The castle after lunch" */
export const besideMeal =
  (found: FoundPlace, side: 'before' | 'after', meal: Meal): Change =>
  (task) => {
    const { plan, words, telling } = task;
    const meant = standing(task, found);
    if (!meant) return { refused: words.say('not_in_plan', { place: found.place.name }) };
    const { at, stop } = meant;
    const day = plan.days[at]!;
    const isMeant = (one: ReturnType<typeof entriesOf>[number]) =>
      !!one.stop && rowOf(one.stop) === rowOf(stop);
    const entries = entriesOf(day);
    const entry = entries.find(isMeant);
    const eaten = entries.find((one) => mealOf(one) === meal);
    if (!entry || entry.from === null || !eaten) return null;
    const isSo = (one: typeof entry, other: typeof entry) =>
      side === 'after' ? one.from! >= other.to! : one.to! <= other.from!;
    if (isSo(entry, eaten)) {
      const also = sameTown(task, found, at).find((one) => {
        const its = entries.find(({ stop: its }) => its?.stop_key === `d:${one.place.id}`);
        return its?.from != null && !isSo(its, eaten);
      });
      if (!also) return { refused: words.say('nothing_changed', {}) };
      const both = besideMeal(also, side, meal)({ ...task, written: also.place.name });
      const now = both && 'plan' in both ? entriesOf(both.plan.days[at]!) : [];
      const isKept = now.some(
        (one) =>
          isMeant(one) &&
          isSo(
            one,
            now.find((other) => mealOf(other) === meal)!,
          ),
      );
      return isKept ? both : noRoom(task, also.place.name, at);
    }
    const begins: Window =
      side === 'after' ? [eaten.to!, 1440] : [0, eaten.from! - (entry.to! - entry.from)];
    const others = entries.filter((one) => one !== entry);
    const order = arrange(day, others, [{ entry, begins }], task);
    const isGood =
      order &&
      isSo(
        order.find(isMeant)!,
        order.find((one) => mealOf(one) === meal)!,
      );
    if (!isGood) {
      const ordered = orderStops({ ...task, at });
      return ordered && 'plan' in ordered ? ordered : noRoom(task, found.place.name, at);
    }
    return { plan: { ...plan, days: plan.days.with(at, withEntries(day, order, telling)) } };
  };

/** "Dinner by eight at the latest": where it is earlier, it stays. */
export const eatenBy =
  (meal: Meal, latest: number): Change =>
  (task) => {
    const late = daysAt(task).filter((at) =>
      entriesOf(task.plan.days[at]!).some((one) => mealOf(one) === meal && one.from! > latest),
    );
    let changed: Outcome = { refused: task.words.say('nothing_changed', {}) };
    for (const at of late) {
      const plan = 'plan' in changed ? changed.plan : task.plan;
      const next = moveHour({ ...task, at, plan, plain: `${meal} at ${clockOf(latest)}` });
      if (!next || 'refused' in next) return next;
      changed = next;
    }
    return changed;
  };

const EVENING = 1080;
/** So much a meal may shift. */
const HUNGRY = 60;

/** "The castle before the tower": they change places, or else the day is put in order. */
export const inThisOrder =
  ([first, next]: [FoundPlace, FoundPlace]): Change =>
  (task) => {
    const [one, other] = [standing(task, first), standing(task, next)];
    if (!one || !other) return null;
    const stops = visitsOf(task.plan.days[one.at]!);
    if (stops.indexOf(one.stop) < stops.indexOf(other.stop))
      return { refused: task.words.say('nothing_changed', {}) };
    const ordered = orderStops({ ...task, at: one.at });
    const mealsIn = ({ days }: Task['plan']) =>
      entriesOf(days[one.at]!).flatMap((entry) => (mealOf(entry) ? entry.from! : []));
    const meals = mealsIn(task.plan);
    const isInTime = (from: number, index: number) => Math.abs(from - meals[index]!) <= HUNGRY;
    if (ordered && 'plan' in ordered && mealsIn(ordered.plan).every(isInTime)) return ordered;
    const text = `swap ${first.place.name} and ${next.place.name}`;
    const turned = swapStops({ ...task, at: one.at, text, plain: plainText(text) });
    return turned && 'plan' in turned ? turned : ordered;
  };

const SOON = 45;

/** "The palace first thing in the morning" */
export const atFirst =
  (found: FoundPlace): Change =>
  (task) => {
    const { plan, telling } = task;
    const meant = standing(task, found);
    if (!meant) return null;
    const day = plan.days[meant.at]!;
    const entries = entriesOf(day);
    const entry = entries.find((one) => one.stop && rowOf(one.stop) === rowOf(meant.stop))!;
    const { start } = limitsOf(day, telling);
    const open = windowsOf(entry, frameIn(day.record.date, telling.month))[0]?.[0] ?? 0;
    const begins: Window = [0, Math.max(start, open) + SOON];
    const others = entries.filter((one) => one !== entry);
    const order = arrange(day, others, [{ entry, begins }], task);
    const first = order?.find(({ from }) => from !== null);
    if (!first?.stop || rowOf(first.stop) !== rowOf(meant.stop))
      return whyNot(task, entry, meant.at);
    return { plan: { ...plan, days: plan.days.with(meant.at, withEntries(day, order!, telling)) } };
  };

/** What is asked for is so already. */
export const isSoAlready: Change = ({ words }) => ({ refused: words.say('nothing_changed', {}) });

/** What is new, in a part of the day or beside a meal: on the day that is named, or where it is nearest. */
export const newThen =
  (found: FoundPlace, when: Part | { side: 'before' | 'after'; meal: Meal }): Change =>
  (task) => {
    const { plan, telling, at } = task;
    const city = cityOf(found.place.id);
    const added = city && newStop(found, city, task.newRow());
    if (!added || !/^(?:sight|area)$/.test(found.type)) return null;
    const days = daysAt(task).filter((index) => cityOfDay(plan.days[index]!) === city);
    if (!days.length) return addPlace(task, found);
    let refusal: Outcome = noRoom(task, found.place.name, at);
    for (const index of days.sort(
      (one, other) =>
        awayFrom(plan.days[one]!, found.place) - awayFrom(plan.days[other]!, found.place),
    )) {
      const day = plan.days[index]!;
      const entries = entriesOf(day);
      const entry = entryFor(added);
      const eaten =
        typeof when === 'string' ? null : entries.find((one) => mealOf(one) === when.meal);
      if (!entry || (typeof when !== 'string' && !eaten)) continue;
      const begins: Readonly<Window> =
        typeof when === 'string'
          ? hours[when]
          : when.side === 'after'
            ? [eaten!.to!, EVENING]
            : [0, eaten!.from! - (entry.to! - entry.from!)];
      const order = arrange(day, entries, [{ entry, begins }], task);
      if (order) {
        // It stays there, whatever is asked for next.
        const kept = order.map((one) => (one.stop === entry.stop ? setTo(one, one.from!) : one));
        return { plan: { ...plan, days: plan.days.with(index, withEntries(day, kept, telling)) } };
      }
      refusal = whyNot(task, entry, index, begins[0]);
    }
    return refusal;
  };

/** "The fountain on Thursday evening", which isn't in the plan yet */
export const newInPart: Change = (task) => {
  const { plain, at } = task;
  const [part, more] = (['forenoon', 'afternoon', 'evening'] as const).filter((one) =>
    asks(plain, one),
  );
  if (at === null || !part || more || clocksSaid(plain).length || isSunset(plain)) return null;
  if (mealNamed(plain) || asks(plain, 'remove', 'replace', 'swap', 'cleared', 'keep')) return null;
  const { inPlan, others } = placesNamed(task);
  const [added, other] = others;
  return added && !other && !inPlan.length ? newThen(added, part)(task) : null;
};
