import { APP_TOUR, appTour } from '@/core/tours/appTour';
import { seenTours } from '@/core/tours/seenTours';
import { clock } from '@/platform/clock/clock';

/** The first screen is there before the tour is offered. */
const INTRO_DELAY_MS = 800;

/** Offers the tour of the app once on each phone. It loads when it is offered. */
export function startTour(): void {
  const load = () => import('./offerAppTour');
  appTour.provide(async () => (await load()).replayAppTour());
  void seenTours.has(APP_TOUR).then((seen) => {
    if (!seen) clock.after(INTRO_DELAY_MS, async () => (await load()).offerAppTour());
  });
}
