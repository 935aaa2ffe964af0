/*
 * Checks the rules by which a snapshot of a run changes the memory, without a store, timers or a
 * backend. `watching` builds a memory by letting a first run in through `taken`, and the table
 * then sends a second one, either polled or with the trip's record. That difference decides most
 * cases: polled changes to known days wait for a reload, while a record brings its days along.
 */
import type { PostPlanRun } from '@/records/trip';

import { taken } from './postPlanNews';
import { NO_POST_PLAN, type PostPlanMemory, silentIn, timed, viewOver } from './postPlanState';

/**
 * Passed in as `now` throughout, so the limits can be tested to the millisecond.
 */
const NOW = Date.parse('2026-05-01T12:00:00Z');
const at = (ms: number) => new Date(NOW + ms).toISOString();
/**
 * `done` lists the days of one finished route step; an empty list gives a run without steps.
 */
const run = (run_id: string, done: number[], more: Partial<PostPlanRun> = {}): PostPlanRun => ({
  run_id,
  state: 'running',
  started_at: at(0),
  steps: done.length ? [{ key: 'route', state: 'done', days: done }] : [],
  ...more,
});
const over = { state: 'done', finished_at: at(0) };
const earlier = { started_at: at(-5000) };

/**
 * Three snapshots of the same run, each further than the one before.
 */
const [begun, further, ended] = [run('a', []), run('a', [2]), run('a', [2], over)];
/**
 * Begins at the same moment as `a`, and still counts as the newer run.
 */
const other = run('b', [3]);

/** A screen that has `held` in its card. */
const watching = (held: PostPlanRun, more: Partial<PostPlanMemory> = {}): PostPlanMemory => ({
  ...taken({ ...NO_POST_PLAN, open: true }, held, { polled: false, now: NOW }).next,
  ...more,
});

interface Outcome {
  /** The run that is shown, and the days that are marked. */
  shown: PostPlanRun | null;
  /**
   * Left out where no day is marked. In the same way, missing `loads` means no reload, whereas an
   * empty list means a reload in which no day is named.
   */
  marks?: number[];
  /** The days that are loaded first. */
  loads?: number[];
}

// A new run at work is shown at once with its days marked, so its reload names none. One that is
// already over waits, and the watched run stays in the card until the trip is loaded.
test.each<[string, 'asked' | 'record', PostPlanMemory, PostPlanRun, Outcome]>([
  ['the same snapshot', 'record', watching(begun), begun, { shown: begun }],
  ['days that changed', 'asked', watching(begun), further, { shown: begun, loads: [2] }],
  ['the same with the trip', 'record', watching(begun), further, { shown: further, marks: [2] }],
  ['the end', 'asked', watching(further), ended, { shown: further, marks: [2], loads: [] }],
  ['an older snapshot', 'asked', watching(further), begun, { shown: further, marks: [2] }],
  ['a new run at work', 'asked', watching(begun), other, { shown: other, marks: [3], loads: [] }],
  [
    'a new run that is over already',
    'asked',
    watching(begun),
    run('b', [3], over),
    { shown: begun, loads: [3] },
  ],
  ['an older run', 'asked', watching(begun), run('b', [3], earlier), { shown: begun }],
  [
    'a run that was overruled',
    'asked',
    watching(begun, { overruled: ['b'] }),
    other,
    { shown: begun },
  ],
  [
    'anything after the screen has closed',
    'asked',
    watching(begun, { open: false }),
    further,
    { shown: begun },
  ],
])('what arrives: %s', (_, from, memory, arriving, outcome) => {
  const { next, news } = taken(memory, arriving, { polled: from === 'asked', now: NOW });
  expect({
    shown: next.run,
    marks: [...next.dayUpdates.keys()],
    loads: news && [...news.days.keys()],
  }).toEqual({ marks: [], loads: undefined, ...outcome });
});

// The same older run is dropped when polled. Coming with the record it wins, and `a` is noted so
// that later polls can't bring it back.
test("the trip's own record overrules a newer run", () => {
  const older = run('b', [3], earlier);
  const { next } = taken(watching(begun), older, { polled: false, now: NOW });
  expect(next).toMatchObject({ run: older, held: older, overruled: ['a'] });
});

test('what time alone does', () => {
  const working = watching(begun);
  // One second of the ten minutes has passed, so 599 seconds are left.
  expect(silentIn(working, NOW + 1000)).toBe(599_000);
  // `toBe` matters: the very same object tells the follower that there is nothing to store.
  expect(timed(working, NOW + 599_999)).toBe(working);
  expect(timed(working, NOW + 600_000)).toMatchObject({ view: 'hidden', putAway: null });

  // With the record there is nothing to load, so the outcome is shown directly: 2 seconds of card,
  // then 8 of pill, and only then is the run put away.
  const { next: finished } = taken(working, ended, { polled: false, now: NOW });
  const pill = viewOver(finished, NOW);
  expect([finished.viewTime, pill.view, pill.viewTime]).toEqual([
    { ms: 2000 },
    'pill',
    { ms: 8000 },
  ]);
  expect(viewOver(pill, NOW)).toMatchObject({ view: 'hidden', viewTime: null, putAway: 'a' });
});
