import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { useLoaded } from '@/core/client/useLoaded';
import type { FlightPassenger, SavedPassenger } from '@/records/booking';

const PATH = '/saved_passengers';

const fetchSaved = () => apiFetchJSON<{ passengers?: SavedPassenger[] } | null>(PATH);

/** Those whom the traveller has booked for before. Without them a form is filled in by hand. */
export function useSavedPassengers() {
  const { data, change } = useLoaded(fetchSaved, null);
  return {
    list: data?.passengers ?? [],
    async remove({ id }: SavedPassenger): Promise<void> {
      await apiSend(apiPath`/saved_passengers/${id}`, { method: 'DELETE' });
      change((now) => ({ passengers: now?.passengers?.filter((one) => one.id !== id) }));
    },
  };
}

export type SavedPassengers = ReturnType<typeof useSavedPassengers>;

/** For the next booking: this one is made, whatever becomes of it. */
export const savePassenger = (passenger: FlightPassenger): Promise<void> =>
  apiSend(PATH, repeatable('POST', { passenger })).catch((error) =>
    console.warn('[checkout] A traveller is not saved:', error),
  );
