import { clock } from '@/platform/clock/clock';
import type { DayItinerary, PostPlanRun, Trip } from '@/records/trip';

type MaybeRun = PostPlanRun | null | undefined;

/** A run that still says "running" after this long has ended without a word. */
export const STALE_MS = 600_000;

export const isRun = (value: MaybeRun): value is PostPlanRun =>
  !!value && typeof value === 'object' && !!value.run_id && !!value.state;

export function timeIn(text: string | null | undefined): number | null {
  const read = Date.parse(text ?? '');
  return Number.isNaN(read) ? null : read;
}

export const startOf = (run: MaybeRun) => timeIn(run?.started_at);

/** Whether the assistant still checks or replans the trip. */
export function isRunning(run: MaybeRun, now = clock.now()): boolean {
  if (!isRun(run) || run.state !== 'running') return false;
  const start = startOf(run);
  return start === null || now - start < STALE_MS;
}

const isRewritten = (day: DayItinerary) => day.description_status === 'regenerating';

/** Whether the trip is about to change by itself: it is planned, checked, replanned or reworded. */
export const isInWork = ({ state, post_plan, day_itineraries }: Partial<Trip>): boolean =>
  state === 'created' ||
  state === 'planning' ||
  isRunning(post_plan) ||
  !!day_itineraries?.some(isRewritten);
