import { getKnownIsInChina } from './knownInChina';
import { getAuthToken } from './credentials';
import { getCurrentLocale } from '../texts/texts';
import { build } from '@/platform/app/build';

import { reportAuthError } from './authErrors';
import { ENV } from './env';
import { TripApiService, type TripApiSettings } from './tripApiService';

const settings: TripApiSettings = {
  baseUrl: ENV.API_URL,
  apiKey: ENV.MOBILE_API_KEY,
  platform: 'android',
  appVersion: build.version,
  getLocale: getCurrentLocale,
  getIsInChina: getKnownIsInChina,
};

export const tripApi = new TripApiService({
  ...settings,
  getAuthToken,
  onAuthError: reportAuthError,
});

/** A client like `tripApi`, but signed out unless the overrides say otherwise. */
export const createMobileApi = (overrides: TripApiSettings = {}): TripApiService =>
  new TripApiService({ ...settings, ...overrides });
