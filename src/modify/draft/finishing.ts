import type { DraftDayChange, DraftFinishing, TripDraft } from '@/records/draft';
import { clock } from '@/platform/clock/clock';

import type { DraftDay } from './draftDay.types';

type Maybe<T> = T | null | undefined;
type Draft = Maybe<Partial<TripDraft>>;

/** How long a run is still waited for after the time at which it wanted to be done. */
export const FINISHING_STALE_GRACE_MS = 60_000;

/** While the assistant writes the days' texts, and what has become of them afterwards. */
export type DayFinishState = 'writing' | 'ready' | 'missing';

export interface DayChangeSummary {
  /** Names of stops. */
  added: string[];
  /** Keys of stops: `shownName` tells what to call them. */
  removed: string[];
  /** Removed stops that are on another day now. */
  movedTo: Record<string, number>;
  names: Record<string, string>;
  /** What is at another time, with its hour. */
  hours: string[];
}

const finishingOf = (draft: Draft): DraftFinishing =>
  draft?.finishing && typeof draft.finishing === 'object' ? draft.finishing : {};
const listOf = <T>(value: Maybe<readonly T[]>): readonly T[] => (Array.isArray(value) ? value : []);
const asNumber = (value: unknown): number | null =>
  value != null && value !== '' && Number.isFinite(Number(value)) ? Number(value) : null;

export function isFinishingStale(draft: Draft, now = clock.now()): boolean {
  const deadline = Date.parse(finishingOf(draft).deadline_at ?? '');
  return now - deadline > FINISHING_STALE_GRACE_MS;
}

/** The new days are there, and their texts are being written. */
export function isDraftFinishing(draft: Draft, now = clock.now()): boolean {
  const { draft_ready, running } = finishingOf(draft);
  return (
    draft?.status === 'translating' &&
    draft_ready === true &&
    running === true &&
    !isFinishingStale(draft, now)
  );
}

/** The backend has given up on the texts without saying so. */
export const isFinishingAbandoned = (draft: Draft, now = clock.now()): boolean =>
  draft?.status === 'translating' &&
  finishingOf(draft).draft_ready === true &&
  isFinishingStale(draft, now);

export function hasFinished(draft: Draft, now = clock.now()): boolean {
  const { running, finished_at } = finishingOf(draft);
  return (
    isFinishingAbandoned(draft, now) ||
    (draft?.status === 'updated' && running === false && !!finished_at)
  );
}

/** The numbers of the days whose texts the run writes. */
export function finishingTaskDays(draft: Draft): number[] {
  const days = listOf(finishingOf(draft).tasks).map(({ kind, day }) =>
    kind === 'describe_day' ? asNumber(day) : null,
  );
  return [...new Set(days.filter((day) => day !== null))].sort((a, b) => a - b);
}

/** The new first day of the trip, if the run has moved it. */
export const tripMovedTo = (draft: Draft): string | null => finishingOf(draft).moved_to || null;

export const hasNuviReport = (draft: Draft): boolean =>
  finishingTaskDays(draft).length > 0 || tripMovedTo(draft) !== null;

/** A day that isn't written yet has a mere list of its stops, and nothing in bold. */
export function dayAwaitsDescription({ details, stops }: Pick<DraftDay, 'details' | 'stops'>) {
  const text = details.trim();
  if (!text || text.includes('**')) return false;
  const lines = text
    .split(/\n\s*\n/)
    .at(-1)!
    .split('\n')
    .filter((line) => line.trim());
  if (!lines.every((line) => /^\s*-\s+\S/.test(line))) return false;
  const visited = stops.filter(({ type }) => type !== 'start' && type !== 'sleep').length;
  return visited === 0 || visited === lines.length;
}

/** By the day's number. A day without an entry has nothing to tell. */
export function dayFinishStates(
  draft: Draft,
  days: readonly DraftDay[],
  now = clock.now(),
): Map<number, DayFinishState> {
  const states = new Map<number, DayFinishState>();
  const finishing = isDraftFinishing(draft, now);
  if (!finishing && !hasFinished(draft, now)) return states;
  const byNumber = new Map(days.map((day) => [day.day, day]));
  for (const number of finishingTaskDays(draft)) {
    const day = byNumber.get(number);
    if (!day || day.at_sea) continue;
    const awaits = dayAwaitsDescription(day);
    if (finishing) states.set(number, awaits ? 'writing' : 'ready');
    else if (awaits) states.set(number, 'missing');
  }
  return states;
}

/** What the run has changed, by the day's number. */
export function finishingChanges(draft: Draft): Map<number, DayChangeSummary> {
  const changes = listOf<DraftDayChange>(finishingOf(draft).changes).flatMap(
    ({ day, added, removed, moved_to, names, hours }) => {
      const number = asNumber(day);
      const summary: DayChangeSummary = {
        added: [...listOf(added)],
        removed: [...listOf(removed)],
        movedTo: moved_to ?? {},
        names: names ?? {},
        hours: [...listOf(hours)],
      };
      return number === null ? [] : [[number, summary] as const];
    },
  );
  return new Map(changes);
}

/** The removed stops that are on no other day now. */
export const goneForGood = ({ removed, movedTo }: DayChangeSummary): string[] =>
  removed.filter((key) => !(key in movedTo));

export const shownName = ({ names }: Pick<DayChangeSummary, 'names'>, key: string): string =>
  names[key] || key;

/** The stops that came into a day from others, with the number of the day that they were on. */
export const movedInto = (changes: ReadonlyMap<number, DayChangeSummary>, day: number) =>
  [...changes]
    .sort(([a], [b]) => a - b)
    .flatMap(([from, change]) =>
      Object.entries(change.movedTo)
        .filter(([, to]) => Number(to) === day)
        .map(([key]) => ({ name: shownName(change, key), from })),
    );
