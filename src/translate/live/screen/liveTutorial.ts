/*
 * Ties the tutorial's key to steps imported only on request.
 */
import type { PageTutorial } from '@/core/tutorials/pageTutorial';

export const liveTutorial: PageTutorial = {
  key: 'live_translate_page',
  steps: async () => (await import('./liveSteps')).liveSteps,
};
