/*
 * Checks which way `router` takes to a target, and that routes held before the first screen are
 * opened later. The navigation of expo-router is mocked, so each test clears its calls, sets
 * `canDismiss` where that counts, and looks at what was passed on.
 */
import { readdirSync } from 'node:fs';
import { type Href, router as plain } from 'expo-router';

import { holdRoutes, openHeldRoutes, router, TAB_PATHS } from './router';
import { shownPath } from './shownPath';

// '/trip/1' is no tab, so in the table only the target and `canDismiss` decide. '/plan?query=Rome'
// is compared as '/plan', which is a tab.
jest.mock('./shownPath', () => ({ shownPath: jest.fn(() => '/trip/1') }));

test.each<[Href, boolean, string]>([
  ['/trip/7', true, 'push'],
  ['/plan', false, 'push'],
  ['/plan?query=Rome', true, 'dismissTo'],
  ['/', true, 'dismissTo'],
  [{ pathname: '/(tabs)/profile', params: { signInReason: 'save_trip' } }, true, 'dismissTo'],
])('%j from a page above the tabs: %s', (target, isAbove, way) => {
  jest.clearAllMocks();
  jest.mocked(plain.canDismiss).mockReturnValue(isAbove);
  router.push(target);
  expect(plain[way as 'push']).toHaveBeenCalledWith(target);
});

test('a tab that lies over a page from a link still leads to the others', () => {
  jest.clearAllMocks();
  jest.mocked(plain.canDismiss).mockReturnValue(true);
  jest.mocked(shownPath).mockReturnValueOnce('/plan');
  router.push('/profile');
  expect(plain.push).toHaveBeenCalledWith('/profile');
});

test('where a notice sends the app that it starts opens with the first screen, once', () => {
  jest.clearAllMocks();
  holdRoutes();
  router.push('/navigation');
  expect(plain.push).not.toHaveBeenCalled();
  openHeldRoutes();
  // The second call finds nothing held, so the push stays a single one.
  openHeldRoutes();
  expect(jest.mocked(plain.push).mock.calls).toEqual([['/navigation']]);
});

test('every tab is known', () => {
  const files = readdirSync('src/app/(tabs)').filter((file) => !file.startsWith('_'));
  const paths = files.map((file) => `/${file.replace(/(index)?\.tsx$/, '')}`);
  expect(paths.sort()).toEqual([...TAB_PATHS].sort());
});
