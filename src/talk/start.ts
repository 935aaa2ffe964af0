import type { TripRef } from '@/records/tripAddress';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';

export const startTalk = (): void => clearWithTrip('conversation', forgetTrip);

async function forgetTrip(trip: TripRef): Promise<void> {
  const [{ commandHistory }, { leadsTo }, { voicePlans }, { dropDownloadsOf }] = await Promise.all([
    import('./history/commandHistory'),
    import('./history/leadsTo'),
    import('./plans/voicePlans'),
    import('./downloads/voiceDownloads'),
  ]);
  await voicePlans.load();
  const plans = voicePlans.rows().filter(({ href }) => leadsTo(trip, href));
  const planned = plans.map(({ historyId }) => historyId);
  await voicePlans.drop(({ historyId }) => planned.includes(historyId));
  const turns = [...planned, ...(await dropDownloadsOf(trip))];
  await commandHistory.drop(
    ({ id, reply }) =>
      turns.includes(id) ||
      [reply?.link?.href, reply?.help?.card, reply?.help?.trip].some((path) => leadsTo(trip, path)),
  );
}
