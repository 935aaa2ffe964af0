import { ENV } from '@/core/client/env';
import { build } from '@/platform/app/build';

const googleKey = build.value('googleMapsDirectionsKey');
/** Without a key a build for development asks its backend, which answers as the service would. */
const standIn = googleKey || ENV.IS_PRODUCTION ? null : ENV.API_URL;

/** The partners that find places. Each key goes to its own service only. */
export const PLACES = {
  GOOGLE_KEY: googleKey ?? (standIn && 'local') ?? '',
  SEARCH_URL: build.value('placesUrl') ?? standIn ?? 'https://places.googleapis.com',
  GEOCODING_URL: build.value('geocodingUrl') ?? standIn ?? 'https://maps.googleapis.com',
  AMAP_KEY: build.value('amapKey') ?? '',
  AMAP_URL: build.value('amapUrl') ?? 'https://restapi.amap.com',
} as const;
