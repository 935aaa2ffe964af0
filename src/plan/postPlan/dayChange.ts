import type { DayChange } from '@/itinerary/changes/useStopChanges';
import type { DayItinerary } from '@/records/trip';

import type { ChangeKey } from './postPlanRun';
import type { PostPlanState } from './postPlanState';

export interface PostPlanDayChange extends DayChange {
  keys: readonly ChangeKey[];
}

/** What a run has done to a day. Runs name days as their records do, and not as people count them. */
export function dayChangeOf(
  { dayUpdates, reloadingDays }: Pick<PostPlanState, 'dayUpdates' | 'reloadingDays'>,
  { day_index: index }: Pick<DayItinerary, 'day_index'>,
): PostPlanDayChange {
  const update = index == null ? undefined : dayUpdates.get(index);
  return {
    seq: update?.seq ?? null,
    keys: update?.keys ?? [],
    isReloading: index != null && reloadingDays.includes(index),
  };
}
