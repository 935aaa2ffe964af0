import { type Href, router } from 'expo-router';

import type { TourStep } from '@/core/tours/tourState';
import { clock } from '@/platform/clock';

import { featuredTripToken } from './featuredTrip';

/** How long a screen takes to come in, and a trip to be loaded. */
const SCREEN_MS = 400;
const TRIP_MS = 900;

const open = (tab: Href) => async () => {
  router.navigate(tab);
  await clock.wait(SCREEN_MS);
};

async function openFeaturedTrip(): Promise<void> {
  const token = await featuredTripToken();
  if (!token) return;
  router.navigate(`/public-trip/${encodeURIComponent(token)}` as Href);
  await clock.wait(TRIP_MS);
}

/** In the order in which a traveller gets to know the app. */
export const APP_TOUR_STEPS: readonly TourStep[] = [
  {
    target: 'tripClone',
    title: 'tutorial.step.clone_title',
    description: 'tutorial.step.clone_desc',
    shape: 'circle',
    before: openFeaturedTrip,
  },
  {
    target: 'planInput',
    title: 'tutorial.step.input_title',
    description: 'tutorial.step.input_desc',
    before: open('/plan'),
  },
  {
    target: 'tabs',
    title: 'tutorial.step.mytrips_title',
    description: 'tutorial.step.mytrips_desc',
    shape: 'circle',
    before: open('/my-trips'),
  },
];
