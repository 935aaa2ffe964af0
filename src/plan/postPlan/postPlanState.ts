import type { PostPlanRun } from '@/records/trip';
import { isRunning, STALE_MS, startOf } from '@/trips/facts/planRun';

import type { ChangedDays, ChangeKey } from './postPlanRun';

const DONE_HOLD_MS = 2000;
export const PILL_MS = 8000;

export type RunId = PostPlanRun['run_id'];

interface DayUpdate {
  /** What changed the day: keys for `dayNote`. */
  keys: readonly ChangeKey[];
  /** 0 for what was changed before this screen looked, else a number that rises with each change. */
  seq: number;
}

/** What a trip screen shows of its run. */
export interface PostPlanState {
  run: PostPlanRun | null;
  /** The run is at work, and edits of the trip are refused meanwhile. */
  running: boolean;
  view: 'hidden' | 'card' | 'pill';
  listOpen: boolean;
  /** By `day_index`. */
  dayUpdates: ReadonlyMap<number, DayUpdate>;
  /** The `day_index` of days whose new content is on its way. */
  reloadingDays: readonly number[];
}

/** What is shown as soon as the trip has been loaded again. */
export interface PostPlanNews {
  run: PostPlanRun;
  days: ChangedDays;
  /** A run that the traveller has watched is over. */
  ended: boolean;
}

/** With what the screen remembers besides. */
export interface PostPlanMemory extends PostPlanState {
  /** The screen is there, and online. */
  open: boolean;
  /** The newest snapshot. */
  held: PostPlanRun | null;
  /** Runs that this screen has shown at work. */
  watched: readonly RunId[];
  /** Runs that the trip's own record has replaced by another. */
  overruled: readonly RunId[];
  awaited: readonly PostPlanNews[];
  /** How many changes of days were seen. */
  changes: number;
  /** How long the card or the pill stays by itself. Another object begins anew. */
  viewTime: { ms: number } | null;
  /** The run whose outcome was put away last. */
  putAway: RunId | null;
}

type Rule = (memory: PostPlanMemory, now: number) => PostPlanMemory;

const as = (view: PostPlanState['view'], ms?: number, listOpen = false) => ({
  view,
  viewTime: ms === undefined ? null : { ms },
  listOpen,
});
export const asCard = as('card');
/** Until it is put away. */
export const asPill = (ms = PILL_MS) => as('pill', ms);
/** A card that becomes a pill. */
export const asOutcome = () => as('card', DONE_HOLD_MS);

export const NO_POST_PLAN: PostPlanMemory = {
  run: null,
  running: false,
  dayUpdates: new Map(),
  reloadingDays: [],
  open: false,
  held: null,
  watched: [],
  overruled: [],
  awaited: [],
  changes: 0,
  putAway: null,
  ...as('hidden'),
};

/** A run that went stale disappears without a word. */
export const timed: Rule = (memory, now) => {
  const { open, run, view } = memory;
  const running = open && isRunning(run, now);
  const isSilent = !running && view === 'card' && run?.state === 'running';
  if (running === memory.running && !isSilent) return memory;
  return { ...memory, running, ...(isSilent && as('hidden')) };
};

export const opened: Rule = (memory, now) => timed({ ...memory, open: true }, now);

export const closed: Rule = (memory, now) =>
  timed({ ...memory, open: false, ...as('hidden') }, now);

export const expanded: Rule = (memory) => ({ ...memory, ...as('card', undefined, true) });

export const dismissed: Rule = (memory) => ({
  ...memory,
  ...as('hidden'),
  putAway: memory.held?.run_id ?? null,
});

export const listToggled: Rule = (memory, now) =>
  memory.listOpen && !isRunning(memory.held, now)
    ? { ...memory, ...asPill() }
    : { ...memory, listOpen: !memory.listOpen };

/** The card or the pill has had its time. */
export const viewOver: Rule = (memory, now) =>
  memory.view === 'card' ? { ...memory, ...asPill() } : dismissed(memory, now);

/** Milliseconds until the shown run, without another word, counts as over. */
export function silentIn({ running, run }: PostPlanMemory, now: number): number {
  const start = startOf(run);
  return running && start !== null ? Math.max(0, start + STALE_MS - now) : Infinity;
}
