/*
 * Runs the follower against a small fake backend and moves time by hand with `clock.advance`.
 * `open` builds what a trip screen would: a follower that is connected and started, a poll each
 * three seconds, and the trip's record handed in. A test then replaces `backend.run` or
 * `backend.reload`, advances the clock and reads the store, so the order of those steps decides
 * what the follower sees.
 */
import { poll } from '@/core/tools/poll';
import { clock } from '@/platform/clock/clock';
import type { PostPlanRun, PostPlanStep } from '@/records/trip';

import { createPostPlanFollower } from './postPlanFollower';

/**
 * An ISO time counted from the test clock; negative numbers lie in the past.
 */
const at = (ms = 0) => new Date(clock.now() + ms).toISOString();
const step = (key: string, state: string, days: number[] = []) =>
  ({ key, state, days }) as PostPlanStep;

function run(steps: PostPlanStep[], more: Partial<PostPlanRun> = {}): PostPlanRun {
  return { run_id: 'a', state: 'running', started_at: at(), steps, ...more };
}

/**
 * What each test has started. `splice(0)` empties the list while stopping, so that no poll goes on
 * into the next test and nothing is stopped twice.
 */
const opened: (() => void)[] = [];
afterEach(() => opened.splice(0).forEach((stop) => stop()));

/**
 * A promise that the test settles itself. The executor runs at once, so `finish` is already the
 * real resolver when it is returned.
 */
function later() {
  let finish = () => {};
  const promise = new Promise<void>((resolve) => (finish = resolve));
  return { promise, finish };
}

/**
 * `first` is what the backend tells, `record` what the screen's trip holds; they differ only where
 * a test passes both. `announced` is when the pill was first shown, by default the moment of this
 * call.
 */
function open(first: PostPlanRun | null, record = first, announced = clock.now()) {
  const seen = new Set<unknown>();
  const follower = createPostPlanFollower({
    has: async (id) => seen.has(id),
    add: async (id) => seen.add(id),
    announcedAt: () => announced,
  });
  const backend = {
    run: first,
    reload: async (): Promise<unknown> => follower.takeRecord(backend.run),
  };
  const ask = jest.fn(async () => backend.run);
  // `reload` is wrapped so that a test can still replace `backend.reload` afterwards; passing the
  // function itself would fix the first one.
  follower.connect({ ask, reload: () => backend.reload() });
  // Asks only while a run is at work, which is why a steady count of `ask` calls proves that the
  // polling has ended.
  const follow = async () => {
    if (follower.store.state.running) await follower.takeStatus(await ask());
  };
  // Starting has to come before `takeRecord` below: a follower that isn't open drops whatever
  // arrives.
  opened.push(
    follower.start(),
    poll(3000, () => ({ pollFn: follow }), jest.fn()),
  );
  void follower.takeRecord(record);
  return { follower, backend, ask, seen, state: follower.store.getState };
}

test('a watched run: its card, its days, its outcome, then nothing', async () => {
  const { backend, seen, state, ask } = open(run([step('whole_trip_check', 'done', [1])]));
  expect(state()).toMatchObject({ view: 'card', running: true });
  // Changes that were there at first sight get `seq` 0; those that happen while watching count up
  // from 1, as day 2 does below.
  expect(state().dayUpdates.get(1)?.seq).toBe(0);

  backend.run = run([step('whole_trip_check', 'done', [1]), step('route', 'done', [2])]);
  // Holds the reload back, to catch the time in which day 2 is known to have changed but isn't
  // loaded yet.
  const loaded = later();
  backend.reload = () => loaded.promise;
  await clock.advance(3000);
  expect(state()).toMatchObject({ reloadingDays: [2] });
  loaded.finish();
  await clock.advance(0);
  expect(state()).toMatchObject({ reloadingDays: [] });
  expect(state().dayUpdates.get(2)).toEqual({ keys: ['route'], seq: 1 });

  backend.run = { ...backend.run, state: 'done', finished_at: at() };
  await clock.advance(3000);
  expect(state()).toMatchObject({ view: 'card', running: false });
  // The card stays for 2 seconds after the end, then the pill for 8. Only when the pill goes is
  // the run remembered as seen.
  await clock.advance(2000);
  expect(state().view).toBe('pill');
  const calls = ask.mock.calls.length;
  await clock.advance(8000);
  expect(state().view).toBe('hidden');
  expect([...seen]).toEqual(['a']);
  expect(ask).toHaveBeenCalledTimes(calls);
});

