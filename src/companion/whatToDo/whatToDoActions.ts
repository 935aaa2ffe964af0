/*
 * Holds the table of next steps the app can suggest, each with a condition and what a press does.
 * Both get the same TripsNow, and run may rely on what its condition has checked. actionsFor
 * filters the table by network and condition; the sheet then picks from the result and calls run.
 */
import { ENV } from '@/core/client/env';
import { pendingAnimationTrip, pendingStyledMapPickerTrip } from '@/core/push/pendingMarks';
import type { IconName } from '@/core/ui/Icon';
import { openMail } from '@/core/ui/links';
import { pushOnce } from '@/core/ui/pushOnce';
import type { TripListItem } from '@/records/trip';
import { shareTrip } from '@/sharing/shareTrip';

import type { TripsNow } from './tripsNow';
import { whatToDoTexts } from './whatToDoTexts';

interface WhatToDoAction {
  /**
   * Also names the texts of the action, which the sheet looks up by it.
   */
  id:
    | 'todayTrip'
    | 'forwardEmail'
    | 'planTrip'
    | 'translatePhoto'
    | 'shareTrip'
    | 'commentAttraction'
    | 'tripAnimation'
    | 'updateAvatar'
    | 'styledMapAnimation'
    | 'generateSummary';
  icon: IconName;
  /**
   * Moves the action ahead of the drawn ones, so each that applies leaves one place fewer for the
   * others.
   */
  isFirst?: boolean;
  /**
   * Left out, the action is hidden without a network.
   */
  worksOffline?: boolean;
  when: (now: TripsNow) => boolean;
  run: (now: TripsNow) => void;
}

/** An action that opens a screen, where there is something to open. */
const opening = (
  pathOf: (now: TripsNow) => string | null,
): Pick<WhatToDoAction, 'when' | 'run'> => ({
  // A null path hides the action, and that is why run can do without a check of its own.
  when: (now) => !!pathOf(now),
  run: (now) => void pushOnce(pathOf(now)!),
});

/**
 * For a trip with id 7 and the page "/generate-summary" this gives
 * "/user-trip/7/generate-summary". Without a trip it gives null, which hides the action.
 */
const tripPath = (trip: Pick<TripListItem, 'id'> | null | undefined, page = '') =>
  trip ? `/user-trip/${trip.id}${page}` : null;

/** What the app may suggest. Their order decides what the same date brings. */
export const whatToDoActions: WhatToDoAction[] = [
  {
    id: 'todayTrip',
    icon: 'pin',
    isFirst: true,
    worksOffline: true,
    ...opening(({ today }) => tripPath(today)),
  },
  {
    id: 'forwardEmail',
    icon: 'mail',
    // Without an address to write to, there is nothing to offer.
    when: () => !!ENV.BOOKING_EMAIL,
    run: () =>
      void openMail(ENV.BOOKING_EMAIL, whatToDoTexts.t('whatToDo.forwardEmail.emailSubject')),
  },
  { id: 'planTrip', icon: 'compass', ...opening(() => '/(tabs)/plan') },
  {
    id: 'translatePhoto',
    icon: 'camera',
    worksOffline: true,
    ...opening(() => '/picture-translate'),
  },
  { id: 'updateAvatar', icon: 'user', ...opening(() => '/(tabs)/profile') },
  {
    id: 'shareTrip',
    icon: 'share',
    // Offered even without trips, as My Trips is then the place to go.
    when: () => true,
    // There, travellers see how a trip becomes public, and take it back.
    run: ({ trips: [trip] }) => void ((trip && shareTrip(trip)) || pushOnce('/(tabs)/my-trips')),
  },
  {
    id: 'commentAttraction',
    icon: 'message',
    ...opening(() => '/(tabs)/my-trips'),
    // Must come after the spread, since it replaces a condition that would hold with no trips as
    // well.
    when: ({ trips }) => trips.length > 0,
  },
  {
    id: 'tripAnimation',
    icon: 'film',
    ...opening(({ trips }) => {
      // The first trip that is public and has a token, which need not be the first of the list.
      const token = trips.find(
        ({ is_public, share_token }) => is_public && share_token,
      )?.share_token;
      return token ? `/public-trip/${encodeURIComponent(token)}/social-share` : null;
    }),
  },
  {
    id: 'styledMapAnimation',
    icon: 'palette',
    // Keeps run from being offered with an empty list, where it would read the id of undefined.
    when: ({ trips }) => trips.length > 0,
    run({ trips: [trip] }) {
      // Both marks are set before the screen is pushed, so they are in place by the time it opens.
      pendingAnimationTrip.set(trip.id);
      pendingStyledMapPickerTrip.set(trip.id);
      pushOnce(tripPath(trip)!);
    },
  },
  {
    id: 'generateSummary',
    icon: 'document',
    isFirst: true,
    ...opening(({ trips }) => tripPath(trips[0], '/generate-summary')),
  },
];

/** Those that can be done now. */
export const actionsFor = (now: TripsNow): WhatToDoAction[] =>
  whatToDoActions.filter(({ when, worksOffline }) => (now.isOnline || worksOffline) && when(now));
