import type { PriceTracking, TrackingComparisonGroup } from '@/records/priceTracking';

const BUY = 'buy';

/** The best flights of the routes that are to be booked now. */
export const buyNowIds = (groups: TrackingComparisonGroup[] = []): ReadonlySet<number> =>
  new Set(
    groups.flatMap(({ recommendation, best_tracking_id: best }) =>
      recommendation?.recommendation === BUY && best ? best : [],
    ),
  );

type Advised = Pick<PriceTracking, 'id' | 'outdated' | 'buy_now' | 'ai_recommendation'>;

export const isBuyNow = (
  { id, outdated, buy_now, ai_recommendation }: Advised,
  ids?: ReadonlySet<number>,
): boolean =>
  !outdated && (!!buy_now || ai_recommendation?.recommendation === BUY || !!ids?.has(id));
