/*
 * Walks one clock through its life, day by day, so each step builds on what the steps before it
 * have stored.
 */
import { build } from '@/platform/app/build';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import { whatToDoClock } from './whatToDoClock';

const DAY = 86_400_000;

/** Whether it is due on each of the next days. */
async function dueOn(days: number): Promise<boolean[]> {
  const due: boolean[] = [];
  for (let i = 0; i < days; i++) {
    // The day passes before the question, so the first entry is for tomorrow.
    await clock.advance(DAY);
    due.push(await whatToDoClock.isDue());
  }
  return due;
}
/**
 * Six days are too few; on the seventh, the interval of 7 is reached.
 */
const afterAWeek = [...Array(6).fill(false), true];

test('once a week, a week after each new version, and never again when it is switched off', async () => {
  // The very first question only starts the week.
  expect(await whatToDoClock.isDue()).toBe(false);
  expect(await dueOn(7)).toEqual(afterAWeek);
  await whatToDoClock.markShown();
  expect(await dueOn(7)).toEqual(afterAWeek);

  // It was due a moment ago, but another version starts the week anew.
  jest.replaceProperty(build, 'version', '99.0.0');
  expect(await whatToDoClock.isDue()).toBe(false);
  expect(await dueOn(7)).toEqual(afterAWeek);

  // The month and day lack their zeros, so this is read as no date. With the other date gone too,
  // the clock begins again.
  await kv.set('@whatToDoFirstSeen', '"2025-5-1"');
  await kv.remove('@whatToDoLastShown');
  expect(await whatToDoClock.isDue()).toBe(false);
  expect(await dueOn(7)).toEqual(afterAWeek);

  await whatToDoClock.disable();
  expect(await whatToDoClock.isDue()).toBe(false);
});
