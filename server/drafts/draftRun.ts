import type {
  DraftDayChange,
  DraftFinishing,
  DraftQualityWarning,
  RejectionHelp,
} from '../../src/records/draft';
import type { TripChanges } from './draftDays';

/** The assistant at work on a request. How far it is follows from the clock alone. */
export interface DraftRun {
  begun: number;
  /** When the new days are there, and how long the text of each takes from then on. */
  readyAt: number;
  textTime: number;
  /** Numbers of the days that get a new text, in the order in which they are written. */
  days: number[];
  /** The result stands in the draft. */
  entered?: boolean;
  /** It takes the place of the change before: both are undone at once. */
  isInstead?: boolean;
  result:
    | {
        changes: TripChanges;
        dayChanges: DraftDayChange[];
        warnings: DraftQualityWarning[];
        /** When the trip begins, if this run has moved it. */
        movedTo?: string;
        /** Why not all is done that was asked for. */
        left?: string;
      }
    | { refused: string; isSo?: boolean; help?: RejectionHelp };
}

/** However many days there are, nobody waits longer for their texts. */
const MOST_TEXTS = 4;
const GRACE = 60_000;

export function startRun(
  begun: number,
  planningTime: number,
  days: number[],
  result: DraftRun['result'],
): DraftRun {
  const textTime = (planningTime / 2) * Math.min(1, MOST_TEXTS / Math.max(1, days.length));
  return { begun, readyAt: begun + planningTime, textTime, days, result };
}

export const endOf = ({ readyAt, textTime, days }: DraftRun) => readyAt + textTime * days.length;

type RunStatus = 'pending' | 'translating' | 'updated' | 'rejected';

export function statusOf(run: DraftRun, now: number): RunStatus {
  if (now < run.readyAt) return 'pending';
  if ('refused' in run.result) return 'rejected';
  return now < endOf(run) ? 'translating' : 'updated';
}

export const isBusy = (run: DraftRun | null, now: number) =>
  !!run && ['pending', 'translating'].includes(statusOf(run, now));

/** The days whose new text is still to come. */
export const unwrittenDays = (run: DraftRun, now: number) =>
  statusOf(run, now) === 'translating'
    ? run.days.filter((_, at) => now < run.readyAt + run.textTime * (at + 1))
    : [];

export function finishingOf(run: DraftRun, now: number): DraftFinishing | null {
  if (now < run.readyAt || 'refused' in run.result) return null;
  const end = endOf(run);
  return {
    draft_ready: true,
    running: now < end,
    deadline_at: new Date(end + GRACE).toISOString(),
    finished_at: now < end ? null : new Date(end).toISOString(),
    tasks: run.days.map((day) => ({ kind: 'describe_day', day })),
    changes: run.result.dayChanges,
    ...(run.result.movedTo && { moved_to: run.result.movedTo }),
  };
}
