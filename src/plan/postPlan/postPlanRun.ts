/*
 * Turns a loosely shaped run into a full, ordered list of steps and derives answers from it: how
 * far the run is, which days it changed and whether an arriving snapshot replaces the held one.
 * Nearly everything goes through `stepsOf`, so the other functions can rely on known keys and real
 * arrays. Nothing here keeps state or changes the run it is given. `transition` compares two
 * snapshots of the same run, so a caller has to keep the earlier one.
 */
import { clock } from '@/platform/clock/clock';
import type { PostPlanItem, PostPlanRun } from '@/records/trip';
import { isRun, startOf, timeIn } from '@/trips/facts/planRun';

/**
 * Reads the checks that the backend makes after planning ("plan") and after new dates ("replan").
 * Runs come from outside and may lack anything; nothing here fails on that.
 */
const STEP_KEYS = {
  plan: ['whole_trip_check', 'route', 'pins_hotels', 'tracking'],
  replan: ['plan', 'rebuild'],
} as const;
/**
 * Derived from STEP_KEYS, so a key added there becomes a valid step key here, and through it a
 * ChangeKey.
 */
type StepKey = (typeof STEP_KEYS)[keyof typeof STEP_KEYS][number];

/** What changed a day: a step, or a step that made room for opening hours. */
export type ChangeKey = StepKey | 'hours';
export type ChangedDays = ReadonlyMap<number, readonly ChangeKey[]>;

export interface Step {
  key: StepKey;
  state: 'pending' | 'running' | 'done' | 'skipped' | 'failed';
  summary: string | null;
  items: PostPlanItem[];
  days: number[];
  hoursDays: number[];
}

type MaybeRun = PostPlanRun | null | undefined;

const FRESH_MS = 3_600_000;
const UNCHANGED_PINS = 'Every pin checks out';

export const isReplan = (run: MaybeRun): boolean => run?.kind === 'replan';

/**
 * The end must be known and less than an hour back: exactly 3,600,000 ms ago is no longer fresh.
 * An end ahead of the phone's clock gives a negative age and counts as fresh.
 */
export function isFreshlyFinished(run: MaybeRun, now = clock.now()): boolean {
  if (!isRun(run) || run.state === 'running') return false;
  const end = timeIn(run.finished_at);
  return end !== null && now - end < FRESH_MS;
}

const records = (value: unknown): Record<string, unknown>[] =>
  Array.isArray(value) ? value.filter((entry) => !!entry && typeof entry === 'object') : [];

/**
 * Numeric strings pass too: ['2', 'x', 3] becomes [2, 3].
 */
const dayNumbers = (value: unknown): number[] =>
  Array.isArray(value) ? value.map(Number).filter(Number.isFinite) : [];

/** Always all steps of the run's kind, in their own order. */
export function stepsOf(run: MaybeRun): Step[] {
  // Entries with a key outside STEP_KEYS are dropped by the lookup below, and of two entries with
  // the same key the first counts.
  const sent = records(run?.steps);
  return STEP_KEYS[isReplan(run) ? 'replan' : 'plan'].map((key) => {
    // A step that was not sent becomes an empty object, and so a pending step without summary,
    // items or days.
    const step = sent.find((one) => one.key === key) ?? {};
    return {
      key,
      state: (step.state as Step['state']) || 'pending',
      summary: (step.summary as string) || null,
      items: records(step.items).filter(
        (item) => typeof item.code === 'string',
      ) as unknown as PostPlanItem[],
      days: dayNumbers(step.days),
      hoursDays: dayNumbers(step.hours_days),
    };
  });
}

export const isOver = ({ state }: Pick<Step, 'state'>): boolean =>
  state === 'done' || state === 'skipped' || state === 'failed';

/** What a run leaves out is no part of what it has done. */
export const isPartOfRun = ({ items }: Step): boolean =>
  !items.length || items.some(({ code }) => code !== 'not_this_run');

/**
 * Steps whose items all say `not_this_run` count in neither number, so a run can reach its total
 * without them.
 */
