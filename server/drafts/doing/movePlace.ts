import { entriesOf, rowOf, untimed } from '../../trips/hours/dayEntries';
import { arrange } from '../hours/arrange';
import { ALL_DAY } from '../hours/dayItems';
import { mealOf } from '../hours/mealOf';
import { eatThere } from '../hours/addPlace';
import { withEntries, type Limits } from '../hours/fitting';
import { onNamedDay } from '../hours/longerDay';
import { roomFor } from '../hours/roomFor';
import { without } from '../hours/squeeze';
import { noRoom, whyNot } from '../hours/whyNot';
import { cityOfDay, type Outcome, type Plan, type Standing, type Work } from '../plan';

export const withoutStop = (
  { days }: Plan,
  { stop, at }: Standing,
  task: Pick<Work, 'telling'>,
): Plan['days'] => {
  const day = days[at]!;
  const entries = entriesOf(day);
  const gone = entries.filter((entry) => entry.stop && rowOf(entry.stop) === rowOf(stop));
  return days.with(at, withEntries(day, without(entries, gone), task.telling));
};

export function movePlace(task: Work, standing: Standing, to: number): Outcome {
  const { plan, telling, words } = task;
  const name = standing.stop.name ?? '';
  if (!plan.days[to]) return { refused: words.say('no_such_day', { count: plan.days.length }) };
  const entry = entriesOf(plan.days[standing.at]!).find(
    ({ stop }) => stop && rowOf(stop) === rowOf(standing.stop),
  );
  const day = plan.days[to];
  const city = cityOfDay(plan.days[standing.at]!);
  if (city && cityOfDay(day) !== city) {
    return { refused: words.say('lies_elsewhere', { place: name, town: words.place(city.city) }) };
  }
  const arranged = (limits: Limits) =>
    entry ? arrange(day, entriesOf(day), [{ entry, begins: ALL_DAY }], task, limits) : null;
  const meal = entry && !entry.meal && mealOf(untimed(entry));
  const isFree = entriesOf(day).some((one) => one.is === 'meal' && one.meal === meal);
  const entries =
    (isFree && eatThere(day, entry!, task)) ||
    (entry && !entry.meal && roomFor(day, entry, task)?.entries) ||
    onNamedDay(day, task, arranged);
  if (!entries) return entry ? whyNot(task, entry, to) : noRoom(task, name, to);
  const days = withoutStop(plan, standing, task);
  return { plan: { ...plan, days: days.with(to, withEntries(day, entries, telling)) } };
}

/** It stands there, and nothing is said of what shall become of it. */
export const isOn = ({ words }: Pick<Work, 'words'>, { stop, at }: Standing): Outcome => ({
  refused: words.say('stands_on', { place: stop.name ?? '', day: at + 1 }),
});
