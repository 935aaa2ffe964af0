import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import type { PriceTracking } from '@/records/priceTracking';
import { isBuyNow } from '@/offers/trackings/buyNow';

import { trackingTexts } from './trackingTexts';

type Props = {
  tracking: Pick<PriceTracking, 'id' | 'outdated' | 'buy_now' | 'ai_recommendation'>;
  /** Those that are the best of their routes, and to be booked now. */
  best?: ReadonlySet<number>;
};

/** Whether to book it today. Nothing where nobody can say yet. */
export function AdviceBadge({ tracking, best }: Props) {
  const t = useTexts(trackingTexts);
  if (isBuyNow(tracking, best)) return <Badge kind="success" text={t('flight_tracking.buy_now')} />;
  if (tracking.outdated || !tracking.ai_recommendation) return null;
  return <Badge kind="warning" text={t('flight_tracking.wait')} />;
}
