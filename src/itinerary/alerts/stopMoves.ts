import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { failureOf, isGone } from '@/core/client/failure';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { tripApi } from '@/core/client/tripApi';
import { randomUUID } from '@/platform/storage/uuid';
import { rowIdsOf } from '@/trips/facts/dayStay';

/** Another day of the same stay that a stop could go to. */
export interface MoveOption {
  day_id: number;
  day_index: number;
  date?: string | null;
  added_minutes?: number | null;
}

/** One stop as a row of its day. */
export interface StopAddress {
  dayId: number;
  /** Its `trip_day_destination_id`. */
  row: number;
}

const pathOf = ({ dayId, row }: StopAddress) =>
  apiPath`/user_day_itineraries/${dayId}/stops/${row}`;

/** Takes the stop off its day, where an earlier try hasn't done so. */
async function takeOff({ dayId, row }: StopAddress, how: string, body?: object): Promise<true> {
  await apiSend(`${pathOf({ dayId, row })}/${how}`, repeatable('POST', body)).catch(
    async (error) => {
      if (!isGone(failureOf(error))) throw error;
      // That nothing is there is also said to whoever may no longer change the trip.
      const { destinations } = await tripApi.getDayItinerary(dayId, 'user_trip');
      if (destinations?.some((stop) => rowIdsOf(stop).includes(row))) throw error;
    },
  );
  return true;
}

export const stopMoves = {
  /** The best comes first. */
  async options(stop: StopAddress): Promise<MoveOption[]> {
    const answer = await apiFetchJSON<{ options?: unknown } | null>(`${pathOf(stop)}/move_options`);
    return Array.isArray(answer?.options) ? (answer.options as MoveOption[]) : [];
  },
  move: (stop: StopAddress, toDayId: number) => takeOff(stop, 'move', { to_day_id: toDayId }),
  drop: (stop: StopAddress) => takeOff(stop, 'drop'),
  /** Puts the stops in an order that meets their opening hours. False: there is no better one. */
  async fitHours(dayId: number): Promise<boolean> {
    const path = apiPath`/user_day_itineraries/${dayId}/fit_opening_hours`;
    // Sent again by the phone, it would find nothing left to do.
    const asked = repeatable('POST', { client_key: randomUUID() });
    const answer = await apiFetchJSON<{ reordered?: boolean } | null>(path, asked);
    return answer?.reordered === true;
  },
};
