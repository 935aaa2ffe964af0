import { tripApi } from '@/core/client/tripApi';
import { useLoaded } from '@/core/client/useLoaded';
import type { TripStop } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

type FoundStop = TripStop & { day_name?: string | null };

interface Answer {
  destinations?: FoundStop[] | null;
  all_focus_tags?: string[] | null;
  trip_name?: string | null;
}

const OTHERS = 5;

async function load(address: TripAddress, tag: string): Promise<Answer> {
  const found = await tripApi.getFilteredDestinations<Answer & { filtered_data?: Answer }>(
    address,
    tag,
  );
  return found.filtered_data ?? found;
}

/** The stops of a trip that serve a tag, and the tags to go on with. */
export function useFilteredDestinations(address: TripAddress, tag: string) {
  const { data: answer, ...loaded } = useLoaded(() => load(address, tag), tag);
  return {
    ...loaded,
    stops: answer && (answer.destinations ?? []).filter((stop) => stop.focus_tags?.includes(tag)),
    otherTags: (answer?.all_focus_tags ?? []).filter((other) => other !== tag).slice(0, OTHERS),
    tripName: answer?.trip_name ?? null,
  };
}
