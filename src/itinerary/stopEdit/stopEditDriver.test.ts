/*
 * Runs the stop edit driver against a small in-memory backend and a clock moved by hand, and
 * checks what a traveller would read at given moments. `page` holds a map of days that a test
 * changes as the backend would, a shown day that follows only on reload, and a `send` that decides
 * how the change ends. `seen` turns the driver's state into card text, view and row. The amounts
 * given to `clock.advance` follow the driver's waiting times, so a constant changed there shifts
 * what is expected here.
 */
import { refusal } from '@/core/client/apiError';
import { clock } from '@/platform/clock/clock';
import type { DayItinerary } from '@/records/trip';

import { stopEditText, type StopEditRequest } from './stopEdit';
import { type StopEditCalls, stopEditDriver } from './stopEditDriver';
import { stopEditTexts } from './stopEditTexts';

const stop = (row: number) => ({ trip_day_destination_id: row, name: `Stop ${row}` });
const dayOf = (id: number, rows: number[], details: string): DayItinerary => ({
  id,
  details,
  destinations: rows.map(stop),
});

/** A page with days 2 and 4, whose backend does what `send` says. */
function page(send: (days: Map<number, DayItinerary>) => Promise<boolean>) {
  // Day 2 holds stops 20 and 21, day 4 holds 40 and 41, so the default request below names a stop
  // that is really there, at index 1.
  const days = new Map([2, 4].map((id) => [id, dayOf(id, [id * 10, id * 10 + 1], `Day ${id}`)]));
  let shown = days.get(2)!;
  const isOffline = { now: false };
  const calls: StopEditCalls = {
    shownDay: () => shown,
    fetchDay: async (id) => {
      if (isOffline.now) throw new TypeError('Network request failed');
      return days.get(id)!;
    },
    // Only here does the shown day catch up with the map, which lets a test tell a reloaded list
    // from a stale one.
    reload: async () => void (shown = days.get(2)!),
  };
  const driver = stopEditDriver(calls);
  const start = (more: Partial<StopEditRequest> = {}) =>
    driver.start({
      kind: 'remove',
      name: 'Stop 21',
      day: 2,
      dayId: 2,
      rowKey: 'tdd-21',
      stop: stop(21),
      index: 1,
      send: () => send(days),
      ...more,
    });
  const seen = () => {
    const { run, view, row, quiet, textSeq } = driver.store.state;
    const { line, sub } = run ? stopEditText(run, stopEditTexts.t) : { line: '', sub: '' };
    return { view, line, sub, row: row && [row.phase, row.reloaded], quiet, textSeq };
  };
  return { driver, days, start, seen, isOffline, shown: () => shown };
}

/**
 * Puts a new object in the map instead of altering the old one, so the shown day keeps its former
 * stops and text until a reload.
 */
const change = (days: Map<number, DayItinerary>, id: number, fields: Partial<DayItinerary>) =>
  days.set(id, { ...days.get(id)!, ...fields });

/** The stop is gone at once, and the text follows. */
const remove = async (days: Map<number, DayItinerary>) => {
  change(days, 2, { destinations: [stop(20)], description_status: 'regenerating' });
  return true;
};

test('a stop moves to another day, and both texts are awaited', async () => {
  const { driver, start, seen, days } = page(async (all) => remove(all));
  expect(start({ kind: 'move', toDay: 4, toDayId: 4 })).toBe(true);
  expect(start()).toBe(false);
  expect(seen()).toMatchObject({ view: 'card', line: 'Moving Stop 21 to Day 4…' });
  await clock.advance(0);
  // A stop that leaves gets 350 ms to fold away before the reload, so 400 ms is enough to see the
  // row marked as reloaded.
  await clock.advance(400);
  expect(seen()).toMatchObject({ line: 'Rewriting Day 2 and Day 4…', row: ['done', true] });
  // A new text counts once the backend calls it finished.
  change(days, 2, { details: 'Half', description_status: 'regenerating' });
  change(days, 4, { details: 'New' });
  // Covers two polls, 2500 ms apart. Day 4 has its new text at the first; day 2 differs too but is
  // still regenerating, so the edit goes on.
  await clock.advance(5000);
  expect(seen()).toMatchObject({ line: 'Rewriting Day 2 and Day 4…', textSeq: 0 });
  change(days, 2, { details: 'New', description_status: 'ready' });
  await clock.advance(2500);
  expect(seen()).toMatchObject({ line: 'Days 2 and 4 updated', sub: 'Stop 21 is on Day 4 now' });
  expect(seen().textSeq).toBe(1);
  await clock.advance(2000);
  expect(seen().view).toBe('pill');
  // What is left of an edit gives way to the next one, and its timers are gone.
  expect(start()).toBe(true);
  // Longer than the 6000 ms of the pill plus the 250 ms of fading. Had the first edit's timer
  // survived, it would have hidden the new card by now.
  await clock.advance(6300);
  expect(seen()).toMatchObject({ view: 'card', line: 'Rewriting Day 2’s plan…' });
  driver.stop();
});

test('a text that comes late is shown when it comes', async () => {
  const { start, seen, days } = page(remove);
  start();
  await clock.advance(0);
  // The wait for texts starts at about 350 ms and ends 45 seconds later, at 45,350. The card then
  // holds for 2 seconds, so at 48,000 the pill is up and the run still has its words.
  await clock.advance(48_000);
  expect(seen()).toMatchObject({ sub: 'The plan text updates in a moment', quiet: true });
  // The pill ends at about 53,350 and the run is cleared 250 ms later. Only the quiet polling goes
  // on, which the next change of the text ends.
  await clock.advance(10_000);
  expect(seen()).toEqual({ view: 'hidden', line: '', sub: '', row: null, quiet: true, textSeq: 0 });
  change(days, 2, { details: 'New', description_status: 'ready' });
  await clock.advance(2500);
  expect(seen()).toMatchObject({ quiet: false, textSeq: 1 });
});

const NOTHING = 'Couldn’t change Day 2. Nothing was changed.';
const lose = async (): Promise<never> => {
  throw new TypeError('Network request failed');
};

// A plain false and a refusal change nothing. After a lost answer the driver looks at the day:
// stop 21 still listed means not made, stop 21 gone means made, and the edit carries on to the
// text. The first look comes without a wait, so 500 ms is enough.
test.each([
  ['was refused', async () => false, NOTHING],
  [
    'met a backend that says no',
    async () => {
      throw refusal({ status: 409, statusText: '' }, null);
    },
    NOTHING,
  ],
  ['never arrived', lose, NOTHING],
  [
    'was made, and only its answer lost',
    (days) => remove(days).then(lose),
    'Rewriting Day 2’s plan…',
  ],
] satisfies [string, Parameters<typeof page>[0], string][])(
  'a change that %s is told as what it is',
  async (_, send, line) => {
    const { driver, start, seen } = page(send);
    start();
    await clock.advance(500);
    expect(seen().line).toBe(line);
    driver.stop();
  },
);

test('without a network nobody knows what became of a change', async () => {
  const { start, seen, isOffline } = page(lose);
  isOffline.now = true;
  start();
  await clock.advance(0);
  // Four looks at the day have three waits of 2500 ms between them; when none gets an answer, the
  // driver gives up as unsure.
  await clock.advance(7500);
  expect(seen()).toMatchObject({ view: 'card', row: null });
  expect(seen().line).toMatch(/^The connection was lost/);
  await clock.advance(8250);
  expect(seen().view).toBe('hidden');
});
