import type { PageTutorial } from '@/core/tutorials/pageTutorial';

/** Leaves out what isn't on the screen, such as the stops of a day that is folded away. */
export const modifyTutorial: PageTutorial = {
  key: 'trip_modify_page',
  steps: async () => (await import('./modifySteps')).modifySteps,
};
