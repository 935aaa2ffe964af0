import { session } from '@/core/session/session';
import type { TripRef } from '@/records/tripAddress';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';

const history = async () => (await import('./history/commandHistory')).commandHistory;

/** Before the session is restored. The conversation stays on the phone, without anybody's trips. */
export function startTalk(): void {
  session.onLeaving('account', { clear: async () => (await history()).forgetTrips() });
  clearWithTrip('conversation', forgetTrip);
}

async function forgetTrip(trip: TripRef): Promise<void> {
  const [{ leadsTo }, { voicePlans }, { dropDownloadsOf }] = await Promise.all([
    import('./history/withoutTrips'),
    import('./plans/voicePlans'),
    import('./downloads/voiceDownloads'),
  ]);
  await voicePlans.load();
  const plans = voicePlans.rows().filter(({ href }) => leadsTo(trip, href));
  const turns = plans.map(({ historyId }) => historyId);
  await voicePlans.drop(({ historyId }) => turns.includes(historyId));
  await dropDownloadsOf(trip);
  await (
    await history()
  ).forgetTrips(({ id, reply }) => turns.includes(id) || leadsTo(trip, reply?.link?.href));
}
