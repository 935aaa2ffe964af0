import { getApproximateLocation } from '@/core/location/ipLocation';
import { clock } from '@/platform/clock/clock';
import { countryHere } from '@/translate/lines/countryHere';

import type { TippingInfo } from '../../kept/pictureResult.types';
import tippingByCountry from './tippingByCountry.json';

const HOUR_MS = 3_600_000;

const customs = new Map(Object.entries(tippingByCountry as Record<string, TippingInfo>));

let known: { code: string; at: number } | null = null;

const countryByAddress = async () => (await getApproximateLocation())?.isoCountryCode ?? null;

/** Where the traveller is now, as "FR". Nobody is asked for their position because of it. */
export async function getUserCountryCode(): Promise<string | null> {
  if (known && clock.isWithin(HOUR_MS, known.at)) return known.code;
  for (const find of [countryHere, countryByAddress]) {
    const code = await find().catch((error) => {
      console.warn('[TippingService] could not find the country:', error);
      return null;
    });
    if (!code) continue;
    known = { code: code.toUpperCase(), at: clock.now() };
    return known.code;
  }
  return null;
}

/** Null for a country whose customs we don't know. */
export const generateTippingInfo = (code?: string | null): TippingInfo | null =>
  customs.get(code?.toUpperCase() ?? '') ?? null;

const NECESSARY = { yes: 'Yes', no: 'No', appreciated: 'Appreciated' };

export const formatTippingInfoText = (info: TippingInfo): string =>
  `Tipping in ${info.country}: ${info.guidance} (Tipping necessary: ${NECESSARY[info.necessary]} | Suggested: ${info.percentage})`;
