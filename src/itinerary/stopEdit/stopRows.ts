import type { TripStop } from '@/records/trip';
import { stopKeyOf } from '@/trips/facts/stopKey';

import type { EditedRow, ListedStop } from './stopEdit';

/** How a stop is drawn while the assistant changes it. "slim": a line is left of it. */
type RowLook = 'plain' | 'dimmed' | 'lifted' | 'moved' | 'slim';

export interface StopRow {
  key: string;
  stop: ListedStop;
  /** Its place among the day's stops, or -1 when it has left the day. */
  index: number;
  /** From 1. None for the night's stay and for a stop that leaves. */
  number: number | null;
  look: RowLook;
}

/** Names each row of a day, also where the day comes to the same place twice. */
export function stopRowKeys(stops: readonly TripStop[]): string[] {
  const seen = new Map<string, number>();
  return stops.map((stop, index) => {
    const row = stop.trip_day_destination_id;
    const key = row != null ? `tdd-${row}` : (stopKeyOf(stop) ?? `i-${index}`);
    const count = (seen.get(key) ?? 0) + 1;
    seen.set(key, count);
    return count > 1 ? `${key}#${count}` : key;
  });
}

function lookOf({ kind, phase, reloaded }: EditedRow): RowLook {
  if (kind !== 'reorder') return phase === 'working' ? 'dimmed' : 'slim';
  if (phase === 'out') return 'plain';
  return reloaded ? 'moved' : 'lifted';
}

/** The rows of a day's stops. `tonight` is the place of the night's stay among them, or -1. */
export function stopRows(
  stops: readonly ListedStop[],
  tonight: number,
  edited: EditedRow | null,
): StopRow[] {
  const keys = stopRowKeys(stops);
  const rows = stops.map((stop, index): Omit<StopRow, 'number'> => {
    const key = keys[index];
    return { key, stop, index, look: edited?.key === key ? lookOf(edited) : 'plain' };
  });
  // A stop that has left the day keeps its place for a while.
  if (edited && edited.kind !== 'reorder' && !keys.includes(edited.key)) {
    const { key, stop } = edited;
    rows.splice(edited.index, 0, { key, stop, index: -1, look: 'slim' });
  }
  let last = 0;
  return rows
    .filter(({ look }) => look !== 'slim' || edited?.phase !== 'out')
    .map((row) => {
      const isCounted = row.look !== 'slim' && row.index !== tonight;
      return { ...row, number: isCounted ? ++last : null };
    });
}
