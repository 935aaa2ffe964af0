import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type { DayItinerary, TripStop } from '@/records/trip';

import { recommendStop } from './posterCalls';

export type PickRow = TripStop & { trip_day_destination_id: number };

export const holdsStop = (row: PickRow, id: number | null | undefined): boolean =>
  !!id && (row.trip_day_destination_id === id || !!row.trip_day_destination_ids?.includes(id));

export async function readPickRows(dayId: number): Promise<PickRow[]> {
  const day = await apiFetchJSON<DayItinerary>(apiPath`/user_day_itineraries/${dayId}.json`);
  return (day.destinations ?? []).filter((row): row is PickRow => !!row.trip_day_destination_id);
}

interface Choice {
  rows: readonly PickRow[];
  /** The stop that is recommended from now on; null: none. */
  chosen: number | null;
  /** Where a single stop is edited, that one. */
  only: number | null;
}

/** The flags that have to change. */
export function pickChanges({ rows, chosen, only }: Choice): { id: number; flag: boolean }[] {
  if (only !== null) {
    const flag = chosen !== null;
    const row = rows.find((one) => holdsStop(one, only));
    const isSo = row?.trip_day_destination_id === only && !!row.creator_recommended === flag;
    return isSo ? [] : [{ id: only, flag }];
  }
  return rows.flatMap(({ trip_day_destination_id: id, creator_recommended: now }) => {
    const flag = id === chosen;
    const isSo = chosen === null ? now === false : !!now === flag;
    return isSo ? [] : { id, flag };
  });
}

export const savePick = async (dayId: number, choice: Choice): Promise<void> => {
  await Promise.all(pickChanges(choice).map(({ id, flag }) => recommendStop(dayId, id, flag)));
};
