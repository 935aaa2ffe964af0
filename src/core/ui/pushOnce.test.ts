import { router } from 'expo-router';

import { clock } from '@/platform/clock/clock';

import { isSecondTap, pushOnce } from './pushOnce';

test('the first tap is no second one, however early it comes', () => {
  expect(isSecondTap()).toBe(false);
});

test('two quick taps open a screen once, whatever a dropped one comes after', async () => {
  const pushed = [pushOnce('/notifications')];
  await clock.advance(500);
  pushed.push(pushOnce('/notifications'));
  await clock.advance(400);
  pushed.push(pushOnce('/notifications'), pushOnce('/storage'), pushOnce('/notifications'));
  expect(pushed).toEqual([true, false, true, true, true]);
  expect(router.push).toHaveBeenCalledTimes(4);
});
