import type {
  PriceSeriesPoint,
  PriceTracking,
  TrackingComparisonGroup,
} from '@/records/priceTracking';

import { buyNowIds, isBuyNow } from './buyNow';
import { seriesColor } from './seriesColors';
import { TRACKING_KINDS } from './trackingKinds';
import { trackingUnitSeries } from './trackingPrices';

/** Fewer days show no trend. */
const MIN_TREND_DAYS = 3;

interface ChartSeries {
  id: number;
  tracking: PriceTracking;
  color: string;
  /** In the traveller's money, for one person or for one room and night. */
  series: PriceSeriesPoint[];
  /** Now is a good time to book it. */
  highlight: boolean;
}

export interface PriceChart {
  kind: PriceTracking['kind'];
  seriesList: ChartSeries[];
}

/** One for each kind that has prices. */
export function chartsForTrackings(
  trackings: PriceTracking[],
  groups?: TrackingComparisonGroup[],
): PriceChart[] {
  const best = buyNowIds(groups);
  return TRACKING_KINDS.flatMap((kind) => {
    const seriesList = trackings
      .filter((tracking) => tracking.kind === kind && tracking.price_series?.length)
      .map((tracking, i) => ({
        id: tracking.id,
        tracking,
        color: seriesColor(i),
        series: trackingUnitSeries(tracking.price_series, tracking),
        highlight: isBuyNow(tracking, best),
      }));
    return seriesList.length ? [{ kind, seriesList }] : [];
  });
}

export const hasEnoughPriceHistory = ({
  price_series: series,
  points = 0,
}: Pick<PriceTracking, 'price_series' | 'points'>): boolean =>
  (series ? new Set(series.map(({ date }) => date)).size : points) >= MIN_TREND_DAYS;
