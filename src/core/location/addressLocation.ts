import { apiFetchJSON } from '../client/apiFetch';

/** Where the backend sees the phone's IP address, in its own words. */
export const fetchAddressLocation = (timeoutMs?: number): Promise<Record<string, unknown> | null> =>
  apiFetchJSON('/user_location', timeoutMs ? { timeoutMs } : undefined);
