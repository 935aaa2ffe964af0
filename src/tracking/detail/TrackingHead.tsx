import { View } from 'react-native';

import { isolated } from '@/core/texts/isolated';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Text } from '@/core/ui/Text';
import { sailingTexts } from '@/offers/cruises/sailingTexts';
import { shortPortName } from '@/offers/cruises/sailingWords';
import { trackingLabel } from '@/offers/watches/trackingLabel';
import { formatTrackingDates } from '@/offers/watches/watchDates';
import type { PriceTracking } from '@/records/priceTracking';

/** What is watched, and when one travels. */
export function TrackingHead({ watch }: { watch: PriceTracking }) {
  const t = useTexts(sailingTexts);
  const locale = useLocale();
  const nights = watch.kind === 'flight' ? null : watch.nights;
  const port = watch.kind === 'cruise' && shortPortName(watch.departure_port);
  const when = [
    formatTrackingDates(locale, watch),
    nights && t('cruise.nights', { count: nights }),
    port && t('cruise.from_port', { port }),
  ];
  return (
    <View>
      <Text heading size="large" weight="bold">
        {trackingLabel(locale, watch)}
      </Text>
      {watch.kind === 'cruise' && !!watch.itinerary_name && (
        <Text weight="medium">{watch.itinerary_name}</Text>
      )}
      <Text color="textSecondary">
        {when.flatMap((part) => (part ? isolated(part) : [])).join(' · ')}
      </Text>
    </View>
  );
}
