import { createStateStore } from '@/core/tools/createStateStore';

import type { ReadinessNotice } from '../ready/readinessNotices';

/**
 * The trip check that the Voice tab has to show. It's told by `tellTripCheck`, since that tab is often
 * the first screen, and must not wait for all that finds it out.
 */
export const shownTripCheck = createStateStore(
  {
    notice: null as ReadinessNotice | null,
    /** Whose downloads the check itself shows, unless it was just dismissed. */
    tripId: null as number | null,
    /** The traveller wasn't told yet. */
    isNew: false,
    /** The traveller comes from a reminder, to see it. */
    isWanted: false,
  },
  { name: 'ShownTripCheck' },
);
