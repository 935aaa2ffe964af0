import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { pushOnce } from '@/core/ui/pushOnce';
import { trackTexts } from '@/offers/trackings/trackTexts';

/** Leads from results to the prices that are tracked. */
export function TrackedPricesButton() {
  const t = useTexts(trackTexts);
  return (
    <IconButton
      icon="trending-down"
      label={t('price_tracking.title')}
      onPress={() => void pushOnce('/search/price-tracking')}
    />
  );
}
