import type { TutorialStep } from '@/core/tutorials/tutorialState';
import { router } from '@/core/ui/router';
import { shownPath } from '@/core/ui/shownPath';
import { clock } from '@/platform/clock/clock';

import { FIRST_TAB } from '../firstTab';
import { featuredTripToken } from './featuredTrip';

/** How long a screen takes to come in, and a trip to be loaded. */
const SCREEN_MS = 400;
const TRIP_MS = 900;
const FEATURED = '/public-trip/';

async function openTab(path: '/audio' | '/plan'): Promise<void> {
  router.navigate(path);
  await clock.wait(SCREEN_MS);
}

/** Where the tutorial begins and ends: the traveller can speak or write at once. */
export const openFirstTab = (): Promise<void> => openTab(FIRST_TAB);

/** Where somebody else's trip is shown. Going back and forth on its page doesn't open it anew. */
async function openFeaturedTrip(): Promise<void> {
  if (shownPath().startsWith(FEATURED)) return;
  const token = await featuredTripToken();
  if (!token) return;
  router.navigate(`${FEATURED}${encodeURIComponent(token)}`);
  await clock.wait(TRIP_MS);
}

/** In the order in which a traveller gets to know the app. */
export const APP_TUTORIAL_STEPS: readonly TutorialStep[] = [
  {
    target: 'voiceRecord',
    title: 'tutorial.step.record_title',
    description: 'tutorial.step.record_desc',
    shape: 'circle',
    before: openFirstTab,
  },
  {
    target: 'voiceTranslate',
    title: 'tutorial.step.translate_title',
    description: 'tutorial.step.translate_desc',
    before: openFirstTab,
  },
  {
    target: 'voiceSearch',
    title: 'tutorial.step.search_title',
    description: 'tutorial.step.search_desc',
    before: openFirstTab,
  },
  {
    target: 'tripLike',
    title: 'tutorial.step.like_title',
    description: 'tutorial.step.like_desc',
    shape: 'circle',
    before: openFeaturedTrip,
  },
  {
    target: 'tripAnimation',
    title: 'tutorial.step.animation_title',
    description: 'tutorial.step.animation_desc',
    shape: 'circle',
    before: openFeaturedTrip,
  },
  {
    target: 'tripClone',
    title: 'tutorial.step.clone_title',
    description: 'tutorial.step.clone_desc',
    shape: 'circle',
    before: openFeaturedTrip,
  },
  {
    target: 'tripShare',
    title: 'tutorial.step.share_title',
    description: 'tutorial.step.share_desc',
    shape: 'circle',
    before: openFeaturedTrip,
  },
  {
    target: 'planInput',
    title: 'tutorial.step.input_title',
    description: 'tutorial.step.input_desc',
    before: () => openTab('/plan'),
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
