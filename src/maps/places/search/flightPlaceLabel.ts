const AIRPORT_BEFORE_CODE = /\s+(international\s+)?airport\s*(?=\([a-z]{3}\)$)/i;

/** "Dubai (DXB)" for "Dubai International Airport (DXB)". */
export const flightPlaceLabel = (text: string): string =>
  text.trim().replace(AIRPORT_BEFORE_CODE, ' ');
