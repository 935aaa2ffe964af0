import { dialog } from '@/core/ui/dialog';
import type { Trip, TripListItem } from '@/records/trip';

import { setTripPublic } from './setTripPublic';
import { shareOrCopy } from './shareOrCopy';
import { sharingTexts } from './sharingTexts';
import { tripLinkOf } from './tripLink';

export type SharedTrip = Trip | TripListItem;

export const nameOf = ({ name, region }: SharedTrip): string => name || region || '';

/** What goes with the link of a trip. */
export const tripWords = (trip: SharedTrip): string =>
  sharingTexts.t('sharing.share_message_with_trip_name', { tripName: nameOf(trip) });

/** A sentence and the link that it is about. No app takes the link for a part of the sentence. */
export const withLink = (words: string, link: string): string => `${words}\n\n${link}`;

/** The link of one's own trip, which becomes public for it. Answers null when that failed, and has said why. */
export async function openedLinkOf(trip: SharedTrip): Promise<string | null> {
  const known = tripLinkOf(trip);
  if (known) return known;
  const sharing = await setTripPublic(trip.id, true);
  const link = sharing && tripLinkOf(sharing);
  if (sharing && !link) dialog.notice(sharingTexts.t('sharing.no_url_available'));
  return link;
}

/** Hands the link of a trip to another app at once. False for a private trip, which stays private. */
export function shareTrip(trip: TripListItem): boolean {
  const link = tripLinkOf(trip);
  if (link) void shareOrCopy(withLink(tripWords(trip), link), nameOf(trip));
  return !!link;
}
