import { clock } from '@/platform/clock/clock';
import { tripKey } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { allDaysOf } from '@/trips/facts/tripDays';
import type { ShownPlan } from '@/trips/open/shownPlans';

/** What the copies have been told of since they were written last: pages show the same over and over. */
const told = new Map<string, string>();
tripCache.onChange(() => told.clear());

/** Takes what a page shows of a trip into its saved copy. */
export async function keepShown({ address, trip, day }: ShownPlan): Promise<void> {
  const id = address.id ?? trip?.id;
  // Those who watch over a trip are shown only parts of it.
  if (!id || address.isWatchOverMe) return;
  const ref = { ...address, id };
  const page = `${tripKey(ref)}:${day?.id}`;
  const times = [trip, day].map((record) => record && (record.updated_at ?? clock.now())).join();
  if (told.get(page) === times) return;
  const isNews = await tripCache.takePlan(ref, { trip, days: day ? [day] : [] });
  told.set(page, times);
  const listed = allDaysOf(trip).find((one) => one.id === day?.id);
  // The trip was asked for earlier than its day, and others may have changed with that.
  if (isNews && day && listed?.updated_at !== day.updated_at)
    await (await import('./keepPlan')).keepPlan(ref);
}
