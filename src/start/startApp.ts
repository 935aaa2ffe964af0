import { session } from '@/core/session/session';
import { showSessionNotices } from '@/core/session/showSessionNotices';
import { clock } from '@/core/tools/clock';
import { startLayoutDirectionSync } from '@/core/texts/layoutDirection';
import { startMaps } from '@/maps/start';
import { startTripStore } from '@/trips/store/start';

/** After the first screen: what the next presses need. */
const LOAD_AHEAD_MS = 1500;

/** What begins before the first screen is drawn. Rooms join before the session is restored. */
export function startApp(): void {
  startLayoutDirectionSync();
  startTripStore();
  startMaps();
  showSessionNotices();
  void session.start();
  clock.after(LOAD_AHEAD_MS, () => void import('@/core/ui/SheetPanel').catch(() => undefined));
}
