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

async function load(address: TripAddress, tag: string, online: boolean): Promise<Answer> {
  const saved = online ? null : await findInCopy(address);
  if (saved) return saved;
  const found = await tripApi.getFilteredDestinations<Answer & { filtered_data?: Answer }>(
    address,
    tag,
  );
  return found.filtered_data ?? found;
}

/** The stops of a trip that serve a tag, and the tags to go on with. */
export function useFilteredDestinations(address: TripAddress, tag: string) {
  const { online } = useNetworkState();
  const find = () => load(address, tag, online);
  const { data: answer, ...loaded } = useLoaded(find, [tag, online]);
  return {
    ...loaded,
    online,
    stops: answer && (answer.destinations ?? []).filter((stop) => stop.focus_tags?.includes(tag)),
    otherTags: (answer?.all_focus_tags ?? []).filter((other) => other !== tag).slice(0, OTHERS),
    tripName: answer?.trip_name ?? null,
  };
}
