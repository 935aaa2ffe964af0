import type { TripSummaryLocator } from '../records/tripSummary';
import type { Say } from './posterWords';
import type { Sheet } from './sheet';
import { fitText, type Block } from './wrapText';

export interface Locator {
  parts: { block: Block; colour?: string; isBold?: boolean; id?: string }[];
  height: number;
}

const PADDING = 6;
const GAP = 3;
const LEAST = 44;
const [GREY, LIGHT] = ['#374151', '#4b5563'];

/** Where in the world it is: what is known, from the nearest to the farthest. */
export function locatorOf(
  locator: TripSummaryLocator | null | undefined,
  width: number,
  say: Say,
): Locator {
  const room = { width: width - 2 * PADDING, height: 40 };
  const detail = (text: string | null | undefined, sign: string, id: string) =>
    text ? [{ block: fitText(sign + text, { ...room, size: 8 }), colour: GREY, id }] : [];
  const region = fitText(locator?.region || '—', { ...room, size: 10, isBold: true });
  const parts: Locator['parts'] = [
    { block: fitText(say('locator'), { ...room, size: 9, isBold: true }), isBold: true },
    { block: region, colour: GREY, isBold: true, id: 'itinerary-map-locator-region' },
    ...detail(locator?.area, '', 'itinerary-map-locator-area'),
    ...detail(locator?.sleep_pin, '📍 ', 'itinerary-map-locator-sleep-pin'),
    ...(locator?.continent_hint
      ? [{ block: fitText(locator.continent_hint, { ...room, size: 8 }), colour: LIGHT }]
      : []),
  ];
  const height = parts.reduce((sum, { block }) => sum + block.height + GAP, 0) - GAP;
  return { parts, height: Math.max(LEAST, height + 2 * PADDING) };
}

export function drawLocator(
  sheet: Sheet,
  { parts }: Locator,
  { x, y, width }: { x: number; y: number; width: number },
  ink: string,
): void {
  let top = y + PADDING;
  for (const { block, ...look } of parts) {
    const how = { colour: ink, ...look, align: 'center' } as const;
    top = sheet.block(block, x + PADDING, top, width - 2 * PADDING, how) + GAP;
  }
}

/** The same in one line, where there is no room for a box of its own. */
export function locatorLine(
  locator: TripSummaryLocator | null | undefined,
  width: number,
  say: Say,
): Block {
  const { region, area, sleep_pin: bed, continent_hint: around } = locator ?? {};
  const place = [region || '—', area, bed && `📍 ${bed}`, around].filter(Boolean).join(' · ');
  const block = fitText(say('locatedAt', { place }), { width, size: 9 });
  return { ...block, height: block.height + 5 };
}
