import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import type { PriceTracking } from '@/records/priceTracking';
import { isBuyNow } from '@/offers/watches/buyNow';

import { trackingTexts } from './trackingTexts';

type Props = { watch: Pick<PriceTracking, 'id' | 'outdated' | 'buy_now' | 'ai_recommendation'> };

/** Whether to book it today. Nothing where nobody can say yet. */
export function AdviceBadge({ watch }: Props) {
  const t = useTexts(trackingTexts);
  if (isBuyNow(watch)) return <Badge kind="success" text={t('flight_tracking.buy_now')} />;
  if (watch.outdated || !watch.ai_recommendation) return null;
  return <Badge kind="warning" text={t('flight_tracking.wait')} />;
}
