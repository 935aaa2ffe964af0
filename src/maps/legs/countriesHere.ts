import { withTimeout } from '@/core/client/networkErrors';
import { reverseGeocodeSafe } from '@/core/location/reverseGeocode';
import { location } from '@/platform/location/location';

import { countriesAt } from './borders';

const HOUR_MS = 3_600_000;
/** Nobody who needs help waits longer, be it for the phone or for the name of where they are. */
const PATIENCE_MS = 500;

/** The phone knows it by itself. Only beside a border, the name of the place is worth a moment. */
export async function countriesHere(): Promise<string[]> {
  // An older position may be from before the flight.
  const at = await withTimeout(location.lastKnown(HOUR_MS), PATIENCE_MS).catch(() => null);
  if (!at) return [];
  const near = await countriesAt(at).catch(() => []);
  if (near.length === 1) return near;
  const name = withTimeout(reverseGeocodeSafe(at.latitude, at.longitude), PATIENCE_MS);
  const code = (await name.catch(() => null))?.isoCountryCode?.toUpperCase();
  return code ? [code] : near;
}
