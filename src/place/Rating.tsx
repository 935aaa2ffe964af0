/*
 * Draws a star, the rating with one decimal and the number of reviews in brackets. The line is a
 * single element for screen readers, with a label of its own, so that they don't read the bare
 * number and the brackets.
 */
import { StyleSheet, View } from 'react-native';

import { formatNumber } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { ratingTexts } from './ratingTexts';

const STAR = '#ffb700';

interface Props {
  /** From 0 to 5; without one nothing is drawn. */
  rating: number | string | null | undefined;
  reviews: number | null | undefined;
}

/** What other people thought of a place or a tour, and how many they were. */
export function Rating({ rating, reviews }: Props) {
  const t = useTexts(ratingTexts);
  const locale = useLocale();
  const value = Number(rating);
  // Written as "not above 0" to catch NaN too: undefined becomes NaN and null becomes 0, and both
  // end here, while "4.5" goes on as 4.5.
  if (!(value > 0)) return null;
  const shown = formatNumber(locale, value, 1);
  const label = [
    t('rating.stars', { rating: shown }),
    reviews ? t('rating.reviews', { count: reviews }) : '',
  ];
  return (
    <View accessible accessibilityLabel={label.filter(Boolean).join(', ')} style={styles.line}>
      <Icon name="star" size={15} tint={STAR} filled />
      <Text size="small" weight="medium">
        {shown}
      </Text>
      {!!reviews && (
        <Text size="small" color="textSecondary">
          {`(${formatNumber(locale, reviews)})`}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
