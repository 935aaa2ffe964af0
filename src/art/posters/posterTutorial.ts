/*
 * Names a page tutorial whose steps are imported only when asked for.
 */
import type { PageTutorial } from '@/core/tutorials/pageTutorial';

export const posterTutorial: PageTutorial = {
  key: 'summary_page',
  steps: async () => (await import('./posterSteps')).posterSteps,
};
