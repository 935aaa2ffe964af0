/*
 * Draws a rating as filled and empty stars and gives screen readers the count in words.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Text } from '@/core/ui/Text';
import { hotelTexts } from '@/offers/hotels/hotelTexts';

export const MOST_STARS = 5;

/** How many of five stars somebody gave. */
export function Stars({ count }: { count: number }) {
  const t = useTexts(hotelTexts);
  // 4.4 becomes 4 and 7 becomes 5. The limits also matter because `repeat` throws on a negative
  // number.
  const given = Math.min(MOST_STARS, Math.max(0, Math.round(count)));
  return (
    <Text
      size="small"
      accessibilityLabel={t('hotel.stars_count', { count: given })}
      lightColor="#9a6700"
      darkColor="#ffb700"
    >
      {'★'.repeat(given) + '☆'.repeat(MOST_STARS - given)}
    </Text>
  );
}