test('a slow reload of an older snapshot does not bring the finished run back to work', async () => {
  const { backend, state } = open(run([]));
  const slow = later();
  backend.reload = () => slow.promise;
  backend.run = run([step('whole_trip_check', 'done', [1])]);
  await clock.advance(3000);

  backend.reload = async () => undefined;
  backend.run = run([step('whole_trip_check', 'done', [1])], { state: 'done', finished_at: at() });
  await clock.advance(3000);
  expect(state().running).toBe(false);

  // The first news arrives after the run has ended. It no longer is the held snapshot, so it may
  // only mark its day and not put its own state back.
  slow.finish();
  await clock.advance(0);
  expect(state()).toMatchObject({ running: false, reloadingDays: [], run: { state: 'done' } });
  expect(state().dayUpdates.has(1)).toBe(true);
});

test('a run that ended while nobody looked is announced once, within the hour', async () => {
  const done = (minutes: number) =>
    run([step('route', 'done', [1])], { state: 'done', finished_at: at(-minutes * 60_000) });
  const late = open(done(61));
  const fresh = open(done(30));
  await clock.advance(0);
  expect([late.state().view, fresh.state().view]).toEqual(['hidden', 'pill']);

  // An opened list has no time limit: a minute is far beyond the pill's 8 seconds, and the card is
  // still there.
  fresh.follower.expand();
  await clock.advance(60_000);
  expect(fresh.state()).toMatchObject({ view: 'card', listOpen: true });
  fresh.follower.toggleList();
  expect(fresh.state().view).toBe('pill');
});

test('the next screen goes on with the announcement instead of beginning anew', async () => {
  const done = run([step('route', 'done', [1])], { state: 'done', finished_at: at() });
  const next = open(done, done, clock.now() - 5000);
  const last = open(done, done, clock.now() - 9000);
  await clock.advance(0);
  expect([next.state().view, last.state().view]).toEqual(['pill', 'hidden']);
  expect(last.state().dayUpdates.has(1)).toBe(true);
  await clock.advance(3000);
  expect(next.state().view).toBe('hidden');
});

test('a run that went silent loses its card after ten minutes and locks nothing', async () => {
  const { ask, seen, state } = open(run([]));
  // The follower's timer fires 50 ms after the ten minutes, hence the extra 100.
  await clock.advance(600_100);
  expect(state()).toMatchObject({ view: 'hidden', running: false });
  const calls = ask.mock.calls.length;
  await clock.advance(10_000);
  expect(ask).toHaveBeenCalledTimes(calls);
  // A silent run isn't remembered as seen, unlike one whose pill has run out.
  expect(seen.size).toBe(0);
});

test("polls of a run that the trip's record has replaced are dropped", async () => {
  const newer = run([]);
  const { follower, backend, state } = open(newer);
  const older = run([], { run_id: 'b', started_at: at(-60_000) });
  // Reloading has to answer with the older run as well, because the question asked on opening
  // finds `a` newer than the held `b` and loads the trip again.
  backend.reload = () => follower.takeRecord(older);
  await follower.takeRecord(older);
  backend.run = { ...newer, steps: [step('route', 'done', [1])] };
  await clock.advance(3000);
  expect(state().run?.run_id).toBe('b');
});

test('a saved record from before the run is loaded again when the screen opens', async () => {
  // The null is passed on purpose: leaving it out would give the record the backend's run.
  const { state } = open(run([]), null);
  await clock.advance(0);
  expect(state().view).toBe('card');
});
