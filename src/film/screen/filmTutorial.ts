import type { PageTutorial } from '@/core/tours/pageTutorial';

export const filmTutorial: PageTutorial = {
  key: 'trip_animation_view',
  steps: async () => (await import('./filmSteps')).filmSteps,
};
