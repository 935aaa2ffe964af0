import { encodePlusCode } from '@/maps/places/reading/plusCodes';
import type { Position } from '@/trips/facts/position';

import { placeSheetTexts } from './placeSheetTexts';

const SEARCH = 'https://www.google.com/maps/search/?api=1&query=';

/** As other apps read them: with the keyboard's own sign for minus. */
export const plainCoordinates = ({ latitude, longitude }: Position): string =>
  `${latitude.toFixed(5)}, ${longitude.toFixed(5)}`;

/** What a traveller sends to others who want to find the place. */
export function shareMessage({ name, ...at }: Position & { name: string }): string {
  const code = encodePlusCode(at.latitude, at.longitude);
  return [
    name,
    plainCoordinates(at),
    placeSheetTexts.t('place_sheet.share_plus_code', { code }),
    `${SEARCH}${at.latitude},${at.longitude}`,
  ].join('\n');
}
