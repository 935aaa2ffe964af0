import { knownPlace } from '../../../trips/hours/stopEntries';
import { nightIndex } from '../../../trips/stops/dayEnds';
import type { StoredDay } from '../../../trips/trips';
import { atPlaceOf, stopsOf } from '../../draftDays';
import { entriesOf, rowOf } from '../../../trips/hours/dayEntries';
import { arrange } from '../hours/arrange';
import { asks, patternsOf } from '../words/changeWords';
import { limitsOf, withEntries } from '../hours/fitting';
import { rehome } from '../hours/rehome';
import { squeeze } from '../hours/squeeze';
import { isClosedOn, whyNot } from '../hours/whyNot';
import { isAtSea, isJourney, isOver, isSameTown, visitsOf, type Change, type Plan } from '../plan';
import { dayNumber, numbersIn } from '../words/daysNamed';

const bedOf = (day: StoredDay) => stopsOf(day)[nightIndex(day.record)];

/** What is done on `day` at the place of `there` in the trip: where one sleeps stays as it is. */
export function putAt(day: StoredDay, there: StoredDay): StoredDay {
  const [bed, newBed] = [bedOf(day), bedOf(there)];
  const visits = stopsOf(day).filter((stop) => stop !== bed);
  const { location_to_start, location_for_sleep, stay } = there.record;
  const placed = atPlaceOf(day, there);
  return {
    ...placed,
    record: {
      ...placed.record,
      location_to_start,
      location_for_sleep,
      stay,
      destinations: newBed ? [...visits, newBed] : visits,
    },
  };
}

/** "Days 2 and 3", and not "the cable car on day 2 and the boat on day 3" */
const between = [
  '[\\s,]|days?|tage?n?|jours?|dias?|اليوم|يوم|and|und|et|y|with|mit|gegen|avec|con|por|for|the|le|el|den|و|ب',
  '[第天日目号と和跟与]|일차?|[둘셋넷]?째|날|이?랑|하고|[은는을를과와]',
].join('|');
const twoDays = new RegExp(`${dayNumber}(?:${between})*${dayNumber}`, 'u');

const last = patternsOf('last');
const lastTwo = new RegExp(`${last} ?(?:${dayNumber}|beiden) |${dayNumber} ${last}`, 'u');

/** "Cambia el día 7 por el 8", which would be a replacement between places. */
const dayForDay = /cambi\p{L}+ (?:el )?dia \d+ (?:por|con) (?:el )?(?:dia )?\d+/u;

export const swapDays: Change = (task) => {
  const { plain, at, plan, telling, words } = task;
  if (!asks(plain, 'swap') && !dayForDay.test(plain)) return null;
  const count = plan.days.length;
  if (!twoDays.test(plain) && !asks(plain, 'last') && at === null)
    return { refused: words.say('which_days', {}) };
  const numbers = numbersIn(plain, count);
  const isLastTwo = lastTwo.test(plain);
  const named = isLastTwo
    ? [count - 1, count]
    : at === null || numbers.length > 1
      ? numbers
      : [at + 1, ...numbers];
  const [one, other] = [...new Set(named)].map((number) => number - 1);
  if (one === undefined || other === undefined || named.length > 2) {
    return numbers.length || at === null ? { refused: words.say('which_days', {}) } : null;
  }
  const [a, b] = [plan.days[one], plan.days[other]];
  if (!a || !b) return { refused: words.say('no_such_day', { count }) };
  const hasBegun = (index: number) =>
    isOver(plan.days[index]!, telling) || !!plan.begun?.some((past) => past.at === index);
  const past = [one, other].find(hasBegun);
  if (past !== undefined) return { refused: words.say('day_begun', { day: past + 1 }) };
  const way = [one, other].find(
    (index) => isJourney(plan.days[index]!) || isAtSea(plan.days[index]!),
  );
  if (way !== undefined) return { refused: words.say('journey_stays', { day: way + 1 }) };
  if (!isSameTown(a, b)) {
    return { refused: words.say('other_town', { one: one + 1, other: other + 1 }) };
  }

  const days = plan.days.with(one, putAt(b, a)).with(other, putAt(a, b));
  const limits = new Map([
    [one, limitsOf(a, telling)],
    [other, limitsOf(b, telling)],
  ]);
  let changed: Plan = { ...plan, days };
  const homeless = [...limits].map(([index, hours]) => {
    const day = changed.days[index]!;
    const all = arrange(day, entriesOf(day), [], task, hours);
    if (all) {
      changed = { ...changed, days: changed.days.with(index, withEntries(day, all, telling)) };
      return { index, left: [] };
    }
    const { entries, left } = squeeze(day, entriesOf(day), telling, hours);
    changed = { ...changed, days: changed.days.with(index, withEntries(day, entries, telling)) };
    return { index, left };
  });
  for (const { index, left } of homeless) {
    changed = rehome({ ...task, plan: changed }, left, index, [one, other]);
  }
  const left = changed.days.flatMap(visitsOf).map(rowOf);
  // A table that is closed on the other day is none to keep.
  const lost = plan.days
    .flatMap(visitsOf)
    .filter((stop) => knownPlace(stop)?.type !== 'restaurant' && !left.includes(rowOf(stop)));
  const closed = [one, other].flatMap((at) =>
    entriesOf(days[at]!).flatMap((entry) =>
      entry.stop && isClosedOn(days[at]!, entry, telling) ? [{ entry, at }] : [],
    ),
  );
  if (lost.length && closed[0]) return whyNot(task, closed[0].entry, closed[0].at);
  return lost.length
    ? {
        refused: words.say('would_lose', {
          places: words.list(lost.map(({ name }) => name ?? '')),
        }),
      }
    : { plan: changed };
};
