import { useGlobalSearchParams } from 'expo-router';

import { useTexts } from '@/core/texts/useTexts';
import { useTourTarget } from '@/core/tours/tourTargets';
import { BottomTab } from '@/core/ui/BottomTab';

import { loadTab } from './loadAhead';
import { isFound, showsTabs, tabOf, TABS } from './tabs';
import { shellTexts } from './shellTexts';
import { useTabBehind } from './useTabBehind';
import { useTabPress } from './useTabPress';

/** The bar at the foot of the app, over whatever screen is open. */
export function ShellTab() {
  const { path, opening, open } = useTabPress();
  const { tripType } = useGlobalSearchParams();
  const behind = useTabBehind();
  const t = useTexts(shellTexts);
  const shown = (isFound(path) && behind) || tabOf(path, tripType)?.route;
  const pillRef = useTourTarget('tabs');
  if (!showsTabs(path)) return null;
  return (
    <BottomTab
      pillRef={pillRef}
      tabs={TABS.map(({ route, icon, title }) => ({
        key: route,
        icon,
        title: t(title),
        testID: `persistent-tab-${route.slice(1) || 'index'}`,
      }))}
      active={opening ?? shown ?? null}
      onTouch={loadTab}
      onPress={open}
    />
  );
}
