import { useState } from 'react';

import { useFresh } from '@/core/client/useFresh';
import { usePolling } from '@/core/tools/usePolling';
import { useStore } from '@/core/tools/useStore';

import type { DraftedTrip } from '../draft/userTripDraftsApi';
import { type WaitingDraft, waitingDrafts } from './waitingDrafts';

const RUNNING_MS = 5000;

interface Asked {
  trip: DraftedTrip | null;
}

const find = async ({ trip }: Asked): Promise<WaitingDraft | null> =>
  trip && waitingDrafts.find(trip);

/** Changes of a trip that were left before they were saved. Without a trip there are none. */
export function useWaitingDraft(trip: DraftedTrip | null) {
  // A change may arrive after the editor was left.
  const seen = useStore(waitingDrafts.seen, (all) => trip && all[trip.id]);
  const { data, refresh } = useFresh(find, { trip, seen });
  usePolling({ interval: RUNNING_MS, enabled: data?.state === 'running', pollFn: refresh });
  const [hadNone, setHadNone] = useState(false);
  if (data === null && !hadNone) setHadNone(true);
  return {
    draft: data ?? null,
    /** It has come while the page was open. */
    isNew: hadNone,
    refresh,
  };
}
