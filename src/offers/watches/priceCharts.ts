import type {
  PriceSeriesPoint,
  PriceTracking,
  TrackingComparisonGroup,
} from '@/records/priceTracking';

import { buyNowIds, isBuyNow } from './buyNow';
import { seriesColor } from './seriesColors';
import { TRACKING_KINDS } from './trackingKinds';
import { trackingUnitSeries } from './watchPrices';

/** Fewer days show no trend. */
const MIN_TREND_DAYS = 3;

interface ChartSeries {
  id: number;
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
  watches: PriceTracking[],
  groups?: TrackingComparisonGroup[],
): PriceChart[] {
  const best = buyNowIds(groups);
  return TRACKING_KINDS.flatMap((kind) => {
    const seriesList = watches
      .filter((watch) => watch.kind === kind && watch.price_series?.length)
      .map((watch, i) => ({
        id: watch.id,
        color: seriesColor(i),
        series: trackingUnitSeries(watch.price_series, watch),
        highlight: isBuyNow(watch, best),
      }));
    return seriesList.length ? [{ kind, seriesList }] : [];
  });
}

export const hasEnoughPriceHistory = ({
  price_series: series,
  points = 0,
}: Pick<PriceTracking, 'price_series' | 'points'>): boolean =>
  (series ? new Set(series.map(({ date }) => date)).size : points) >= MIN_TREND_DAYS;
