import { startPush } from '@/core/push/start';
import { session } from '@/core/session/session';
import { showSessionNotices } from '@/core/session/showSessionNotices';
import { startLayoutDirectionSync } from '@/core/texts/layoutDirection';
import { startCompanion } from '@/companion/start';
import { startMaps } from '@/maps/start';
import { startModify } from '@/modify/start';
import { startPins } from '@/pins/start';
import { startTripCheck } from '@/saving/check/start';
import { startSaving } from '@/saving/start';
import { startSpeech } from '@/hearing/start';
import { startTrips } from '@/trips/start';

import { loadAhead } from './loadAhead';
import { startTour } from './tour/startTour';
import { startUpdates } from './updates/startUpdates';

/** What begins before the first screen is drawn. Rooms join before the session is restored. */
export function startApp(): void {
  startLayoutDirectionSync();
  startTrips();
  startMaps();
  startSaving();
  startModify();
  startPins();
  startCompanion();
  startSpeech();
  startTripCheck();
  startPush();
  showSessionNotices();
  void session.start();
  startUpdates();
  startTour();
  loadAhead(() => [import('@/core/ui/SheetPanel')]);
}
