import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { sightOf } from '../sightOf';

/** What is there for the night. */
export const isNightly = (entry: DayEntry) =>
  /^(?:nightlife|theatre)$/.test(sightOf(entry)?.kind ?? '');

const isDinner = ({ meal }: DayEntry) => meal === 'dinner';

/** The stops of a day that nobody sees after dinner unless they ask for it: they stood before it. */
function seenBefore(entries: DayEntry[]): DayEntry[] {
  const dinner = entries.find((one) => isDinner(one) && one.from !== null);
  return entries.filter(
    (one) => dinner && one.stop && !one.meal && one.from! < dinner.from! && !isNightly(one),
  );
}

/** When an entry of a day has to begin so that it doesn't slip behind dinner, which may shift a little. */
export function beginsBy(day: StoredDay, others: DayEntry[]): (entry: DayEntry) => number {
  const early = seenBefore(entriesOf(day));
  const dinner = others.find(isDinner)?.to ?? Infinity;
  return (entry) => (early.some((one) => isSame(one, entry)) ? dinner - 1 : Infinity);
}

/** Whether something has slipped behind dinner. */
export function hasSlipped(before: DayEntry[], after: DayEntry[]): boolean {
  const dinner = after.find(isDinner)?.from ?? Infinity;
  const early = seenBefore(before);
  return after.some((one) => one.from! > dinner && early.some((old) => isSame(old, one)));
}
