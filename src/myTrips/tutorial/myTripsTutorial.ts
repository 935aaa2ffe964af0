import type { PageTutorial } from '@/core/tutorials/pageTutorial';

export const myTripsTutorial: PageTutorial = {
  key: 'my_trips_page',
  steps: async () => (await import('./myTripsSteps')).myTripsSteps,
};
