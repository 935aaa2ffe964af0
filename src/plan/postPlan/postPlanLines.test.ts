/*
 * Checks the English words for a run, from single steps to the card's two lines and the refusal of
 * an edit. Runs are built as the backend would send them, unknown codes and text in place of
 * numbers included, and go through the same functions that the screen calls. The expected
 * sentences therefore depend on the text tables as well as on the choice of key.
 */
import { textIn, type TextParameters } from '@/core/texts/texts';
import type { PostPlanRun, PostPlanStep } from '@/records/trip';

import '@/trips/words/tripTimingTexts';

import { cardLines, dayNote, doneTitle, lockMessage, progressOf, stepRows } from './postPlanLines';

const t = (key: string, parameters?: TextParameters) => textIn('en', key, parameters);
const step = (key: string, state: string, more: object = {}) =>
  ({ key, state, ...more }) as PostPlanStep;
const run = (steps: PostPlanStep[], more: Partial<PostPlanRun> = {}): PostPlanRun => ({
  run_id: 1,
  state: 'running',
  steps,
  ...more,
});

test('what a step has done', () => {
  // Used twice in one step below, where it must be told once.
  const saves = { code: 'day_saves', day: 2, minutes: 15 };
  const results = (steps: PostPlanStep[], more = {}) =>
    stepRows(run(steps, more), t, 'en').map(({ result }) => result);
  // A reason without a text of its own is left out (`a whim`), an unknown code gives no text at
  // all, and the count `'1'` becomes a number, so the singular is chosen.
  expect(
    results([
      step('whole_trip_check', 'done', {
        items: [
          { code: 'day_rewritten', day: 3, reason: 'two_anchors' },
          { code: 'day_rewritten', day: 4, reason: 'a whim' },
        ],
      }),
      step('route', 'done', { items: [saves, saves, { code: 'unheard_of' }] }),
      step('pins_hotels', 'done', { items: [{ code: 'hotels_pinned', count: '1' }] }),
      step('tracking', 'skipped'),
    ]),
  ).toEqual([
    'Day 3 rewritten: two big sights on one day; Day 4 rewritten',
    'Day 2 saves 15 min',
    '1 hotel night pinned on the map',
    'Nothing to change',
  ]);
  // There is no month 13, so the sentence without a month is used. The failed step has an item
  // that could be told, but its failure is told instead.
  expect(
    results(
      [
        step('plan', 'done', { items: [{ code: 'replan_reused', month: 13 }] }),
        step('rebuild', 'failed', { items: [saves] }),
      ],
      { kind: 'replan' },
    ),
  ).toEqual([
    'Reused a plan made for the new month',
    'Couldn’t finish this check; the plan is unchanged by it',
  ]);
});

/**
 * The day matters: a finished route step without days would count as no change, giving another
 * line and no improvement.
 */
const routeDone = step('route', 'done', { days: [1] });
// Each row holds a name, the run, and the card's first and second line.
test.each<[string, PostPlanRun, string, string]>([
  ['just begun', run([]), 'Polishing your plan…', 'Look around — I update each day as I go.'],
  [
    'at its third step',
    run([routeDone, step('pins_hotels', 'running')]),
    'Checking your hotel on the map…',
    '✓ Reordered stops to save time',
  ],
  [
    'a replan without dates',
    run([], { kind: 'replan', season: 'winter', month: 7 }),
    'Replanning for winter…',
    'A new plan for July. I update each day as I go.',
  ],
  [
    'finished',
    run([routeDone], { state: 'done' }),
    'Plan polished · 1 improvement',
    'Tap to see what changed.',
  ],
  [
    'finished without a change',
    run([], { state: 'done' }),
    'Plan checked · all good',
    'Tap for details.',
  ],
])('the card of a run: %s', (_, shown, line, sub) => {
  // The trip has no dates and neither has the replan above, which is why its second line falls
  // back to the month, July.
  expect(cardLines(shown, {}, t, 'en')).toEqual({ line, sub });
});

test('titles, progress, notes and refusals', () => {
  // The failure wins over the one improvement that was made.
  expect(doneTitle(run([routeDone], { state: 'failed' }), t)).toBe('Nuvi couldn’t finish a check');
  expect(doneTitle(run([], { state: 'done', kind: 'replan' }), t)).toBe('Trip replanned');
  expect(progressOf(run([], { kind: 'replan' }), t).label).toBe('Planning the days');
  // A step marked like this isn't part of the run and leaves the total: 3 of 3, not 3 of 4.
  const leftOut = step('tracking', 'skipped', { items: [{ code: 'not_this_run' }] });
  const checked = ['whole_trip_check', 'route', 'pins_hotels'].map((key) => step(key, 'done'));
  expect(progressOf(run([...checked, leftOut], { state: 'done' }), t).label).toBe('3 of 3 done');
  expect([dayNote('hours', t), dayNote('tracking', t)]).toEqual([
    'Nuvi: changed for opening hours',
    null,
  ]);
  // The backend's own words come first, then a general sentence; a status other than 423 is not
  // about a lock, whatever its data says.
  expect(lockMessage({ status: 423, data: { error: 'Wait a moment' } }, t)).toBe('Wait a moment');
  expect(lockMessage({ status: 423, data: null }, t)).toBe('Nuvi is polishing your plan…');
  expect(lockMessage({ status: 409, data: { error: 'x' } }, t)).toBeNull();
});
