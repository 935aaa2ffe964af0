import { useTexts } from '@/core/texts/useTexts';
import { Text } from '@/core/ui/Text';

import { hotelTexts } from './hotelTexts';

export const MOST_STARS = 5;

interface Props {
  rating: number | undefined;
  /** Draws those as well that are missing. */
  outOfFive?: boolean;
}

/** The stars of a hotel, or those that somebody gave. Half ones are left out. */
export function Stars({ rating, outOfFive }: Props) {
  const t = useTexts(hotelTexts);
  const count = Math.floor(rating ?? 0);
  if (count < 1) return null;
  const drawn = Math.min(count, MOST_STARS);
  return (
    <Text
      size="small"
      accessibilityLabel={t('hotel.stars_count', { count })}
      lightColor="#9a6700"
      darkColor="#ffb700"
    >
      {'★'.repeat(drawn) + (outOfFive ? '☆'.repeat(MOST_STARS - drawn) : '')}
    </Text>
  );
}
