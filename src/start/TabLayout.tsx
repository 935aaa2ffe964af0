import { Tabs } from 'expo-router/js-tabs';

/** The tabs keep their state; the bar that leads to them is drawn over the whole app. */
export const TabLayout = () => (
  <Tabs screenOptions={{ headerShown: false, freezeOnBlur: true }} tabBar={() => null} />
);
