import { View } from 'react-native';

import { isolated } from '@/core/texts/isolated';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Beside } from '@/core/ui/Beside';
import { Text } from '@/core/ui/Text';
import { sailingTexts } from '@/offers/cruises/sailingTexts';
import { shortPortName } from '@/offers/cruises/sailingWords';
import { isBuyNow } from '@/offers/trackings/buyNow';
import { trackingLabel } from '@/offers/trackings/trackingLabel';
import { formatTrackingDates } from '@/offers/trackings/trackingDates';
import type { PriceTracking } from '@/records/priceTracking';

import { AdviceBadge } from '../list/AdviceBadge';

/** What is tracked, and when one travels. */
export function TrackingHead({ tracking }: { tracking: PriceTracking }) {
  const t = useTexts(sailingTexts);
  const locale = useLocale();
  const nights = tracking.kind === 'flight' ? null : tracking.nights;
  const port = tracking.kind === 'cruise' && shortPortName(tracking.departure_port);
  const when = [
    formatTrackingDates(locale, tracking),
    nights && t('cruise.nights', { count: nights }),
    port && t('cruise.from_port', { port }),
  ];
  return (
    <View>
      <Beside
        words={
          <Text heading size="large" weight="bold">
            {trackingLabel(locale, tracking)}
          </Text>
        }
      >
        {isBuyNow(tracking) && <AdviceBadge tracking={tracking} />}
      </Beside>
      {tracking.kind === 'cruise' && !!tracking.itinerary_name && (
        <Text weight="medium">{tracking.itinerary_name}</Text>
      )}
      <Text color="textSecondary">
        {when.flatMap((part) => (part ? isolated(part) : [])).join(' · ')}
      </Text>
    </View>
  );
}
