import { APP_TOUR } from '@/core/tours/appTour';
import { runTour } from '@/core/tours/runTour';
import { seenTours } from '@/core/tours/seenTours';
import { tourState } from '@/core/tours/tourState';
import { dialog } from '@/core/ui/dialog';

import { APP_TOUR_STEPS, openFirstTab } from './appTourSteps';
import { appTourTexts } from './appTourTexts';
import { featuredTripToken } from './featuredTrip';

async function introduce(): Promise<void> {
  const wanted = await new Promise<boolean>((answer) => tourState.replaceState({ answer }));
  if (!wanted) return tourState.replaceState(null);
  const { isLast } = await runTour(APP_TOUR_STEPS);
  void seenTours.add(APP_TOUR);
  // Who leaves it earlier may stand on a stranger's trip.
  if (!isLast) await openFirstTab();
}

/** Once on each phone, and not before there is a trip to show. */
export async function offerAppTour(): Promise<void> {
  if (!(await featuredTripToken())) return;
  await dialog.answered();
  if (tourState.state) return;
  void seenTours.add(APP_TOUR);
  await introduce();
}

export async function replayAppTour(): Promise<void> {
  const trip = await featuredTripToken();
  if (tourState.state) return;
  if (trip) return introduce();
  const { t } = appTourTexts;
  dialog.notice(t('tutorial.unavailable_title'), t('tutorial.unavailable_message'));
}
