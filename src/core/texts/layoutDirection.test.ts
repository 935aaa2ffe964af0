import { kv } from '@/platform/storage/kv';

import { applyLayoutDirection } from './layoutDirection';

const phone = { rightToLeft: false, next: false, restarts: 0, broken: false };
jest.mock('@/platform/language/direction', () => ({
  isRightToLeft: () => phone.rightToLeft,
  setRightToLeft: (on: boolean) => (phone.next = on),
  restartApp: async () => {
    if (phone.broken) throw new Error('no restart');
    phone.restarts++;
  },
}));

const KEY = 'layout_direction_reload_attempt';

test('a language of the other direction restarts the app once, and not again in vain', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  await kv.set(KEY, '"rtl"');
  expect(await applyLayoutDirection('ar')).toBe(false);
  expect(phone).toMatchObject({ next: true, restarts: 0 });
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('not reloading again'));
  await applyLayoutDirection('de');
  expect(await kv.get(KEY)).toBeNull();

  phone.broken = true;
  expect(await applyLayoutDirection('ar')).toBe(false);
  phone.broken = false;
  await kv.remove(KEY);

  const asked = [applyLayoutDirection('ar-SA'), applyLayoutDirection('ar')];
  expect(await Promise.all(asked)).toEqual([true, false]);
  expect(phone).toMatchObject({ next: true, restarts: 1 });

  phone.rightToLeft = true;
  expect(await applyLayoutDirection('ar')).toBe(false);
  expect(await kv.get(KEY)).toBeNull();
});
