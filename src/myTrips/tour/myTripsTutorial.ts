import type { PageTutorial } from '@/core/tours/pageTutorial';

export const myTripsTutorial: PageTutorial = {
  key: 'my_trips_page',
  steps: async () => (await import('./myTripsSteps')).myTripsSteps,
};
