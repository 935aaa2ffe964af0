import { clock } from '@/platform/clock';
import { createStateStore } from '@/core/tools/createStateStore';
import { poll } from '@/core/tools/poll';
import type { PostPlanRun } from '@/records/trip';

import {
  changedDays,
  type ChangedDays,
  type ChangeKey,
  isFreshlyFinished,
  isNewer,
  isRun,
  isRunning,
  STALE_MS,
  startOf,
  transition,
} from './postPlanRun';

const POLL_MS = 3000;
const DONE_HOLD_MS = 2000;
const PILL_MS = 8000;

type RunId = PostPlanRun['run_id'];

export interface DayUpdate {
  /** What changed the day: keys for `dayNote`. */
  keys: readonly ChangeKey[];
  /** 0 for what was changed before this screen looked, else a number that rises with each change. */
  seq: number;
}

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

export interface PostPlanParts {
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

const asSeenBefore = (days: ChangedDays): PostPlanState['dayUpdates'] =>
  new Map([...days].map(([day, keys]) => [day, { keys, seq: 0 }]));

/** Follows the run of one trip screen: what its card shows, and which days it changes. */
export function createPostPlanFollower(seen: SeenRuns) {
  const store = createStateStore<PostPlanState>(
    () => ({
      run: null,
      running: false,
      view: 'hidden',
      listOpen: false,
      dayUpdates: new Map(),
      reloadingDays: [],
    }),
    { name: 'postPlan' },
  );
  const watched = new Set<RunId>();
  /** Runs that the trip's own record has replaced by another. */
  const overruled = new Set<RunId>();
  let parts: PostPlanParts = { ask: async () => null, reload: async () => undefined };
  /** The newest snapshot. It is shown once the days that it changed have been loaded. */
  let held: PostPlanRun | null = null;
  let open = false;
  let asked = false;
  let changes = 0;
  let loading: number[][] = [];
  let stopPolling: (() => void) | null = null;
  let cancelStale = () => {};
  let cancelView = () => {};

  function setView(view: PostPlanState['view'], listOpen = false): void {
    cancelView();
    store.setState({ view, listOpen });
  }

  function setViewFor(view: PostPlanState['view'], ms: number, next: () => void): void {
    setView(view);
    cancelView = clock.after(ms, next);
  }

  function dismiss(): void {
    setView('hidden');
    if (held) void seen.add(held.run_id);
  }
  function showPill(ms = PILL_MS): void {
    if (held) seen.announcedAt(held.run_id);
    setViewFor('pill', ms, dismiss);
  }
  const showOutcome = () => setViewFor('card', DONE_HOLD_MS, showPill);

  /** Polls while the shown run works; one that went stale disappears without a word. */
  function checkRunning(): void {
    const { run, view } = store.getState();
    const running = open && isRunning(run);
    cancelStale();
    const start = startOf(run);
    if (running && start !== null)
      cancelStale = clock.after(Math.max(0, start + STALE_MS - clock.now()) + 50, checkRunning);
    if (running) stopPolling ??= poll(POLL_MS, () => polling, ignore);
    else {
      stopPolling?.();
      stopPolling = null;
      if (view === 'card' && run?.state === 'running') setView('hidden');
    }
    if (store.getState().running !== running) store.setState({ running });
  }
  const ignore = () => undefined;
  const polling = {
    pollFn: async () => take(await parts.ask(), true),
    onError: ignore,
  };

  function show(run: PostPlanRun): void {
    store.setState({ run });
    checkRunning();
  }

  function watch(run: PostPlanRun): void {
    watched.add(run.run_id);
    store.setState({ dayUpdates: asSeenBefore(changedDays(run)) });
    setView('card');
  }

  function addChanges(days: ChangedDays): void {
    if (!days.size) return;
    const dayUpdates = new Map(store.getState().dayUpdates);
    for (const [day, keys] of days) {
      const before = dayUpdates.get(day)?.keys ?? [];
      dayUpdates.set(day, { keys: [...new Set([...before, ...keys])], seq: ++changes });
    }
    store.setState({ dayUpdates });
  }

  async function reloadDays(days: number[]): Promise<void> {
    const publish = (next: number[][]) => {
      loading = next;
      store.setState({ reloadingDays: [...new Set(loading.flat())].sort((a, b) => a - b) });
    };
    publish([...loading, days]);
    await parts.reload().catch(ignore);
    publish(loading.filter((own) => own !== days));
  }

  async function takeChanges(
    run: PostPlanRun,
    days: ChangedDays,
    { finished, load }: { finished: boolean; load: boolean },
  ): Promise<void> {
    if (load) await reloadDays([...days.keys()]);
    if (!open) return;
    addChanges(days);
    // The reload itself, or another poll, may have brought a newer snapshot.
    if (held !== run) return;
    show(run);
    if (finished && watched.has(run.run_id)) showOutcome();
  }

  async function take(run: PostPlanRun | null | undefined, polled: boolean): Promise<void> {
    if (!open || !isRun(run) || (polled && overruled.has(run.run_id))) return;
    const before = held;
    const same = before?.run_id === run.run_id;
    if (!isNewer(before, run)) {
      if (polled || same || !before) return;
      overruled.add(before.run_id);
      held = run;
      return show(run);
    }
    held = run;
    if (same) {
      const { days, finished } = transition(before, run);
      const load = polled && (days.size > 0 || finished);
      return takeChanges(run, days, { finished, load });
    }
    if (polled && before && watched.has(before.run_id) && !isRunning(run)) {
      watched.add(run.run_id);
      return takeChanges(run, changedDays(run), { finished: true, load: true });
    }
    show(run);
    if (isRunning(run)) watch(run);
    if (polled) await parts.reload().catch(ignore);
  }

  async function takeFirst(run: PostPlanRun): Promise<void> {
    held = run;
    show(run);
    if (isRunning(run)) return watch(run);
    if (!isFreshlyFinished(run) || (await seen.has(run.run_id))) return;
    if (!open || held?.run_id !== run.run_id) return;
    store.setState({ dayUpdates: asSeenBefore(changedDays(run)) });
    // Who goes from day to day is not told anew on each of them.
    const left = seen.announcedAt(run.run_id) + PILL_MS - clock.now();
    if (left > 0) showPill(left);
  }

  /** The trip's record may be a saved one from before the run began. */
  async function askOnce(): Promise<void> {
    if (asked) return;
    asked = true;
    const run = await parts.ask().catch(() => null);
    if (open && isRunning(run) && isNewer(held, run)) await parts.reload().catch(ignore);
  }

  return {
    store,
    connect: (next: PostPlanParts) => void (parts = next),
    /** Answers what ends it, for as long as the screen is away or offline. */
    start(): () => void {
      open = true;
      checkRunning();
      void askOnce();
      return () => {
        open = false;
        setView('hidden');
        checkRunning();
      };
    },
    /** Call with the run of the trip's record whenever the record changes. */
    takeRecord: (run: PostPlanRun | null | undefined): Promise<void> =>
      open && isRun(run) && !held ? takeFirst(run) : take(run, false),
    expand: () => setView('card', true),
    dismiss,
    toggleList(): void {
      const { listOpen } = store.getState();
      if (listOpen && !isRunning(held)) showPill();
      else store.setState({ listOpen: !listOpen });
    },
  };
}
