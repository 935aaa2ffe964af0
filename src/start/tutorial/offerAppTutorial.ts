import { APP_TUTORIAL } from '@/core/tutorials/appTutorial';
import { runTutorial } from '@/core/tutorials/runTutorial';
import { seenTutorials } from '@/core/tutorials/seenTutorials';
import { tutorialState } from '@/core/tutorials/tutorialState';
import { dialog } from '@/core/ui/dialog';
import { shownPath } from '@/core/ui/shownPath';

import { isUntouched } from '../untouched';
import { APP_TUTORIAL_STEPS, openFirstTab } from './appTutorialSteps';
import { appTutorialTexts } from './appTutorialTexts';
import { featuredTripToken } from './featuredTrip';

async function introduce(): Promise<void> {
  const wanted = await new Promise<boolean>((answer) =>
    tutorialState.replaceState({ answer, on: shownPath() }),
  );
  void seenTutorials.add(APP_TUTORIAL);
  if (!wanted) return tutorialState.replaceState(null);
  const { isLast } = await runTutorial(APP_TUTORIAL_STEPS);
  // Who leaves it earlier may stand on a stranger's trip.
  if (!isLast) await openFirstTab();
}

/**
 * Once on each phone, and not before there is a trip to show. Whoever has begun something, or came by
 * a link, gets it at a later start.
 */
export async function offerAppTutorial(): Promise<void> {
  if (!(await featuredTripToken())) return;
  // What still had to load would cover what is begun meanwhile.
  await import('@/core/tutorials/TutorialOverlay');
  await dialog.answered();
  if (tutorialState.state || !isUntouched()) return;
  await introduce();
}

export async function replayAppTutorial(): Promise<void> {
  const trip = await featuredTripToken();
  if (tutorialState.state) return;
  if (trip) return introduce();
  const { t } = appTutorialTexts;
  dialog.notice(t('tutorial.unavailable_title'), t('tutorial.unavailable_message'));
}
