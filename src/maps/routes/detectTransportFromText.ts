/*
 * Guesses a travel mode from English text with an ordered list of patterns, some of which carry an
 * exception. Order settles texts that fit several: 'Drive to the airport' is a car trip because
 * the rule for driving to or from a hub stands before the one for airports.
 */
import type { TravelMode } from '@/records/trip';

const DRIVE = String.raw`(?:drive|driving|rent.*car|rental car|car rental)`;
const HUB = '(?:airport|station)';

/**
 * These cancel only the sailing rule. 'Catamaran and kayak' therefore gives null.
 */
const BOAT_OUTINGS = [
  /\b(rent|rental|hire|paddle|row|kayak|canoe|jet\s*ski|water\s*sport)\s*(a\s+)?(boat|board|craft)\b/,
  /\b(paddle\s*board|paddle\s*boat|pedal\s*board|pedal\s*boat|kayak|canoe|jet\s*ski|water\s*ski)\b/,
  /\bboat\s*(tour|ride|trip|rental|hire|excursion)\b/,
];
const isBoatOuting = (text: string) => BOAT_OUTINGS.some((outing) => outing.test(text));

/** The first that matches counts. */
const RULES: [mode: TravelMode, words: RegExp, unless?: (text: string) => boolean][] = [
  ['car', new RegExp(String.raw`\b(?:${DRIVE}.*${HUB}|${HUB}.*${DRIVE})\b`, 's')],
  ['walking', /\b(camino|pilgrimage\s+(walk|route|trail)|walking tour|on foot|stroll through)\b/],
  ['plane', /\b(air travel|airfare|airline)\b/],
  ['plane', /(the|our|a|my|your)\s+flight\b(?!\s+\d)/],
  ['plane', /\bflight\s+(to|from|back|home|out|delayed|cancell?ed)\b/],
  ['plane', /\b(fly|flying)\s+(to|from|into|out of|back|over)\b/],
  ['plane', /\b(take|catch|book|board)\s+(a\s+)?(flight|plane)\b/],
  [
    'plane',
    /\bairport\b/,
    (text) => /\b(arrive|arrival|land|landed|pickup|pick.?up|drop.?off)\b/.test(text),
  ],
  ['train', /\b(train|rail|railway|bullet train|high.?speed rail)\b/],
  ['boat', /\bisland[\s-]+(hop|hopping)\b/],
  ['boat', /\b(ferry|cruise)\b/],
  ['boat', /\b(sail|sailing|ship|catamaran)\b/, isBoatOuting],
  ['bike', /\b(bike|cycle|cycling|bicycle|e.?bike)\b/],
  ['bus', /\b(bus|coach|shuttle)\b/],
  ['car', /\b(drive|driving|road trip|rent\b.*\bcar|rental car|car rental)\b/],
];

/** The means of transport that an English text speaks of. */
export function detectTransportFromText(text?: string | null): TravelMode | null {
  // The patterns are written in lower case. A missing text becomes an empty one, which none of
  // them matches.
  const lower = text?.toLowerCase() ?? '';
  // An exception skips its own rule and the search goes on: 'Land at the airport, then take the
  // train' passes over the airport and gives 'train'.
  const rule = RULES.find(([, words, unless]) => words.test(lower) && !unless?.(lower));
  return rule?.[0] ?? null;
}
