/*
 * Checks how a draft trip becomes what the modify view shows, from the mode and its main button to
 * the lines of the assistant's card, the route and the day in view. Raw drafts mostly go through
 * `resolveDraftDays` first, and the resulting days are handed to the functions that report on a
 * run or build a route. Whatever depends on time gets the same fixed `NOW`, so grace periods and
 * finished runs come out alike on every machine.
 */
import type { RawDraftDay, TripDraft } from '@/records/draft';

import { pickDayInView } from './dayInView';
import { dayTitle, extractDayName, resolveDraftDays, stripDayTitle } from './draftDays';
import { buildRouteFromDraft, withAtSeaPoints } from './draftRoute';
import { dayAwaitsDescription, dayFinishStates } from './finishing';
import { finishingTexts } from './finishingTexts';
import { finishingLeftovers, leftoverText } from './leftovers';
import { resolveModifyMode } from './modifyMode';
import { nuviRows, nuviStatusLine } from './nuviReport';

const NOW = Date.parse('2027-05-01T12:00:00Z');
const at = (ms: number) => new Date(NOW + ms).toISOString();
/**
 * The saved trip is one millisecond older than a `changed` draft. That is enough, as a draft
 * counts as unsaved only when its time is strictly later; with equal times the mode stays idle,
 * even if the source is 'ai'.
 */
const saved = { updated_at: at(0) };
const changed = (more: Partial<TripDraft>) => ({ updated_at: at(1), ...more });
/**
 * Without `updated_at` such a draft never counts as unsaved, so 'finishing' has to be recognised
 * before the times are compared.
 */
const translating = (deadline_at: string, running = true) => ({
  status: 'translating',
  finishing: { draft_ready: true, running, deadline_at },
});

// A run is waited for until 60 seconds after its deadline: 59 seconds late is still 'finishing',
// while at 61 the run counts as abandoned and its result can be saved. The deadline 'soon' parses
// to NaN, which no comparison finds late, so that run is never given up. With `running` false and
// the deadline still ahead, the status alone keeps the mode at 'running'.
test.each([
  ['idle', null, { updated_at: at(0), modification_source: 'ai' }],
  ['idle', null, changed({ updated_days: [] })],
  ['manual_result', 'save', changed({ updated_days: [2] })],
  ['ai_result', 'save', changed({ modification_source: 'ai' })],
  ['running', null, changed({ status: 'pending' })],
  ['finishing', 'save', translating(at(-59_000))],
  ['ai_result', 'save', changed({ ...translating(at(-61_000)), modification_source: 'ai' })],
  ['finishing', 'save', translating('soon')],
  ['running', null, translating(at(1), false)],
  ['rejected', null, { status: 'rejected' }],
  // An earlier result can still be saved or reset.
  ['rejected', 'save', changed({ status: 'rejected', modification_source: 'ai' })],
])('the mode is %s with the button %s', (mode, cta, draft) => {
  const found = resolveModifyMode({ draft: draft, preference: saved }, NOW);
  expect(found).toMatchObject({ mode, cta });
});

test('days count on across chapters, and saved days stand in for none', () => {
  const draft = (more: object) => ({ id: 1, ...more }) as TripDraft;
  const chapter = (days: RawDraftDay[]) => ({ trip_section: { title: 'x', days } });
  // The chapter without a `trip_section` has no days but keeps its index, so the third day belongs
  // to section 2. Its `day: 0` counts as no number and becomes position 2 plus 1. The
  // `day_itineraries` beside the chapters are ignored.
  const { days, sections } = resolveDraftDays(
    draft({ trip_sections: [chapter([{}, {}]), {}, chapter([{ day: 0 }])], day_itineraries: [{}] }),
  );
  expect(days.map(({ id, position, section }) => [id, position, section?.index])).toEqual([
    ['draft-day-1', 0, 0],
    ['draft-day-2', 1, 0],
    ['draft-day-3', 2, 2],
  ]);
  expect(sections).toHaveLength(3);
  const kept = { day_itineraries: [{ id: 4, day_number: 1, destinations: [{ name: 'a' }] }] };
  expect(resolveDraftDays(draft({}), kept).days[0]).toMatchObject({
    id: 4,
    stops: [{ name: 'a' }],
  });
});

