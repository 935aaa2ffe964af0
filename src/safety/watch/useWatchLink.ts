/*
 * Keeps a trip's watch link in local state, starting from what the trip carries, and creates one
 * on demand. Creating stores the answer here and notes it on the trip; sharing hands the address
 * on and then notes the trip's watchers as null.
 */
import { useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import type { UserTrip } from '@/records/trip';
import { shareOrCopy } from '@/sharing/shareOrCopy';

import { noteWatchers, useIsUnwatched } from './lastWatchers';
import { noteLink } from './noteOnTrip';
import { enableWatchOverMe, type WatchLink } from './watchApi';
import { watchTexts } from './watchTexts';

/** The link with which family and friends follow a trip. */
export function useWatchLink(trip: UserTrip) {
  const t = useTexts(watchTexts, commonTexts);
  const [link, setLink] = useState<WatchLink>(trip);
  const [busy, setBusy] = useState(false);
  const url = link.watch_over_me_url;
  // Spread last, the link made here wins over the fields that the trip came with.
  const isUnwatched = useIsUnwatched({ ...trip, ...link });
  const handedOn = () => noteWatchers(trip.id, null);

  async function enable(): Promise<WatchLink> {
    setBusy(true);
    try {
      const made = await enableWatchOverMe(trip.user_id!, trip.id);
      setLink(made);
      noteLink(trip, made);
      return made;
    } catch (error) {
      const words = getNetworkErrorMessage(error, t('sharing.watch_over_me_error'));
      dialog.notice(t('common.error'), words);
      // An empty link lets `send` go on without a catch: `share` gets undefined, falls back to the
      // `url` of its render, which is missing too, and stops.
      return {};
    } finally {
      setBusy(false);
    }
  }

  async function share(shareUrl = url): Promise<void> {
    if (!shareUrl) return;
    const words = { tripName: trip.name || trip.region, shareUrl };
    const message = t('sharing.watch_over_me_share_message', words);
    await shareOrCopy(message, t('sharing.watch_over_me'));
    // Not reached when sharing throws.
    handedOn();
  }

  return {
    url,
    busy,
    isUnwatched,
    handedOn,
    /** The first press shows the link. */
    press: () => void (url ? share() : enable()),
    /** Where it isn't shown. */
    send: async () => share(url ?? (await enable()).watch_over_me_url),
  };
}

export type ShownWatchLink = ReturnType<typeof useWatchLink>;
