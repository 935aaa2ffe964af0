/*
 * Registers what the conversation does when a trip is cleared or when trips are adopted. The
 * modules that do the work are imported inside the callbacks, so starting up doesn't load history,
 * plans or downloads.
 */
import { onAdopted } from '@/core/session/adoption';
import type { TripRef } from '@/records/tripAddress';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';

import type { CommandHistoryEntry } from './history/commandHistory.types';

export function startTalk(): void {
  clearWithTrip('conversation', forgetTrip);
  onAdopted(async (tripIds) => {
    const { leadToOwnTrips } = await import('./plans/leadToOwnTrips');
    await leadToOwnTrips(tripIds);
  });
}

async function forgetTrip(trip: TripRef): Promise<void> {
  const [{ commandHistory }, { leadsTo }, { voicePlans }, { dropDownloadsOf }] = await Promise.all([
    import('./history/commandHistory'),
    import('./history/leadsTo'),
    import('./plans/voicePlans'),
    import('./downloads/voiceDownloads'),
  ]);
  // The rows are read right after this, so stored plans must be loaded first or their turns would
  // be missed.
  await voicePlans.load();
  const plans = voicePlans.rows().filter(({ href }) => leadsTo(trip, href));
  // The ids are taken before the plans are dropped, because the history is filtered by them
  // afterwards.
  const planned = plans.map(({ historyId }) => historyId);
  await voicePlans.drop(({ historyId }) => planned.includes(historyId));
  const turns = [...planned, ...(await dropDownloadsOf(trip))];
  // A turn belongs to the trip by its id, through a plan or download, or by a path in its reply.
  // Either is enough, so a turn whose reply holds no link is found too.
  const isOfTrip = ({ id, reply }: CommandHistoryEntry) =>
    turns.includes(id) ||
    [reply?.link?.href, reply?.help?.trip].some((path) => leadsTo(trip, path));
  await commandHistory.change((entries) => entries.filter((entry) => !isOfTrip(entry)));
}
