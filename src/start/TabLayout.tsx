import { Tabs } from 'expo-router/js-tabs';

import { FIRST_TAB } from './firstTab';

/** The tabs keep their state; the bar that leads to them is drawn over the whole app. */
export const TabLayout = () => (
  <Tabs screenOptions={{ headerShown: false, freezeOnBlur: true }} tabBar={() => null}>
    {/* Going back from another tab, or from a screen that a link opened, leads to the first one. */}
    <Tabs.Screen name={FIRST_TAB.slice(1)} />
  </Tabs>
);
