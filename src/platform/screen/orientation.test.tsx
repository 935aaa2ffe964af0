import { lockAsync, unlockAsync } from 'expo-screen-orientation';

import { applyAppOrientationLock, freeOrientation, restoreAppOrientationLock } from './orientation';

jest.mock('expo-screen-orientation', () => ({
  OrientationLock: { PORTRAIT_UP: 'upright' },
  lockAsync: jest.fn(async () => undefined),
  unlockAsync: jest.fn(() => Promise.reject(new Error('Not on this device'))),
}));

test('phones stand upright again after a screen that was free to turn; tablets always turn', () => {
  applyAppOrientationLock(767);
  freeOrientation();
  restoreAppOrientationLock();
  expect(jest.mocked(lockAsync).mock.calls).toEqual([['upright'], ['upright']]);
  applyAppOrientationLock(768);
  restoreAppOrientationLock();
  expect(lockAsync).toHaveBeenCalledTimes(2);
  expect(unlockAsync).toHaveBeenCalledTimes(3);
});
