import { clock } from '@/platform/clock/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import type { PostPlanRun } from '@/records/trip';
import { isRunning } from '@/trips/facts/planRun';

import { announced, arrived, taken } from './postPlanNews';
import { isFreshlyFinished, isNewer } from './postPlanRun';
import {
  closed,
  dismissed,
  expanded,
  listToggled,
  NO_POST_PLAN,
  opened,
  type PostPlanMemory,
  type RunId,
  silentIn,
  timed,
  viewOver,
} from './postPlanState';

interface PostPlanParts {
  /** Asks the backend how far the run is. */
  ask: () => Promise<PostPlanRun | null>;
  /** Loads the screen's trip again, which brings its run back in through `takeRecord`. */
  reload: () => Promise<unknown>;
}

interface SeenRuns {
  has: (id: RunId) => Promise<boolean>;
  add: (id: RunId) => Promise<unknown>;
  /** When the pill of a run was first shown, on whichever screen: now, for a new one. */
  announcedAt: (id: RunId) => number;
}

type MaybeRun = PostPlanRun | null | undefined;

const ignore = () => undefined;

/** Follows the run of one trip screen: what its card shows, and which days it changes. */
export function createPostPlanFollower(seen: SeenRuns) {
  const store = createStateStore<PostPlanMemory>(NO_POST_PLAN, { name: 'postPlan' });
  let parts: PostPlanParts = { ask: async () => null, reload: async () => undefined };
  let asked = false;
  let stopView: () => void = ignore;
  let stopWatch: () => void = ignore;

  function put(next: PostPlanMemory): void {
    const before = store.getState();
    if (next === before) return;
    if (next.viewTime !== before.viewTime) {
      stopView();
      if (next.viewTime) stopView = clock.after(next.viewTime.ms, () => change(viewOver));
    }
    if (next.view === 'pill' && next.held) seen.announcedAt(next.held.run_id);
    if (next.putAway && next.putAway !== before.putAway) void seen.add(next.putAway);
    store.replaceState(next);
    watchForSilence();
  }
  const change = (rule: (memory: PostPlanMemory, now: number) => PostPlanMemory) =>
    put(rule(store.getState(), clock.now()));

  function watchForSilence(): void {
    stopWatch();
    const wait = silentIn(store.getState(), clock.now());
    if (wait === Infinity) return;
    // A little late: timers don't go by the clock that runs are dated with.
    stopWatch = clock.after(wait + 50, () => {
      change(timed);
      watchForSilence();
    });
  }

  async function take(run: MaybeRun, polled: boolean): Promise<void> {
    const { next, news } = taken(store.getState(), run, { polled, now: clock.now() });
    put(next);
    if (!news) return;
    await parts.reload().catch(ignore);
    change((memory, now) => arrived(memory, news, now));
  }

  /** The trip's record may be a saved one from before the run began. */
  async function askOnce(): Promise<void> {
    if (asked) return;
    asked = true;
    const run = await parts.ask().catch(() => null);
    const { open, held } = store.getState();
    if (open && isRunning(run) && isNewer(held, run)) await parts.reload().catch(ignore);
  }

  return {
    store,
    connect: (next: PostPlanParts) => void (parts = next),
    /** Answers what ends it, for as long as the screen is away or offline. */
    start(): () => void {
      change(opened);
      void askOnce();
      return () => change(closed);
    },
    /** Call with the run of the trip's record whenever the record changes. */
    async takeRecord(run: MaybeRun): Promise<void> {
      const isFirst = !store.getState().held;
      await take(run, false);
      const { held } = store.getState();
      if (!isFirst || !held || !isFreshlyFinished(held) || (await seen.has(held.run_id))) return;
      const since = seen.announcedAt(held.run_id);
      change((memory, now) => announced(memory, held, since, now));
    },
    /** Call with every run that the backend tells of while `running`. */
    takeStatus: (run: MaybeRun): Promise<void> => take(run, true),
    expand: () => change(expanded),
    dismiss: () => change(dismissed),
    toggleList: () => change(listToggled),
  };
}
