import { startPush } from '@/core/push/start';
import { startAgencies } from '@/agencies/start';
import { startBooking } from '@/booking/start';
import { startCompanion } from '@/companion/start';
import { startFilm } from '@/film/start';
import { startMaps } from '@/maps/start';
import { startModify } from '@/modify/start';
import { startOffers } from '@/offers/start';
import { startPapers } from '@/papers/start';
import { startPins } from '@/pins/start';
import { startTripCheck } from '@/saving/check/start';
import { startLeaving } from '@/profile/signOut/leaveOnceSent';
import { startSafety } from '@/safety/start';
import { startSaving } from '@/saving/start';
import { startTalk } from '@/talk/start';
import { startTranslate } from '@/translate/start';
import { startTrips } from '@/trips/start';

import { clearCache } from './clearCache';
import { FIRST_TAB } from './firstTab';

/** Rooms join before the session is restored: what they keep goes with whoever leaves the phone. */
export function startRooms(): void {
  void clearCache();
  startSafety();
  startTranslate();
  startTrips();
  startMaps();
  startSaving();
  startModify();
  startPins();
  startPapers();
  startOffers();
  startCompanion();
  startAgencies();
  startBooking();
  startFilm();
  startTalk();
  startTripCheck();
  startPush();
  startLeaving(FIRST_TAB);
}
