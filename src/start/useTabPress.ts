import { usePathname } from 'expo-router';
import { useEffect, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { router } from '@/core/ui/router';

import { loadTab } from './loadAhead';

/** Opens the tab that was pressed as soon as it can be drawn. Until then the old screen stays. */
export function useTabPress() {
  const path = usePathname();
  const [press, setPress] = useState({ path, route: null as string | null });
  // Whatever else was opened meanwhile is what the traveller wants now.
  if (press.path !== path) setPress({ path, route: null });
  const { route } = press;
  useEffect(() => {
    if (!route) return;
    return whileCurrent((isWanted) => {
      void loadTab(route).then(() => {
        if (!isWanted()) return;
        router.navigate(route);
        setPress((now) => ({ ...now, route: null }));
      });
    });
  }, [route]);
  return { path, opening: route, open: (tab: string) => setPress({ path, route: tab }) };
}