export function stepCounts(run: MaybeRun): { done: number; total: number } {
  const steps = stepsOf(run).filter(isPartOfRun);
  return { done: steps.filter(isOver).length, total: steps.length };
}

export function currentStep(run: MaybeRun): Step | null {
  const steps = stepsOf(run);
  const inState = (state: Step['state']) => steps.find((step) => step.state === state);
  // A running step wins even over a pending one that stands before it. Null means that all steps
  // are over.
  return inState('running') ?? inState('pending') ?? null;
}

/**
 * Last in the order of STEP_KEYS, not in time.
 */
export const lastFinishedStep = (run: MaybeRun): Step | null =>
  stepsOf(run).filter(isOver).at(-1) ?? null;

function progress(run: PostPlanRun): number {
  const steps = stepsOf(run);
  const running = steps.filter((step) => step.state === 'running').length;
  // A finished step weighs 2 and a running one 1, so each move forward raises the sum. Four steps
  // give at most 8, so the 100 puts an ended run above any running snapshot: two done and one
  // running make 5, the same steps in an ended run 105.
  return 2 * steps.filter(isOver).length + running + (run.state === 'running' ? 0 : 100);
}

/** Whether what has just arrived is to replace what is held. */
export function isNewer(held: MaybeRun, candidate: MaybeRun): boolean {
  if (!isRun(candidate)) return false;
  if (!isRun(held)) return true;
  // Equal progress keeps the held snapshot, so a late or repeated answer can't set the run back.
  if (held.run_id === candidate.run_id) return progress(candidate) > progress(held);
  const [before, after] = [startOf(held), startOf(candidate)];
  // Different runs compare by start. Without both starts the order is unknown and the candidate
  // wins, as it does on a tie.
  return before === null || after === null || after >= before;
}

export function havePinsChanged({ state, items, summary }: Step): boolean {
  if (state !== 'done') return false;
  // Items decide when there are any; the summary text is only the fallback for a step without
  // them.
  if (items.length) return items.some((item) => item.code !== 'pins_ok');
  return !!summary && summary !== UNCHANGED_PINS;
}

export function improvementCount(run: MaybeRun): number {
  const counts = stepsOf(run).map((step) => {
    if (step.state !== 'done' || step.key === 'tracking') return 0;
    // Pins count once at most, the other steps once per day: a day that two steps changed counts
    // twice.
    return step.key === 'pins_hotels' ? Number(havePinsChanged(step)) : step.days.length;
  });
  return counts.reduce((sum, count) => sum + count, 0);
}

function changesOf(steps: Step[]): ChangedDays {
  const changed = new Map<number, ChangeKey[]>();
  for (const { key, days, hoursDays } of steps.filter((step) => step.state === 'done')) {
    for (const day of days) {
      // With days [3, 1] and hoursDays [3], the step `route` gives day 1 'route' and day 3
      // 'hours'. A day that is only in hoursDays is not reported.
      const change = hoursDays.includes(day) ? 'hours' : key;
      const keys = changed.get(day) ?? [];
      if (!keys.includes(change)) changed.set(day, [...keys, change]);
    }
  }
  // A Map iterates in insertion order, so sorting the entries first lets readers go through the
  // days in ascending order.
  return new Map([...changed].sort(([a], [b]) => a - b));
}

export const changedDays = (run: MaybeRun): ChangedDays => changesOf(stepsOf(run));

/** What happened between two looks at one run. */
export function transition(
  before: MaybeRun,
  after: MaybeRun,
): { days: ChangedDays; finished: boolean } {
  if (!isRun(before) || !isRun(after) || before.run_id !== after.run_id)
    return { days: new Map(), finished: false };
  // Steps that were already over are left out, so their days are not reported a second time.
  const overBefore = new Set(stepsOf(before).flatMap((step) => (isOver(step) ? [step.key] : [])));
  return {
    days: changesOf(stepsOf(after).filter((step) => !overBefore.has(step.key))),
    finished: before.state === 'running' && after.state !== 'running',
  };
}
