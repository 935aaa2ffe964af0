import { getKnownIsInChina } from '@/core/client/knownInChina';
import { storedValue } from '@/core/tools/stored';
import { canOpenAddress } from '@/platform/sharing/openAddress';
import type { Place } from '@/records/trip';

import { openAppNavigation, type StopPlace } from './appNavigation';
import { launchExternalNavigation } from './launchExternalNavigation';
import { externalTargetForStop, type MapApp, mapApps } from './mapApps';
import type { navigationTexts } from './navigationTexts';

/** Who can guide a traveller to a stop. */
export interface Navigator {
  key: string;
  title: keyof typeof navigationTexts.rows;
  isThere: () => Promise<boolean>;
  /** Answers whether it took over. */
  start: (stop: Place, trip?: StopPlace) => Promise<boolean>;
}

async function handOver(stop: Place, app?: MapApp): Promise<boolean> {
  const target = externalTargetForStop(stop);
  return !!target && launchExternalNavigation(target, app);
}

const mapApp = (app: MapApp): Navigator => ({
  key: app,
  title: `navigation.${app}_maps`,
  isThere: () => canOpenAddress(mapApps[app].scheme),
  start: (stop) => handOver(stop, app),
});
const google = mapApp('google');

/** In the order in which they are offered. */
const navigators: Navigator[] = [
  {
    key: 'app',
    title: 'navigation.in_app_nav',
    isThere: async () => true,
    start: async (stop, trip) => openAppNavigation(stop, trip),
  },
  // Its servers don't answer in China.
  { ...google, isThere: async () => !(await getKnownIsInChina()) && google.isThere() },
  mapApp('gaode'),
  mapApp('baidu'),
];

/** The one that the traveller chose last. */
const preferred = storedValue<string>({
  key: 'preferred_map_app',
  read: (key) => (typeof key === 'string' ? key : null),
});

export async function findNavigators() {
  const [last, ...there] = await Promise.all([
    preferred.get().catch(() => null),
    ...navigators.map(({ isThere }) => isThere()),
  ]);
  return { last, found: navigators.filter((_, i) => there[i]) };
}

/** Without a navigator, the phone finds one itself. */
export const navigateToStop = (
  stop: Place,
  navigator?: Navigator,
  trip?: StopPlace,
): Promise<boolean> => (navigator ? navigator.start(stop, trip) : handOver(stop));

export const rememberNavigator = ({ key }: Navigator): Promise<void> =>
  preferred
    .set(key)
    .catch((error) =>
      console.warn('[ExternalMapLauncher] Failed to save preferred map app:', error),
    );
