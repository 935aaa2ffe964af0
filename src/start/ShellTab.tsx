import { router, usePathname } from 'expo-router';

import { useTexts } from '@/core/texts/useTexts';
import { useTourTarget } from '@/core/tours/tourTargets';
import { BottomTab } from '@/core/ui/BottomTab';

import { showsTabs, tabOf, TABS } from './tabs';
import { shellTexts } from './texts';

/** The bar at the foot of the app, over whatever screen is open. */
export function ShellTab() {
  const path = usePathname();
  const t = useTexts(shellTexts);
  const pillRef = useTourTarget('tabs');
  if (!showsTabs(path)) return null;
  return (
    <BottomTab
      pillRef={pillRef}
      tabs={TABS.map(({ route, icon, title }) => ({ key: route, icon, title: t(title) }))}
      active={tabOf(path)?.route ?? null}
      onPress={(route) => router.navigate(route as '/plan')}
    />
  );
}
