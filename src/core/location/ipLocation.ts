/*
 * Asks web services where the phone's IP address is. `getApproximateLocation` takes a point and
 * its names from one service, while `isIpInChina` needs just a country and turns to a second
 * service when the first gives none. Both go through `ask`, which turns an HTTP error status into
 * an exception, and both answer null when nothing was learned.
 */
import { ENV } from '../client/env';
import { fetchWithTimeout, readJSON } from '../client/networkErrors';

const TIMEOUT_MS = 5000;
const CHINA_CODES = ['CN', 'CHN', 'CHINA', '中国', '中國'];

interface ApproximateLocation {
  latitude: number;
  longitude: number;
  isoCountryCode: string | null;
  city: string | null;
  region: string | null;
}

type Answer = Record<string, unknown>;
/**
 * Null for an empty text too, so that `??` goes on to the next candidate.
 */
const text = (value: unknown): string | null => (typeof value === 'string' && value) || null;

async function ask(address: string, timeoutMs: number): Promise<Answer> {
  const headers = { Accept: 'application/json' };
  const answer = await fetchWithTimeout(address, { headers, timeoutMs });
  if (!answer.ok) throw new Error(`HTTP ${answer.status}`);
  return readJSON<Answer>(answer);
}

/** Where the phone's IP address is, to within a city at best. */
export async function getApproximateLocation(
  timeoutMs = TIMEOUT_MS,
): Promise<ApproximateLocation | null> {
  try {
    const answer = await ask(ENV.IP_LOCATION_URL, timeoutMs);
    const { latitude, longitude, error } = answer;
    // An answer with a good status can still report an error in its body. The types are checked
    // because 0 is a valid coordinate.
    if (error || typeof latitude !== 'number' || typeof longitude !== 'number') return null;
    return {
      latitude,
      longitude,
      isoCountryCode: text(answer.country_code),
      city: text(answer.city),
      region: text(answer.region),
    };
  } catch (error) {
    console.warn('[approximateLocation] IP lookup failed:', error);
    return null;
  }
}

/**
 * Case and outer spaces don't matter: "cn " is compared as "CN". Null is not China.
 */
export const isChinaCountryCode = (code: string | null): boolean =>
  CHINA_CODES.includes(code?.trim().toUpperCase() ?? '');

/** Null when no service knows. */
export async function isIpInChina(): Promise<boolean | null> {
  for (const address of [ENV.IP_LOCATION_URL, ENV.IP_COUNTRY_URL]) {
    const answer = await ask(address, TIMEOUT_MS).catch(() => null);
    const code = text(answer?.country_code) ?? text(answer?.country);
    // The first code found decides, also when it names another country.
    if (code) return isChinaCountryCode(code);
  }
  return null;
}
