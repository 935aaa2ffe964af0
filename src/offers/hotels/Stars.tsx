import { useTexts } from '@/core/texts/useTexts';
import { Text } from '@/core/ui/Text';

import { hotelTexts } from './hotelTexts';

/** A hotel's own stars, half ones left out. */
export function Stars({ rating }: { rating: number | undefined }) {
  const t = useTexts(hotelTexts);
  const count = Math.floor(rating ?? 0);
  if (count < 1) return null;
  return (
    <Text
      size="small"
      accessibilityLabel={t('hotel.stars_count', { count })}
      lightColor="#9a6700"
      darkColor="#ffb700"
    >
      {'★'.repeat(Math.min(count, 5))}
    </Text>
  );
}
