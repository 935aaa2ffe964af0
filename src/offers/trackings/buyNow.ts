import type {
  AiRecommendation,
  PriceTracking,
  TrackingComparisonGroup,
} from '@/records/priceTracking';

/** Any other word is for waiting. */
export const isBuying = (advice: AiRecommendation | null | undefined): boolean =>
  advice?.recommendation === 'buy';

/** The best flights of the routes that are to be booked now. */
export const buyNowIds = (groups: TrackingComparisonGroup[] = []): ReadonlySet<number> =>
  new Set(
    groups.flatMap(({ recommendation, best_tracking_id: best }) =>
      isBuying(recommendation) && best ? best : [],
    ),
  );

type Advised = Pick<PriceTracking, 'id' | 'outdated' | 'buy_now' | 'ai_recommendation'>;

export const isBuyNow = (
  { id, outdated, buy_now, ai_recommendation }: Advised,
  ids?: ReadonlySet<number>,
): boolean => !outdated && (!!buy_now || isBuying(ai_recommendation) || !!ids?.has(id));
