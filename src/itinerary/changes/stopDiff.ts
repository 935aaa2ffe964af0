import type { TripStop } from '@/records/trip';
import { stopKeyOf } from '@/trips/facts/stopKey';

type ChangeKind = 'added' | 'deleted' | 'changed' | 'moved';

export interface StopDiffRow {
  kind: ChangeKind | 'same';
  /** Names the stop in the list that has it. */
  key: string;
  /** As it is now; a deleted one as it was. */
  stop: TripStop;
  /** Whose place a changed one has taken. */
  previous?: TripStop;
  oldIndex: number | null;
  newIndex: number | null;
}

export interface StopDiff {
  /** What is there now, with the deleted stops where they were. */
  rows: StopDiffRow[];
  hasChanges: boolean;
}

/** How long each kind of change is shown. A deleted stop is struck out first. */
export const STOP_ANIM_MS = { added: 350, deleted: 550, changed: 450, moved: 350, strike: 250 };

/** A stop without an id goes by its name. */
export const stopDiffKey = (stop: TripStop): string =>
  stopKeyOf(stop) ?? `n:${(stop.name || stop.place_name || '').trim().toLowerCase()}`;

interface Listed {
  stop: TripStop;
  key: string;
}

/** The second visit of a place is another stop than the first. */
function listed(stops: readonly (TripStop | null)[] | null | undefined): Listed[] {
  const seen = new Map<string, number>();
  return (stops ?? [])
    .filter((stop) => !!stop)
    .map((stop) => {
      const key = stopDiffKey(stop);
      const count = (seen.get(key) ?? 0) + 1;
      seen.set(key, count);
      return { stop, key: count > 1 ? `${key}#${count}` : key };
    });
}

/** The longest run of keys that stand in the same order in both lists. */
function keptInOrder(before: string[], after: string[]): Set<string> {
  const longest = Array.from({ length: before.length + 1 }, () => Array(after.length + 1).fill(0));
  for (let i = before.length - 1; i >= 0; i--)
    for (let j = after.length - 1; j >= 0; j--)
      longest[i][j] =
        before[i] === after[j]
          ? longest[i + 1][j + 1] + 1
          : Math.max(longest[i + 1][j], longest[i][j + 1]);
  const kept = new Set<string>();
  for (let i = 0, j = 0; i < before.length && j < after.length;) {
    if (before[i] === after[j]) {
      kept.add(before[i++]);
      j++;
    } else if (longest[i + 1][j] >= longest[i][j + 1]) i++;
    else j++;
  }
  return kept;
}

/** The places of the stops that only this list has, each with the last stop before it that both have. */
function onlyIn(list: Listed[], other: Set<string>): { index: number; after: string | null }[] {
  let after: string | null = null;
  return list.flatMap(({ key }, index) => {
    if (!other.has(key)) return { index, after };
    after = key;
    return [];
  });
}

/** Which new stop has taken the place of which old one, by their places in the lists. */
function replacements(before: Listed[], after: Listed[]): Map<number, number> {
  const gone = onlyIn(before, new Set(after.map(({ key }) => key)));
  const come = onlyIn(after, new Set(before.map(({ key }) => key)));
  const pairs = new Map<number, number>();
  const taken = new Set<number>();
  const pair = (fits: (old: (typeof gone)[number], added: (typeof come)[number]) => boolean) => {
    for (const added of come) {
      if (pairs.has(added.index)) continue;
      const old = gone.find((one) => !taken.has(one.index) && fits(one, added));
      if (!old) continue;
      pairs.set(added.index, old.index);
      taken.add(old.index);
    }
  };
  pair((old, added) => old.after === added.after);
  pair((old, added) => old.index === added.index);
  return pairs;
}

/** What has become of a day's stops. */
export function diffStops(
  oldStops: readonly (TripStop | null)[] | null | undefined,
  newStops: readonly (TripStop | null)[] | null | undefined,
): StopDiff {
  const before = listed(oldStops);
  const after = listed(newStops);
  const replaced = replacements(before, after);
  const oldPlaces = new Map(before.map(({ key }, index) => [key, index]));
  const newKeys = new Set(after.map(({ key }) => key));
  const kept = keptInOrder(
    before.flatMap(({ key }) => (newKeys.has(key) ? key : [])),
    after.flatMap(({ key }) => (oldPlaces.has(key) ? key : [])),
  );

  const rows = after.map(({ key, stop }, newIndex): StopDiffRow => {
    const row = { key, stop, newIndex };
    const from = replaced.get(newIndex);
    if (from !== undefined)
      return { ...row, kind: 'changed', previous: before[from].stop, oldIndex: from };
    const oldIndex = oldPlaces.get(key) ?? null;
    if (oldIndex === null) return { ...row, kind: 'added', oldIndex };
    return { ...row, kind: kept.has(key) ? 'same' : 'moved', oldIndex };
  });
  const stillThere = new Set(rows.map(({ oldIndex }) => oldIndex));
  before.forEach(({ key, stop }, oldIndex) => {
    if (stillThere.has(oldIndex)) return;
    // Below the stop that it followed, wherever that is now.
    const at = rows.findIndex((row) => row.oldIndex === oldIndex - 1) + 1;
    rows.splice(at, 0, { kind: 'deleted', key, stop, oldIndex, newIndex: null });
  });
  return { rows, hasChanges: rows.some(({ kind }) => kind !== 'same') };
}

/** How long the changes are to be seen, in milliseconds. */
export const stopDiffDuration = ({ rows }: StopDiff): number =>
  Math.max(0, ...rows.map(({ kind }) => (kind === 'same' ? 0 : STOP_ANIM_MS[kind])));
