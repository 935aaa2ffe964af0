import type { DayPage } from './day.types';
import { dayBlocks } from './dayBlocks';

test.each([
  ['without a word on it', {}, true],
  ['for the way home', { summary: 'The way home.' }, false],
  ['at sea', { summary: 'At sea', at_sea: true }, true],
])('a day without stops, %s: all yours, or on a ship (%s)', (_, day, isShown) => {
  const free = dayBlocks.find(({ key }) => key === 'free')!;
  expect(free.when({ day: { id: 1, ...day } } as DayPage)).toBe(isShown);
});
