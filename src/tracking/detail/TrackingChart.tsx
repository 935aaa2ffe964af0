import {
  trackingCurrency,
  trackingUnitAmount,
  trackingUnitSeries,
} from '@/offers/watches/watchPrices';
import type { PriceTracking } from '@/records/priceTracking';

import { PriceTrendChart } from '../chart/PriceTrendChart';

/** The prices of one watch, for one person or for a room and night. */
export const TrackingChart = ({ watch, height }: { watch: PriceTracking; height?: number }) => (
  <PriceTrendChart
    seriesList={[{ id: watch.id, series: trackingUnitSeries(watch.price_series, watch) }]}
    currency={trackingCurrency(watch)}
    initialPrice={trackingUnitAmount(watch.initial_price, watch)}
    height={height}
  />
);
