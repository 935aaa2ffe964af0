import { lookForAnswers } from '@/core/client/whoAnswers';
import { session } from '@/core/session/session';
import { showSessionNotices } from '@/core/session/showSessionNotices';
import { systemLocale } from '@/core/session/systemLocale';
import { startLayoutDirectionSync } from '@/core/texts/layoutDirection';
import { setLocale } from '@/core/texts/texts';
import { holdRoutes } from '@/core/ui/router';

import { loadAhead } from './loadAhead';
import { startRooms } from './startRooms';
import { startTutorial } from './tutorial/startTutorial';
import { startUpdates } from './updates/startUpdates';

/** What begins before the first screen is drawn. */
export function startApp(): void {
  holdRoutes();
  // The phone's language, until the session says in which its traveller reads. The layout waits for that.
  setLocale(systemLocale());
  startLayoutDirectionSync();
  startRooms();
  showSessionNotices();
  lookForAnswers();
  void session.start();
  startUpdates();
  startTutorial();
  loadAhead([() => import('@/core/ui/SheetPanel')]);
}
