/*
 * Moves a whole trip to another first day and repairs what the new dates close. All days are dated
 * first; then each gets other hours or tables where needed. A second pass takes the timed stops
 * that are still closed and tries to put each on another day. It runs after the first so that it
 * sees every day as already repaired.
 */
import { isOver, type Plan } from '../plan';
import { addDays } from '../../planner/guide/calendar';
import { entriesOf } from '../../trips/day/dayEntries';
import type { Order } from '../order';
import { arrange } from './arrange';
import { withEntries } from './entries';
import { put } from './put';
import { isClosed, withoutClosed, withSeats } from './tables';
import { refuse, withDay, type Outcome, type Work } from './work';

/** A day of a trip that has moved, with other tables and hours where something is closed then. */
function opened(work: Work, at: number): { plan: Plan; told: string[] } {
  const day = work.plan.days[at];
  const { entries, meals, told } = withoutClosed(work, at, entriesOf(day));
  // Closed tables are free meals by now, so this asks whether anything else is still closed.
  const isShut = entries.some((one) => one.from !== null && isClosed(work, day, one));
  const now = meals.length ? withEntries(day, entries, work.telling) : day;
  // If no arrangement is found, the day keeps its closed stop, which the second pass in `trip`
  // then deals with.
  const arranged = isShut ? arrange(work, now, entries) : null;
  const plan = withDay(work.plan, at, arranged ?? now);
  return { plan: withSeats({ ...work, plan }, at, meals), told };
}

/** The trip on other dates. What is closed then is on another day, or stays and the traveller hears of it. */
export function trip({ by, begins }: Extract<Order, { do: 'trip' }>, work: Work): Outcome {
  const { plan, today, telling, words } = work;
  const first = plan.days[0];
  const from = plan.fromDate ?? first.record.date;
  // A named first day wins over a shift. A shift needs a known date to count from.
  const fromDate = begins ?? (from && by !== undefined ? addDays(from, by) : null);
  if (!fromDate) return refuse(work, 'no_dates_yet');
  const isToday = !!telling.now && first.record.date === telling.now.date;
  if (isToday || isOver(first, telling)) return refuse(work, 'trip_begun');
  if (fromDate < today) return refuse(work, 'date_over');
  if (fromDate === from) return refuse(work, 'nothing_changed');
  // Days follow one another without gaps: from 5 May, the day at index 2 is 7 May.
  const dated = plan.days.map((day, at) => ({
    ...day,
    record: { ...day.record, date: addDays(fromDate, at) },
  }));
  let now: Plan = { ...plan, days: dated, fromDate };
  const told: string[] = [];
  for (const at of dated.keys()) {
    const open = opened({ ...work, plan: now }, at);
    now = open.plan;
    told.push(...open.told);
  }
  for (const at of dated.keys())
    for (const entry of entriesOf(now.days[at])) {
      const { stop } = entry;
      if (!stop || entry.from === null || !isClosed(work, now.days[at], entry)) continue;
      const place = stop.name ?? '';
      const what = { place: { key: stop.stop_key ?? '', name: place } };
      const others = [...dated.keys()].filter((on) => on !== at);
      // The search also changes the plan: the first day that accepts the stop updates `now` and
      // ends it. Days that refuse leave `now` as it was.
      const on = others.find((day) => {
        const moved = put({ do: 'put', what, days: [day] }, { ...work, plan: now });
        if ('plan' in moved) now = moved.plan;
        return 'plan' in moved;
      });
      told.push(
        on === undefined
          ? words.say('going_closed', { place })
          : words.say('closed_so_on', { place, day: at + 1, on: on + 1 }),
      );
    }
  return { plan: now, told };
}
