import { session } from '@/core/session/session';
import { showSessionNotices } from '@/core/session/showSessionNotices';
import { startLayoutDirectionSync } from '@/core/texts/layoutDirection';
import { startMaps } from '@/maps/start';
import { startTripStore } from '@/trips/store/start';

/** What begins before the first screen is drawn. Rooms join before the session is restored. */
export function startApp(): void {
  startLayoutDirectionSync();
  startTripStore();
  startMaps();
  showSessionNotices();
  void session.start();
}
