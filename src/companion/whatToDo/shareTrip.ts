import type { Href } from 'expo-router';

import { getApiUrl } from '@/core/client/env';
import { apiPath } from '@/core/client/path';
import { dialog } from '@/core/ui/dialog';
import { webAddress } from '@/core/ui/links';
import { pushOnce } from '@/core/ui/pushOnce';
import { clipboard } from '@/platform/sharing/clipboard';
import { shareText } from '@/platform/sharing/shareText';
import type { TripListItem } from '@/records/trip';

import { whatToDoTexts } from './whatToDoTexts';

/** Opens the trip for whoever gets it. Null for a trip that can't be shared. */
export function sharedAddress(trip: TripListItem | undefined): string | null {
  const { shareable_url, share_token } = trip ?? {};
  const address = shareable_url && webAddress(shareable_url);
  return address || (share_token ? getApiUrl(apiPath`/public_trips/${share_token}`) : null);
}

/** Hands a trip's address to another app. Without one, My Trips is where to share from. */
export async function shareTrip(trip: TripListItem | undefined): Promise<void> {
  const url = sharedAddress(trip);
  if (!trip || !url) return void pushOnce('/(tabs)/my-trips' as Href);
  const name = trip.name || trip.region || '';
  const message = whatToDoTexts.t('whatToDo.shareTrip.shareMessage', { name, url });
  // Whoever closes the list of apps has changed their mind.
  if (await shareText(message, name).catch(() => true)) return;
  if (await clipboard.write(message).catch(() => false))
    dialog.notice(whatToDoTexts.t('whatToDo.shareTrip.copied'), message);
}
