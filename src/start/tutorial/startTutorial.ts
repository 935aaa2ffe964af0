import { APP_TUTORIAL, appTutorial } from '@/core/tutorials/appTutorial';
import { seenTutorials } from '@/core/tutorials/seenTutorials';
import { clock } from '@/platform/clock/clock';

/** The first screen is there before the tutorial is offered. */
const INTRO_DELAY_MS = 800;

/** Offers the tutorial of the app once on each phone. It loads when it is offered. */
export function startTutorial(): void {
  const load = () => import('./offerAppTutorial');
  appTutorial.provide(async () => (await load()).replayAppTutorial());
  void seenTutorials.has(APP_TUTORIAL).then((seen) => {
    if (!seen) clock.after(INTRO_DELAY_MS, async () => (await load()).offerAppTutorial());
  });
}
