import { getNetworkErrorMessage, isNetworkError } from './networkErrors';

/** What to tell the traveller about a failed load. */
export const loadErrorMessage = (
  error: unknown,
  t: (key: 'trip.network_error') => string,
  fallback: string,
): string =>
  isNetworkError(error) ? t('trip.network_error') : getNetworkErrorMessage(error, fallback);
