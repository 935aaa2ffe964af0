import { useEffect, useEffectEvent, useState } from 'react';

import { failureOf } from '@/core/client/failure';
import { tripApi } from '@/core/client/tripApi';
import { latest } from '@/core/tools/latest';
import type { TripStop } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

type FoundStop = TripStop & { day_name?: string | null };

interface Answer {
  destinations?: FoundStop[] | null;
  all_focus_tags?: string[] | null;
  trip_name?: string | null;
}

const OTHERS = 5;

/** The stops of a trip that serve a tag, and the tags to go on with. */
export function useFilteredDestinations(address: TripAddress, tag: string) {
  const [answer, setAnswer] = useState<Answer | null>(null);
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  const [loads] = useState(() => latest());

  function load(): Promise<void> {
    const isCurrent = loads.begin();
    return tripApi.getFilteredDestinations<Answer & { filtered_data?: Answer }>(address, tag).then(
      (found) => {
        if (!isCurrent()) return;
        setAnswer(found.filtered_data ?? found);
        setFailure(null);
      },
      (error: unknown) => {
        console.warn('Error fetching filtered destinations:', failureOf(error));
        if (isCurrent()) setFailure({ error });
      },
    );
  }
  const begin = useEffectEvent(load);
  useEffect(() => {
    void begin();
    return loads.cancel;
  }, [loads]);

  return {
    stops: answer && (answer.destinations ?? []).filter((stop) => stop.focus_tags?.includes(tag)),
    otherTags: (answer?.all_focus_tags ?? []).filter((other) => other !== tag).slice(0, OTHERS),
    tripName: answer?.trip_name ?? null,
    failure,
    load,
    retry() {
      setFailure(null);
      void load();
    },
  };
}
