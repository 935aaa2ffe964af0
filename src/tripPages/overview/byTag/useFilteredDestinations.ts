import { tripApi } from '@/core/client/tripApi';
import { useLoaded } from '@/core/client/useLoaded';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { TripStop } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { allDaysOf } from '@/trips/facts/tripDays';
import { savedTrip } from '@/trips/open/savedTrip';

type FoundStop = TripStop & { day_name?: string | null };

interface Answer {
  destinations?: FoundStop[] | null;
  all_focus_tags?: string[] | null;
  trip_name?: string | null;
}

const OTHERS = 5;

/** The same from the copy on the phone, if there is one. */
async function findInCopy(address: TripAddress): Promise<Answer | null> {
  const trip = await savedTrip(address, { pictures: true });
  if (!trip) return null;
  const destinations = allDaysOf(trip).flatMap((day) =>
    (day.destinations ?? []).map((stop) => ({ ...stop, day_name: day.name })),
  );
  return {
    destinations,
    all_focus_tags: [...new Set(destinations.flatMap(({ focus_tags }) => focus_tags ?? []))],
    trip_name: trip.name,
  };
}

async function ask(address: TripAddress, tag: string): Promise<Answer> {
  const found = await tripApi.getFilteredDestinations<Answer & { filtered_data?: Answer }>(
    address,
    tag,
  );
  return found.filtered_data ?? found;
}

/** The stops of a trip that serve a tag, and the tags to go on with. */
export function useFilteredDestinations(address: TripAddress, tag: string) {
  const { online } = useNetworkState();
  const findCopy = () => findInCopy(address).catch(() => null);
  const { data: copy } = useLoaded(online ? null : findCopy, null);
  const { data: found, error, ...loaded } = useLoaded(() => ask(address, tag), tag);
  const answer = online ? (found ?? copy) : (copy ?? found);
  return {
    ...loaded,
    // Only the copy, once it is looked for, tells that nothing is there.
    error: online || copy === null ? error : null,
    online,
    stops: answer && (answer.destinations ?? []).filter((stop) => stop.focus_tags?.includes(tag)),
    otherTags: (answer?.all_focus_tags ?? []).filter((other) => other !== tag).slice(0, OTHERS),
    tripName: answer?.trip_name ?? null,
  };
}
