import { APP_TOUR } from '@/core/tours/appTour';
import { runTour } from '@/core/tours/runTour';
import { seenTours } from '@/core/tours/seenTours';
import { tourState } from '@/core/tours/tourState';
import { dialog } from '@/core/ui/dialog';
import { shownPath } from '@/core/ui/shownPath';

import { isUntouched } from '../untouched';
import { APP_TOUR_STEPS, openFirstTab } from './appTourSteps';
import { appTourTexts } from './appTourTexts';
import { featuredTripToken } from './featuredTrip';

async function introduce(): Promise<void> {
  const wanted = await new Promise<boolean>((answer) =>
    tourState.replaceState({ answer, on: shownPath() }),
  );
  void seenTours.add(APP_TOUR);
  if (!wanted) return tourState.replaceState(null);
  const { isLast } = await runTour(APP_TOUR_STEPS);
  // Who leaves it earlier may stand on a stranger's trip.
  if (!isLast) await openFirstTab();
}

/**
 * Once on each phone, and not before there is a trip to show. Whoever has begun something, or came by
 * a link, gets it at a later start.
 */
export async function offerAppTour(): Promise<void> {
  if (!(await featuredTripToken())) return;
  // What still had to load would cover what is begun meanwhile.
  await import('@/core/tours/TourOverlay');
  await dialog.answered();
  if (tourState.state || !isUntouched()) return;
  await introduce();
}

export async function replayAppTour(): Promise<void> {
  const trip = await featuredTripToken();
  if (tourState.state) return;
  if (trip) return introduce();
  const { t } = appTourTexts;
  dialog.notice(t('tutorial.unavailable_title'), t('tutorial.unavailable_message'));
}
