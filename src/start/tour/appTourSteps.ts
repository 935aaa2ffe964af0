import { type Href, router } from 'expo-router';

import type { TourStep } from '@/core/tours/tourState';
import { clock } from '@/platform/clock';

import { FIRST_TAB } from '../firstTab';
import { featuredTripToken } from './featuredTrip';

/** How long a screen takes to come in, and a trip to be loaded. */
const SCREEN_MS = 400;
const TRIP_MS = 900;

/** Where the tour begins and ends: the traveller can write at once. */
export async function openFirstTab(): Promise<void> {
  router.dismissTo(FIRST_TAB);
  await clock.wait(SCREEN_MS);
}

async function openFeaturedTrip(): Promise<void> {
  const token = await featuredTripToken();
  if (!token) return;
  router.navigate(`/public-trip/${encodeURIComponent(token)}` as Href);
  await clock.wait(TRIP_MS);
}

/** In the order in which a traveller gets to know the app. */
export const APP_TOUR_STEPS: readonly TourStep[] = [
  {
    target: 'planInput',
    title: 'tutorial.step.input_title',
    description: 'tutorial.step.input_desc',
    before: openFirstTab,
  },
  {
    target: 'tripClone',
    title: 'tutorial.step.clone_title',
    description: 'tutorial.step.clone_desc',
    shape: 'circle',
    before: openFeaturedTrip,
  },
  {
    target: 'tabs',
    title: 'tutorial.step.mytrips_title',
    description: 'tutorial.step.mytrips_desc',
    shape: 'circle',
    // Without an account "My Trips" itself has nothing to show yet.
    before: openFirstTab,
  },
];
