import type { PriceTracking, TrackingComparisonGroup } from '@/records/priceTracking';

import { TRACKING_KINDS } from './trackingKinds';
import { trackingDateRange } from './trackingDates';
import { trackingUnitAmount } from './trackingPrices';

/** A part of a list: flights of one route, the cheapest first, or a tracking by itself. */
export interface TrackingSheetEntry {
  group: TrackingComparisonGroup | null;
  rows: PriceTracking[];
}

const priceOf = (tracking: PriceTracking) => trackingUnitAmount(tracking.current_price, tracking);
const byPrice = (a: PriceTracking, b: PriceTracking) =>
  (priceOf(a) ?? Infinity) - (priceOf(b) ?? Infinity) || 0;

const LAST = '~';

/** In this order: what still lies ahead, flights, hotels and cruises, the earliest first. */
function placeOf({ group, rows }: TrackingSheetEntry): string {
  const dates = rows.map((tracking) => trackingDateRange(tracking)?.from ?? LAST).sort();
  const isOver = !group && !!rows[0].outdated;
  return [Number(isOver), TRACKING_KINDS.indexOf(rows[0].kind), dates[0]].join(' ');
}

/** A list of trackings, with the flights of one route together. */
export function groupTrackingsForSheet(
  trackings: PriceTracking[],
  groups: TrackingComparisonGroup[],
): TrackingSheetEntry[] {
  const known = new Map(trackings.map((tracking) => [tracking.id, tracking]));
  const grouped = groups
    .map((group) => ({
      group,
      rows: group.trackings.flatMap(({ id }) => known.get(id) ?? []).sort(byPrice),
    }))
    .filter(({ rows }) => rows.length > 1);
  const inGroups = new Set(grouped.flatMap(({ rows }) => rows));
  const single = trackings
    .filter((tracking) => !inGroups.has(tracking))
    .map((tracking) => ({ group: null, rows: [tracking] }));
  return [...grouped, ...single]
    .map((entry) => ({ entry, place: placeOf(entry) }))
    .sort((a, b) => Number(a.place > b.place) - Number(a.place < b.place))
    .map(({ entry }) => entry);
}

/** Whether it is worth asking for comparisons. */
export const mayHaveComparableRoutes = (trackings: PriceTracking[]): boolean =>
  trackings.filter(({ kind, outdated }) => kind === 'flight' && !outdated).length > 1;
