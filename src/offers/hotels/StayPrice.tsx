/*
 * Shows the total price of a stay, and above it what one night costs if the number of nights is
 * known. Both amounts come from the same total, so they can't contradict each other beyond
 * rounding.
 */
import { StyleSheet, View } from 'react-native';

import { formatMoney } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { StayOffer } from '@/records/hotelOffer';

import { priceTexts } from '../prices/priceTexts';

type Props = {
  price: StayOffer['price'];
  /** 0 where nobody has said how long. */
  nights: number;
  small?: boolean;
};

/** What a night costs, and the whole stay: for everybody, in all rooms. */
export function StayPrice({ price: { total, currency }, nights, small = false }: Props) {
  const t = useTexts(priceTexts);
  const locale = useLocale();
  // A total of 300 for 3 nights gives 100 a night. With 0 nights that part isn't drawn, so nothing
  // is divided by zero.
  const money = (amount: number) => formatMoney(locale, amount, currency);
  return (
    <View>
      {nights > 0 && (
        <View style={styles.night}>
          <Text size={small ? 'small' : 'title'} weight="bold">
            {money(total / nights)}
          </Text>
          <Text size="caption" color="textSecondary">
            {t('price.per_night')}
          </Text>
        </View>
      )}
      <Text size={small ? 'caption' : 'small'} color="textSecondary">
        {t('price.total', { price: money(total) })}
      </Text>
    </View>
  );
}

/**
 * The words beside the amount may wrap below it where the space is narrow.
 */
const styles = StyleSheet.create({
  night: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.xs },
});
