import { Tabs } from 'expo-router/js-tabs';

import { hiddenScreen } from '@/platform/screen/hiddenScreen';

import { FIRST_TAB } from './firstTab';
import { tabOfAccount } from './screenOfAccount';

/** The tabs keep their state; the bar that leads to them is drawn over the whole app. */
export const TabLayout = () => (
  <Tabs
    screenOptions={({ navigation, route }) => {
      // Whether a page covers the tabs doesn't count: they aren't drawn anew when it goes.
      const { routes, index } = navigation.getState();
      return {
        headerShown: false,
        freezeOnBlur: true,
        sceneStyle: routes[index].key !== route.key && hiddenScreen,
      };
    }}
    screenLayout={tabOfAccount}
    tabBar={() => null}
  >
    {/* Going back from another tab, or from a screen that a link opened, leads to the first one. */}
    <Tabs.Screen name={FIRST_TAB.slice(1)} />
  </Tabs>
);
