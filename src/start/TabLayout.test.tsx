import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { FIRST_TAB } from './firstTab';
import { TabLayout } from './TabLayout';

test('going back leads to the first tab, and from there out of the app', () => {
  const Empty = () => null;
  const tabs = renderRouter(
    {
      '(tabs)/_layout': TabLayout,
      '(tabs)/audio': Empty,
      '(tabs)/index': Empty,
      '(tabs)/my-trips': Empty,
      '(tabs)/plan': Empty,
    },
    { initialUrl: FIRST_TAB },
  );
  expect(router.canGoBack()).toBe(false);
  act(() => router.navigate('/my-trips'));
  act(() => router.back());
  expect(tabs.getPathname()).toBe(FIRST_TAB);
});
