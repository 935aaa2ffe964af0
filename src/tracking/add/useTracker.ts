import { useEffect, useState } from 'react';

import { latest } from '@/core/tools/latest';
import { useSingleFlight } from '@/core/tools/useSingleFlight';

/** What a press on an offer does. One at a time: the others wait for it. */
export interface Tracker<Wish> {
  isSaving: boolean;
  /** The trip that it is tracked for. */
  tripId?: number | null;
  track: (wish: Wish) => Promise<void>;
}

/**
 * `save` is told whether the traveller still looks at the form. By the time that a backend answers,
 * another tracking may stand in its place.
 */
export function useTracker<Wish>(
  save: (wish: Wish, isHere: () => boolean) => Promise<void>,
  tripId?: number | null,
): Tracker<Wish> {
  const saving = useSingleFlight();
  const [visit] = useState(() => latest());
  const [isSaving, setIsSaving] = useState(false);
  useEffect(() => visit.cancel, [visit]);
  return {
    isSaving,
    tripId,
    track: async (wish) => {
      await saving.run(async () => {
        setIsSaving(true);
        await save(wish, visit.begin());
        setIsSaving(false);
      });
    },
  };
}
