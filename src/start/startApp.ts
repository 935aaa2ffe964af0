import { startPush } from '@/core/push/start';
import { session } from '@/core/session/session';
import { showSessionNotices } from '@/core/session/showSessionNotices';
import { clock } from '@/core/tools/clock';
import { startLayoutDirectionSync } from '@/core/texts/layoutDirection';
import { startMaps } from '@/maps/start';
import { startTripStore } from '@/trips/store/start';

import { startTour } from './tour/startTour';
import { startUpdates } from './updates/startUpdates';

/** After the first screen: what the next presses need, so that these wait for nothing. */
const LOAD_AHEAD_MS = 3000;
const loadAhead = () =>
  Promise.allSettled([
    import('@/core/ui/SheetPanel'),
    import('@/app/user-trip/[id]/index'),
    import('@/app/day/[dayId]'),
  ]);

/** What begins before the first screen is drawn. Rooms join before the session is restored. */
export function startApp(): void {
  startLayoutDirectionSync();
  startTripStore();
  startMaps();
  startPush();
  showSessionNotices();
  void session.start();
  startUpdates();
  startTour();
  clock.after(LOAD_AHEAD_MS, () => void loadAhead());
}
