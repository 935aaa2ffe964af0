import { render } from '../../planner/days/render';
import type { StoredDay } from '../trips';
import { toldOn } from './dayEntries';
import type { Telling } from './dayTitle';
import { flightHours } from './flightHours';
import { frameIn } from './stopEntries';

/** When the day begins and the way home does, as far as that is known. */
function endsOf({ record, content: { begins = null, ends } }: StoredDay) {
  const { lands, leaves } = flightHours(record);
  const end = Math.min(ends ?? Infinity, leaves);
  return { begins: begins && Math.max(begins, lands), ends: end < Infinity ? end : null };
}

/** The day with its text as the app gets it: the only place that writes one. */
export function tellDay(day: StoredDay, telling: Telling): StoredDay {
  const { record, content } = day;
  const { words, month, gentle, diets, byCar } = telling;
  const frame = frameIn(record.date, month);
  const weekday = (!record.date && content.weekday) || frame.weekday;
  const facts = { ...endsOf(day), day: { ...frame, weekday }, gentle, diets, byCar };
  return { ...day, record: { ...record, details: render(toldOn(day), facts, words) } };
}
