import { router, usePathname } from 'expo-router';

import { BottomTab } from '@/core/ui/BottomTab';
import { useTexts } from '@/core/texts/useTexts';

import { shellTexts } from './texts';

const TABS = [
  { path: '/plan', icon: 'plane', title: 'tabs.plan' },
  { path: '/my-trips', icon: 'list', title: 'tabs.my_trips' },
] as const;

/** The bar at the foot of the app, over the screens that it leads to. */
export function ShellTab() {
  const path = usePathname();
  const t = useTexts(shellTexts);
  const active = TABS.findIndex((tab) => tab.path === path);
  if (active < 0) return null;
  return (
    <BottomTab
      tabs={TABS.map((tab) => ({ key: tab.path, icon: tab.icon, title: t(tab.title) }))}
      active={TABS[active].path}
      onPress={(key) => router.navigate(key as '/plan')}
    />
  );
}
