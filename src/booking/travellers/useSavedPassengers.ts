import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { repeatable } from '@/core/client/repeatable';
import { useLoaded } from '@/core/client/useLoaded';
import type { FlightPassenger, SavedPassenger } from '@/records/booking';

const PATH = '/saved_passengers';

const fetchSaved = () => apiFetchJSON<{ passengers?: SavedPassenger[] } | null>(PATH);

/** Those whom the traveller has booked for before. Without them a form is filled in by hand. */
export const useSavedPassengers = (): SavedPassenger[] =>
  useLoaded(fetchSaved, null).data?.passengers ?? [];

/** For the next booking: this one is made, whatever becomes of it. */
export const savePassenger = (passenger: FlightPassenger): Promise<void> =>
  apiSend(PATH, repeatable('POST', { passenger })).catch((error) =>
    console.warn('[checkout] A traveller is not saved:', error),
  );
