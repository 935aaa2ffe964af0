/*
 * Checks how a run is read from what the backend sends: whether it still works, which steps it
 * has, which of two snapshots is newer and which days changed. The data is deliberately untidy,
 * with steps out of order, wrong types and missing fields, since callers rely on the reading to
 * sort that out. Times are counted back from a fixed `NOW`.
 */
import type { PostPlanRun, PostPlanStep } from '@/records/trip';

import { isRunning } from '@/trips/facts/planRun';
import { pickNuviActivity } from '../nuvi/activity';
import {
  changedDays,
  currentStep,
  improvementCount,
  isFreshlyFinished,
  isNewer,
  stepsOf,
  transition,
} from './postPlanRun';

const NOW = Date.parse('2026-05-01T12:00:00Z');
const ago = (ms: number) => new Date(NOW - ms).toISOString();
const run = (more: object = {}): PostPlanRun => ({ run_id: 'a', state: 'running', ...more });
const step = (key: string, state: string, more: object = {}) =>
  ({ key, state, ...more }) as PostPlanStep;

test('a run works for ten minutes at most, and is news for an hour', () => {
  // The limit itself is already too late: 599,999 ms still counts as working and 600,000 doesn't.
  expect(isRunning(run({ started_at: ago(599_999) }), NOW)).toBe(true);
  expect(isRunning(run({ started_at: ago(600_000) }), NOW)).toBe(false);
  // Without a start the age can't be judged, and the state alone decides.
  expect(isRunning(run(), NOW)).toBe(true);
  expect(isRunning(run({ state: '' }), NOW)).toBe(false);

  const failed = (minutes: number) => run({ state: 'failed', finished_at: ago(minutes * 60_000) });
  expect(isFreshlyFinished(failed(59), NOW)).toBe(true);
  expect(isFreshlyFinished(failed(61), NOW)).toBe(false);
  // A finished run that doesn't say when it ended is never news.
  expect(isFreshlyFinished(run({ state: 'done' }), NOW)).toBe(false);
});

test('steps are read in their own order, whatever was sent', () => {
  // The first of two `route` steps wins and the unknown one is dropped. Among the days `'2'`
  // becomes 2 and `'x'` goes; items without a code go too.
  const sent = [
    step('tracking', 'done'),
    step('route', 'running', { days: ['2', 3, 'x'], items: [null, { detail: 'no code' }] }),
    step('unknown', 'done'),
    step('route', 'failed'),
  ];
  // Steps that weren't sent appear as pending, so a list has its full length from the beginning.
  const steps = stepsOf(run({ steps: sent }));
  expect(steps.map(({ key, state }) => `${key} ${state}`)).toEqual([
    'whole_trip_check pending',
    'route running',
    'pins_hotels pending',
    'tracking done',
  ]);
  expect(steps[1]).toMatchObject({ days: [2, 3], items: [] });
  expect(currentStep(run({ steps: sent }))?.key).toBe('route');
  // The kind of run decides which steps there are, even if `steps` isn't a list.
  expect(stepsOf(run({ kind: 'replan', steps: 'none' })).map(({ key }) => key)).toEqual([
    'plan',
    'rebuild',
  ]);
});

const twoDone = [step('whole_trip_check', 'done'), step('route', 'done')];
// Each row holds a name, the held run, the candidate and whether it replaces the held one. Within
// one run the end outranks the number of finished steps; between two runs the start decides.
test.each<[string, object | null, object, boolean]>([
  ['nothing held', null, {}, true],
  ['one step further', { steps: twoDone }, { steps: [...twoDone, step('tracking', 'done')] }, true],
  ['equally far', { steps: twoDone }, { steps: twoDone }, false],
  ['finished', { steps: twoDone }, { state: 'done' }, true],
  ['running after finished', { state: 'done' }, { steps: twoDone }, false],
  ['another run, older', { started_at: ago(1000) }, { run_id: 'b', started_at: ago(2000) }, false],
  ['another run without a start', { started_at: ago(0) }, { run_id: 'b' }, true],
])('what replaces the held run: %s', (_, held, candidate, newer) => {
  // The `&&` keeps a null as null, where `run(null)` would make a run of it.
  expect(isNewer(held && run(held), run(candidate))).toBe(newer);
});

test('counts improvements and names the changed days', () => {
  const steps = [
    step('whole_trip_check', 'done', { days: [3, 2] }),
    step('route', 'done', { days: [3], hours_days: [3] }),
    step('pins_hotels', 'done', { items: [{ code: 'pins_ok' }] }),
    step('tracking', 'done'),
  ];
  const done = run({ state: 'done', steps });
  // Four steps are done, but pins that were merely found in order are no improvement.
  expect(improvementCount(done)).toBe(3);
  // Day 3 gets `hours` and not `route`, because the route step lists it in `hours_days`. The days
  // come out sorted although 3 was sent first.
  expect([...changedDays(done)]).toEqual([
    [2, ['whole_trip_check']],
    [3, ['whole_trip_check', 'hours']],
  ]);
  const before = run({ steps: [steps[0], step('route', 'running')] });
  // Only what is new is told: both days had `whole_trip_check` before, which leaves `hours` on day
  // 3.
  expect(transition(before, done)).toEqual({ days: new Map([[3, ['hours']]]), finished: true });
  expect(transition(before, { ...done, run_id: 'b' }).finished).toBe(false);
});

test('a run keeps its picture', () => {
  // The same id has to give the same picture each time, and a missing id gets one as well.
  expect([pickNuviActivity('abc'), pickNuviActivity(undefined)]).toEqual(['notebook', 'map']);
});
