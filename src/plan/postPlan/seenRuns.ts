/*
 * Keeps two memories of runs: a stored list of ids that were put away, and the time each was first
 * announced, which lasts only as long as the app runs.
 */
import { clock } from '@/platform/clock/clock';
import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';

type RunId = string | number;

const KEPT = 50;
const inOrder = series();
const announced = new Map<RunId, number>();
const stored = storedValue<RunId[]>({
  key: 'post_plan_seen_runs_v1',
  read: (value) => (Array.isArray(value) ? value : null),
});

const read = async (): Promise<RunId[]> => (await stored.get()) ?? [];

/** The runs whose outcome the traveller has put away, the last one first. */
export const seenRuns = {
  // A failed read counts as not seen.
  has: (id: RunId): Promise<boolean> =>
    read().then(
      (ids) => ids.includes(id),
      () => false,
    ),
  add: (id: RunId): Promise<void> =>
    inOrder(async () => {
      // Adding an id again moves it to the front, so the oldest fall out beyond 50.
      const others = (await read()).filter((one) => one !== id);
      await stored.set([id, ...others].slice(0, KEPT));
    }).catch(() => undefined),
  announcedAt(id: RunId): number {
    if (!announced.has(id)) announced.set(id, clock.now());
    return announced.get(id)!;
  },
};
