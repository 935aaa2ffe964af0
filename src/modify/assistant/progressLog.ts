import type { DayFinishState } from '../draft/finishing';
import type { FinishingLeftover } from '../draft/leftovers';
import type { NuviRow } from '../draft/nuviReport';

/** A line of the assistant's card. A day has one from when its writing begins. */
export type ProgressEntry = NuviRow | FinishingLeftover | { kind: 'writing'; day: number };

/** Tells a line from the others, and from what it was before. */
export const keyOfEntry = (entry: ProgressEntry): string =>
  [entry.kind, entry.day, entry.kind === 'warning' && entry.code].join('-');

/** The days in order, each in its place from beginning to end, and then what needs a look. */
export function progressLog(
  rows: readonly NuviRow[],
  states: ReadonlyMap<number, DayFinishState>,
): ProgressEntry[] {
  const unwritten = [...states].flatMap(([day, state]): ProgressEntry[] =>
    state === 'ready' ? [] : [{ kind: state === 'writing' ? 'writing' : 'description', day }],
  );
  const days = [...rows.filter(({ kind }) => kind === 'day'), ...unwritten].sort(
    (a, b) => a.day! - b.day!,
  );
  const entries = [...days, ...rows.filter(({ kind }) => kind === 'warning')];
  return [...new Map(entries.map((entry) => [keyOfEntry(entry), entry])).values()];
}