// A heading made of signs alone leaves an empty string, so the name falls back to the number that
// was passed in.
test.each([
  ['## Day 2: Harbour walk **new** ##', 'Day 2: Harbour walk new'],
  ['####', 'Day 5'],
])('a day without a name takes the first line of its text: %s', (details, name) => {
  expect(extractDayName({ details }, 5)).toBe(name);
});

// A prefix goes only if a number belongs to it, which is why "Daytona Beach" stays whole although
// it begins with "Day".
test.each([
  ['Day 3: Old town', 'Old town'],
  ['Día 2 - Playa', 'Playa'],
  ['第3天：古城', '古城'],
  ['3日目：旧市街', '旧市街'],
  ['Daytona Beach', 'Daytona Beach'],
])('%s is called %s', (name, title) => {
  expect(dayTitle({ name })).toBe(title);
});

// A first line that begins with # is dropped whatever the name is; any other first line goes only
// if it equals the name.
test('a title is left out of the text only where there is one', () => {
  expect(stripDayTitle('# Day 1\nText\nMore', '')).toBe('Text\nMore');
  expect(stripDayTitle('Text\nMore', 'Day 1')).toBe('Text\nMore');
});

// The last paragraph must be a pure list with as many lines as there are stops to visit. The start
// isn't counted: two lines match two visited stops, but not three. Bold text anywhere means that
// the day has been written, and an empty text isn't waited for.
test.each([
  [true, '# Day\n\n- A\n- B', 2],
  [false, '# Day\n\n- A\n- B', 3],
  [false, '# Day\n\n**A** first\n\n- A\n- B', 2],
  [false, '', 0],
])('whether a text is still to come: %s', (awaits, details, visited) => {
  const stops = [{ name: 'start', type: 'start' }, ...Array(visited).fill({ name: 'x' })];
  expect(dayAwaitsDescription({ details, stops })).toBe(awaits);
});

describe('a run over three days', () => {
  const written = (day: number, details: string) => ({
    day,
    name: `Day ${day}: Town ${day}`,
    details,
    stops: [{ name: 'A' }],
  });
  // The tasks are out of order on purpose, since the days written have to be reported by ascending
  // number. Each day has one stop, so the text "- A" still awaits its description and "**done**"
  // doesn't. Without a deadline the run can't go stale.
  const run = (texts: string[], more: object) =>
    ({
      id: 1,
      day_itineraries: texts.map((text, i) => written(i + 1, text)),
      finishing: {
        draft_ready: true,
        running: true,
        tasks: [3, 1, 2].map((day) => ({ kind: 'describe_day', day })),
        changes: [
          { day: 1, added: ['B'], removed: ['k'], moved_to: { k: 2 }, names: { k: 'Castle' } },
        ],
      },
      status: 'translating',
      ...more,
    }) as TripDraft;
  const line = (draft: TripDraft, phase: 'finishing' | 'done') =>
    nuviStatusLine({ phase, draft, days: resolveDraftDays(draft).days }, NOW);

  test('tells which days are being written, and what is ready', () => {
    const draft = run(['**done**', '- A', '- A'], {});
    const { days } = resolveDraftDays(draft);
    expect(line(draft, 'finishing')).toEqual(['modify.nuvi_writing_two', { a: 2, b: 3 }]);
    // Only day 1 has its text, so it is the only row. Its stop `k` was removed but is on day 2
    // now, and a moved stop isn't counted as removed: hence 0.
    expect(nuviRows(draft, days, NOW)).toEqual([
      { kind: 'day', day: 1, title: 'Town 1', added: 1, removed: 0, movedIn: [], hours: [] },
    ]);
  });

  test('that has moved the trip says so, also where no day is other than before', () => {
    const draft = run(['**done**', '**done**'], { status: 'updated' });
    const done = { running: false, finished_at: at(0), moved_to: '2027-05-10' };
    for (const tasks of [[], [{ kind: 'describe_day', day: 1 }]]) {
      // Each round overwrites the tasks in the same draft. The move is told with no tasks as well
      // as with one whose text is ready; a missing text would come before it.
      Object.assign(draft.finishing!, done, { tasks });
      expect(line(draft, 'done')).toEqual(['modify.nuvi_done_moved', { date: 'May 10' }]);
    }
  });

  test('ends with what is left to be looked at, the whole trip last', () => {
    const draft = run(['**done**', '**done**', '- A'], {
      status: 'updated',
      quality_warnings: [
        { code: 'strange', day: null },
        { code: 'two_anchors', day: 3 },
        { code: 'empty_day', day: 2 },
      ],
    });
    Object.assign(draft.finishing!, { running: false, finished_at: at(0) });
    const { days } = resolveDraftDays(draft);
    // Once the run is over, days with a text have no entry at all. Day 3 still has its bare list
    // and is the one reported as missing.
    expect([...dayFinishStates(draft, days, NOW)]).toEqual([[3, 'missing']]);
    expect(line(draft, 'done')).toEqual(['modify.nuvi_done_partial', { done: 2, total: 3 }]);
    // Day 3 gets no row of its own because its text is missing, so the second row is day 2. That
    // is where `k` went, shown by its name "Castle".
    expect(nuviRows(draft, days, NOW)[1]).toMatchObject({ movedIn: [{ name: 'Castle', from: 1 }] });
    const said = finishingLeftovers(draft, days, NOW).map((one) =>
      leftoverText(one, finishingTexts.t),
    );
    // Missing texts come first, then the warnings by day, with the one that has no day at the end.
    // The unknown code 'strange' gets the general wording.
    expect(said).toEqual([
      'Day 3’s description couldn’t be finished — you can ask Nuvi again.',
      'Day 2: has no places to visit',
      'Day 3: two big sights on one day',
      'Whole trip: still needs a look',
    ]);
  });
});

