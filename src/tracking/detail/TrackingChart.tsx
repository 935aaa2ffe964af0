import {
  trackingCurrency,
  trackingUnitAmount,
  trackingUnitSeries,
} from '@/offers/trackings/trackingPrices';
import type { PriceTracking } from '@/records/priceTracking';

import { PriceTrendChart } from '../chart/PriceTrendChart';

/** The prices of one tracking, for one person or for a room and night. */
export const TrackingChart = ({
  tracking,
  height,
}: {
  tracking: PriceTracking;
  height?: number;
}) => (
  <PriceTrendChart
    seriesList={[{ id: tracking.id, series: trackingUnitSeries(tracking.price_series, tracking) }]}
    currency={trackingCurrency(tracking)}
    initialPrice={trackingUnitAmount(tracking.initial_price, tracking)}
    height={height}
  />
);
