import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { randomUUID } from '@/platform/storage/uuid';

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

async function post(path: string, body?: object): Promise<true> {
  await apiSend(path, repeatable('POST', body));
  return true;
}

export const stopMoves = {
  /** The best comes first. */
  async options(stop: StopAddress): Promise<MoveOption[]> {
    const answer = await apiFetchJSON<{ options?: unknown } | null>(`${pathOf(stop)}/move_options`);
    return Array.isArray(answer?.options) ? (answer.options as MoveOption[]) : [];
  },
  move: (stop: StopAddress, toDayId: number) =>
    post(`${pathOf(stop)}/move`, { to_day_id: toDayId }),
  drop: (stop: StopAddress) => post(`${pathOf(stop)}/drop`),
  /** Puts the stops in an order that meets their opening hours. False: there is no better one. */
  async fitHours(dayId: number): Promise<boolean> {
    const path = apiPath`/user_day_itineraries/${dayId}/fit_opening_hours`;
    // Sent again by the phone, it would find nothing left to do.
    const asked = repeatable('POST', { client_key: randomUUID() });
    const answer = await apiFetchJSON<{ reordered?: boolean } | null>(path, asked);
    return answer?.reordered === true;
  },
};
