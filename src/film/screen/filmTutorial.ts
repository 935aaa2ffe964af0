import type { PageTutorial } from '@/core/tutorials/pageTutorial';

export const filmTutorial: PageTutorial = {
  key: 'trip_animation_view',
  steps: async () => (await import('./filmSteps')).filmSteps,
};
