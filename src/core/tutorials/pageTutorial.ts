import { useFocusEffect } from 'expo-router';

import { clock } from '@/platform/clock/clock';

import { whileCurrent } from '../tools/latest';
import { dialog } from '../ui/dialog';
import { seenTutorials } from './seenTutorials';
import { tutorialState, type TutorialStep } from './tutorialState';
import { targetsNamed } from './tutorialTargets';

const START_DELAY_MS = 600;

/** Texts and steps load with the tutorial. Declared once, outside of the screen. */
export interface PageTutorial {
  /** Under which the phone remembers that it was seen. */
  key: string;
  steps: () => Promise<readonly TutorialStep[]>;
}

/** Shows those steps whose targets are on the screen. Answers false when there are none. */
export async function startPageTutorial(page: PageTutorial): Promise<boolean> {
  if (tutorialState.state) return true;
  const [{ runTutorial }, steps] = await Promise.all([import('./runTutorial'), page.steps()]);
  const shown = steps.filter(({ target }) => targetsNamed(target).length > 0);
  if (shown.length) void runTutorial(shown, { onScreen: true });
  return shown.length > 0;
}

async function endPageTutorial(): Promise<void> {
  const tutorial = tutorialState.state;
  if (tutorial && 'steps' in tutorial && tutorial.onScreen)
    (await import('./runTutorial')).tutorialControls.stop();
}

/** The tutorial of one screen, which begins by itself the first time the screen has something to show. */
export function usePageTutorial(page: PageTutorial, ready: boolean): void {
  useFocusEffect(() => {
    if (!ready) return;
    return whileCurrent((isHere) => {
      void seenTutorials.has(page.key).then(async (seen) => {
        if (seen) return;
        await clock.wait(START_DELAY_MS);
        await dialog.answered();
        if (!isHere() || tutorialState.state || !(await startPageTutorial(page))) return;
        // The traveller may have left while its code was loading.
        if (isHere()) await seenTutorials.add(page.key);
        else await endPageTutorial();
      });
      return () => void endPageTutorial();
    });
  });
}
