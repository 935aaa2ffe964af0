import { addDays } from '../../planner/guide/calendar';
import { readDates } from '../../planner/reading/readDates';
import { has, numberOf, numberSource } from '../../planner/words/lexicon';
import { entriesOf } from '../writeDay';
import { asks } from './changeWords';
import { withEntries } from './fitting';
import { dayNamed } from './readRequests';
import { rehome } from './rehome';
import { squeeze } from './squeeze';
import { isOver, type Change, type Plan, type Task } from './plan';
import { startHour } from './startHour';

const amount = new RegExp(`(${numberSource})`, 'u');

/** "a week later", "zwei Tage früher": how many days, or null. */
function shiftIn(plain: string): number | null {
  const isEarlier = asks(plain, 'earlier');
  if (!isEarlier && !asks(plain, 'later')) return null;
  const unit = has(plain, 'week') ? 7 : has(plain, 'day') ? 1 : 0;
  const count = numberOf(amount.exec(plain)?.[1] ?? '') || (unit === 7 ? 1 : 0);
  return unit && count ? unit * count * (isEarlier ? -1 : 1) : null;
}

function firstDayIn({ plain, plan, today }: Task) {
  const first = plan.fromDate ?? plan.days[0]?.record.date;
  // "Go back earlier on day 4" leaves the trip where it is.
  const shift = dayNamed(plain, plan.days.length) === null ? shiftIn(plain) : null;
  if (shift !== null) return first ? { fromDate: addDays(first, shift), days: null } : null;
  // "Start at 11 tomorrow" is about a day, and "start on 10 May at 11" about the trip.
  const hour = startHour(plain);
  const text = hour?.rest ?? plain;
  const { fromDate, days } = readDates(text, today);
  // "Today", "next week" and their like also stand in other wishes.
  const isPlain =
    /\d/.test(text) || asks(text, 'move', 'later', 'earlier') || (!hour && asks(text, 'begin'));
  return fromDate && isPlain ? { fromDate, days } : null;
}

/** The trip on other dates, on which its places have other hours. */
export const moveDates: Change = (task) => {
  const { at, plan, today, telling, words } = task;
  const asked = at === null ? firstDayIn(task) : null;
  if (!asked) return null;
  if (plan.begun?.length || isOver(plan.days[0]!, telling))
    return { refused: words.say('trip_begun', {}) };
  const { fromDate, days } = asked;
  const count = plan.days.length;
  if (days !== null && days > 1 && days !== count) {
    return { refused: words.say('length_stays', { count }) };
  }
  if (fromDate < today) return { refused: words.say('date_over', {}) };

  const dated = plan.days.map((day, index) => ({
    ...day,
    record: { ...day.record, date: addDays(fromDate, index) },
  }));
  let changed: Plan = { days: dated, fromDate };
  for (const [index, day] of dated.entries()) {
    const before = entriesOf(changed.days[index]!);
    if (!before.some(({ stop }) => stop)) continue;
    const { entries, left } = squeeze(day, before, telling);
    if (entries.map(({ html }) => html).join() === before.map(({ html }) => html).join()) continue;
    const written = withEntries(changed.days[index]!, entries, telling);
    changed = { ...changed, days: changed.days.with(index, written) };
    changed = rehome({ ...task, plan: changed }, left, index);
  }
  return { plan: changed };
};
