import { getKnownIsInChina } from '@/core/client/knownInChina';
import { storedValue } from '@/core/tools/stored';
import { location } from '@/platform/location/location';
import { canOpenAddress } from '@/platform/sharing/openAddress';
import type { Place } from '@/records/trip';
import type { LegMode } from '@/records/ways';
import { metresBetween, type Position } from '@/trips/facts/position';
import { legModeOf } from '@/trips/timing/legEstimates';

import { openAppNavigation, type StopPlace } from './appNavigation';
import { launchExternalNavigation } from './launchExternalNavigation';
import { externalTargetForStop, type MapApp, mapApps } from './mapApps';
import { knownMeansOfDay } from './meansOfDay';
import type { navigationTexts } from './navigationTexts';

/** Who can guide a traveller to a stop. */
export interface Navigator {
  key: MapApp | 'app';
  title: keyof typeof navigationTexts.rows;
  isThere: () => Promise<boolean>;
  /** Answers whether it took over. */
  start: (stop: Place, trip?: StopPlace) => Promise<boolean>;
}

/** As the plan of the day goes there from where the phone is. */
async function plannedMeans(to: Position, trip?: StopPlace): Promise<LegMode | undefined> {
  const ofDay = trip && (await knownMeansOfDay(trip, trip.dayId ?? null));
  const from = ofDay ? await location.lastKnown(undefined) : null;
  return from ? legModeOf(metresBetween(from, to), ofDay) : undefined;
}

async function handOver(stop: Place, trip?: StopPlace, app?: MapApp): Promise<boolean> {
  const to = externalTargetForStop(stop);
  return !!to && launchExternalNavigation({ ...to, means: await plannedMeans(to, trip) }, app);
}

const mapApp = (app: MapApp): Navigator => ({
  key: app,
  title: `navigation.${app}_maps`,
  isThere: () => canOpenAddress(mapApps[app].scheme),
  start: (stop, trip) => handOver(stop, trip, app),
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
): Promise<boolean> => (navigator ? navigator.start(stop, trip) : handOver(stop, trip));

/** By bus or train, in which this app leads nobody. */
export async function leadByTransit({ latitude, longitude }: Position): Promise<boolean> {
  const { last, found } = await findNavigators();
  const apps = found.map(({ key }) => key).filter((key) => key !== 'app');
  const app = apps.find((key) => key === last) ?? apps[0];
  return launchExternalNavigation({ latitude, longitude, means: 'TRANSIT' }, app);
}

export const rememberNavigator = ({ key }: Navigator): Promise<void> =>
  preferred
    .set(key)
    .catch((error) =>
      console.warn('[ExternalMapLauncher] Failed to save preferred map app:', error),
    );
