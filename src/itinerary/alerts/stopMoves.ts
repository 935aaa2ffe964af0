import { refusal } from '@/core/client/apiError';
import { apiFetch, apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';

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
  const answer = await apiFetch(path, {
    method: 'POST',
    ...(body && { body: JSON.stringify(body) }),
  });
  if (!answer.ok) throw refusal(answer, null);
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
    const answer = await apiFetchJSON<{ reordered?: boolean } | null>(path, { method: 'POST' });
    return answer?.reordered === true;
  },
};