test('days at sea lie between their ports, also across the date line', () => {
  const port = (longitude: number) => ({ stops: [{ name: 'Port', latitude: 0, longitude }] });
  // The days at sea have no stops, so `buildRouteFromDraft` yields points for the two ports only,
  // and `withAtSeaPoints` has to add the two between them.
  const draft = {
    id: 1,
    day_itineraries: [
      { ...port(170), overnight_aboard: true },
      { at_sea: true, overnight_aboard: true },
      { at_sea: true, overnight_aboard: true },
      port(-160),
    ],
  };
  const { days } = resolveDraftDays(draft);
  const points = withAtSeaPoints(buildRouteFromDraft(days), days);
  // The short way from 170 to -160 is 30 degrees across the date line. Two days at sea cut it into
  // three steps of 10, and what would be 180 and 190 is written as -180 and -170.
  expect(points.map(({ longitude }) => Math.round(Number(longitude)))).toEqual([
    170, -180, -170, -160,
  ]);
  expect(points.map((point) => point.leg_transportation_mode)).toEqual([
    undefined,
    'boat',
    'boat',
    'boat',
  ]);
});

// Each pair in the fourth-from-last column is a day's position and its top. Tops of 0, 90 and 200
// give day 1; with the same tops, opening day 2 makes that the answer.
test.each([
  ['nothing is measured', null, [], 0, []],
  ['the first begins below the top', 0, [[0, 300]], 0, []],
  [
    'two begin above the line',
    1,
    [
      [0, 0],
      [1, 90],
      [2, 200],
    ],
    0,
    [],
  ],
  [
    'an open day is near',
    2,
    [
      [0, 0],
      [1, 90],
      [2, 200],
    ],
    0,
    [2],
  ],
] as [string, number | null, [number, number][], number, number[]][])(
  'the day in view when %s',
  (_, position, tops, scrollOffset, expanded) => {
    const layouts = new Map(tops.map(([day, y]) => [day, { y, height: 80 }]));
    const view = { layouts, listOffset: 0, scrollOffset, viewportHeight: 400 };
    expect(pickDayInView({ ...view, expanded: new Set(expanded) })).toBe(position);
  },
);
