/*
 * Offers a trip for cloning and hands its id, kind, share token and cover photo to the page's
 * `copying`. Owner and visitor share one press; only icon, label and `isMain` differ between them.
 */
import { copyTexts } from '@/sharing/copyTexts';
import { coverPhotoOf } from '@/trips/facts/coverPhoto';

import type { Action, ActionPage } from './action.types';

function copy({ copying, trip, tripType, isOwner }: ActionPage): void {
  if (!trip) return;
  const { id, share_token: shareToken } = trip;
  // Ownership goes before the token: one's own trip stays `user_trip` even when it carries a share
  // token. Without either, the page's own kind is passed on.
  const type = isOwner ? 'user_trip' : shareToken ? 'public_trip' : tripType;
  copying.clone({ id, type, shareToken }, coverPhotoOf(trip));
}

/** Takes a trip over into one's own, or makes a second one of it. */
export const copyAction = {
  key: 'copy',
  icon: ({ isOwner }) => (isOwner ? 'copy' : 'add'),
  when: ({ trip, isCutOff }) => !!trip && !isCutOff,
  isMain: ({ isOwner }) => !isOwner,
  tutorialTarget: 'tripClone',
  disabled: ({ copying }) => copying.loading,
  label: ({ isOwner }) => copyTexts.t(isOwner ? 'my_trips.sheet_duplicate' : 'sharing.clone_trip'),
  press: copy,
} satisfies Action<ActionPage>;
