/*
 * Connects the saving of trips to the rest of the app: leaving an account, dropped trips, news,
 * edits, shown plans and the parts of a download. It only registers listeners and thin wrappers,
 * and the modules that do the work are imported when an event or call first needs them. This keeps
 * the start light, but it also means that an import can fail later, at the time of the event.
 */
import { session } from '@/core/session/session';
import { roadGraphSupported } from '@/maps/streets/streetFileTrip';

import { network } from '@/platform/network/network';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';
import { onTripChanged } from '@/trips/open/changedTrips';
import { shownPlans } from '@/trips/open/shownPlans';
import { tripNews } from '@/trips/open/tripNews';

import { offerTripParts } from './download/tripParts';

/**
 * Used both for news and for the return of the network.
 */
const follow = () =>
  void import('./followTrips').then(
    ({ followTrips }) => followTrips(),
    (error) => console.warn('[Saving] The saved trips are not followed:', error),
  );
const speech = () => import('@/languages/tripLanguages');
/**
 * Awaits the module before picking its export. Repeated calls are cheap, as a module that has
 * loaded is not evaluated again.
 */
const routes = async () => (await import('./download/savedTripParts')).savedRoutes;
const packs = async () => (await import('./download/savedTripParts')).savedMaps;
const streets = async () => (await import('./download/savedTripParts')).savedStreets;

/** Before the session is restored. The downloader loads when an account needs it. */
export function startSaving(): void {
  session.onLeaving('trips', {
    clear: async () => (await import('./clearDownloads')).clearDownloads(),
  });
  clearWithTrip('trip check', async ({ id, type }) => {
    // Other kinds of trips have nothing to drop here.
    if (type !== 'user_trip') return;
    await (await import('./ready/tripReadiness')).dropListedTrip(id);
    await (await import('./ready/readinessNotices')).dropTripNotices(id);
  });
  // Remembers that there has been news since the start. It is not set back, so from then on each
  // report of being online follows the trips again, while going online before any news loads
  // nothing.
  let isNews = false;
  tripNews.onChange(() => {
    isNews = true;
    follow();
  });
  network.onChange(({ online }) => online && isNews && follow());
  // Shared by the two listeners below. It catches a failed import as well as a failed save, so
  // neither ends as an unhandled rejection.
  const notYet = (error: unknown) =>
    console.warn('[Saving] A change is not in the saved copy yet:', error);
  onTripChanged((id) => {
    // The user is read when the change happens: at registration the session is not restored yet,
    // and the account may differ later.
    const trip = { id, type: 'user_trip', userId: session.store.getState().user?.id } as const;
    void import('./keepPlan').then(({ keepPlan }) => keepPlan(trip)).catch(notYet);
  });
  shownPlans.listen((shown) => {
    void import('./keepShown').then(({ keepShown }) => keepShown(shown)).catch(notYet);
  });
  // Each wrapper passes its arguments on unchanged and loads its module on the first call, so that
  // offering the parts costs nothing by itself.
  offerTripParts({
    speech: {
      downloadLanguages: async (...trip) => (await speech()).downloadTripLanguages(...trip),
    },
    directions: {
      isCached: async (...route) => (await routes()).isCached(...route),
      fetchAndCache: async (...route) => (await routes()).fetchAndCache(...route),
      getPath: async (...day) => (await routes()).getPath(...day),
      findEvictableKeys: async (keys) => (await routes()).findEvictableKeys(keys),
    },
    mapPacks: {
      covers: async (...map) => (await packs()).covers(...map),
      download: async (...map) => (await packs()).download(...map),
      getSize: async (trip) => (await packs()).getSize(trip),
      getTotalSize: async () => (await packs()).getTotalSize(),
      remove: async (trip) => (await packs()).remove(trip),
      clearAll: async () => (await packs()).clearAll(),
    },
    streets: {
      // Answers at once, without a promise, which is why its check is imported at the top and not
      // on demand.
      supports: ({ type }) => roadGraphSupported(type),
      request: async (trip) => (await streets()).request(trip),
      download: async (...file) => (await streets()).download(...file),
      getBytes: async (trip) => (await streets()).getBytes(trip),
      getTotalBytes: async () => (await streets()).getTotalBytes(),
      remove: async (trip) => (await streets()).remove(trip),
      clearAll: async () => (await streets()).clearAll(),
    },
  });
}
