import { useGlobalSearchParams, useNavigationContainerRef } from 'expo-router';
import { useSyncExternalStore } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { useTutorialTarget } from '@/core/tutorials/tutorialTargets';
import { BottomTab } from '@/core/ui/BottomTab';
import { useFoldSplit } from '@/core/ui/useLayout';

import { loadTab } from './loadAhead';
import { isFound, showsTabs, tabBehind, tabOf, TABS } from './tabs';
import { shellTexts } from './shellTexts';
import { useTabPress } from './useTabPress';

/** The tab from which the screen in front was opened. */
function useTabBehind(): string | undefined {
  const navigation = useNavigationContainerRef();
  return useSyncExternalStore(
    (changed) => navigation.addListener('state', changed),
    () => tabBehind(navigation.current?.getRootState())?.route,
  );
}

/** The bar at the foot of the app, over whatever screen is open. */
export function ShellTab() {
  const { path, opening, open } = useTabPress();
  const { tripType } = useGlobalSearchParams();
  const behind = useTabBehind();
  const t = useTexts(shellTexts);
  const shown = (isFound(path) && behind) || tabOf(path, tripType)?.route;
  const pillRef = useTutorialTarget('tabs');
  const { isSplit } = useFoldSplit();
  if (!showsTabs(path, isSplit)) return null;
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
