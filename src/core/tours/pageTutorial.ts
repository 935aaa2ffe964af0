import { useFocusEffect } from 'expo-router';

import { clock } from '@/platform/clock/clock';

import { whileCurrent } from '../tools/latest';
import { dialog } from '../ui/dialog';
import { seenTours } from './seenTours';
import { tourState, type TourStep } from './tourState';
import { targetsNamed } from './tourTargets';

const START_DELAY_MS = 600;

/** Texts and steps load with the tour. Declared once, outside of the screen. */
export interface PageTutorial {
  /** Under which the phone remembers that it was seen. */
  key: string;
  steps: () => Promise<readonly TourStep[]>;
}

/** Shows those steps whose targets are on the screen. Answers false when there are none. */
export async function startPageTutorial(page: PageTutorial): Promise<boolean> {
  if (tourState.state) return true;
  const [{ runTour }, steps] = await Promise.all([import('./runTour'), page.steps()]);
  const shown = steps.filter(({ target }) => targetsNamed(target).length > 0);
  if (shown.length) void runTour(shown, { onScreen: true });
  return shown.length > 0;
}

async function endPageTutorial(): Promise<void> {
  const tour = tourState.state;
  if (tour && 'steps' in tour && tour.onScreen) (await import('./runTour')).tourControls.stop();
}

/** The tour of one screen, which begins by itself the first time the screen has something to show. */
export function usePageTutorial(page: PageTutorial, ready: boolean): void {
  useFocusEffect(() => {
    if (!ready) return;
    return whileCurrent((isHere) => {
      void seenTours.has(page.key).then(async (seen) => {
        if (seen) return;
        await clock.wait(START_DELAY_MS);
        await dialog.answered();
        if (!isHere() || tourState.state || !(await startPageTutorial(page))) return;
        // The traveller may have left while its code was loading.
        if (isHere()) await seenTours.add(page.key);
        else await endPageTutorial();
      });
      return () => void endPageTutorial();
    });
  });
}
