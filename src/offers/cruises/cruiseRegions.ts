import type { regionTexts } from './regionTexts';

interface CruiseRegion {
  /** As the partner's cruise search calls it. */
  id: string;
  label: keyof typeof regionTexts.rows;
  popular?: true;
  /** As the search for live prices calls it. Without one there are none. */
  code?: string;
}

/** In the order in which they are offered. */
export const CRUISE_REGIONS: CruiseRegion[] = [
  { id: '1', label: 'cruise.alaska', popular: true, code: 'ALCAN' },
  { id: '7', label: 'cruise.bahamas', popular: true, code: 'BAHAM' },
  { id: '9', label: 'cruise.caribbean', popular: true, code: 'CARIB' },
  { id: '15', label: 'cruise.europe', popular: true, code: 'EURO' },
  { id: '24', label: 'cruise.mexico', popular: true, code: 'MEXCO' },
  { id: '2', label: 'cruise.africa' },
  { id: '65', label: 'cruise.antarctica' },
  { id: '67', label: 'cruise.arctic' },
  { id: '19', label: 'cruise.asia_pacific' },
  { id: '29', label: 'cruise.australia_new_zealand', code: 'AUSTL' },
  { id: '8', label: 'cruise.bermuda', code: 'BERMU' },
  { id: '26', label: 'cruise.canada_new_england' },
  { id: '42', label: 'cruise.central_america' },
  { id: '60', label: 'cruise.galapagos' },
  { id: '21', label: 'cruise.hawaii', code: 'HAWAI' },
  { id: '31', label: 'cruise.middle_east' },
  { id: '47', label: 'cruise.pacific_coastal' },
  { id: '49', label: 'cruise.panama_canal' },
  { id: '32', label: 'cruise.south_america' },
  { id: '44', label: 'cruise.south_pacific' },
  { id: '34', label: 'cruise.transatlantic' },
  { id: '192', label: 'cruise.transpacific' },
  { id: '36', label: 'cruise.world' },
];

const codeOf = (id: string) => CRUISE_REGIONS.find((region) => region.id === id)?.code;

export const hasLiveCruisePrices = (id: string): boolean => !!codeOf(id);

/** Null when none of the chosen regions has live prices. */
export function liveRegionCodes(ids: string[]): string[] | null {
  const codes = [...new Set(ids.flatMap((id) => codeOf(id) ?? []))];
  return ids.length && !codes.length ? null : codes;
}
