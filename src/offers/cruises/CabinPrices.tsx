import { StyleSheet, View } from 'react-native';

import { formatMoney } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { type CabinCell, cabinLabelKey } from './cabins';
import { sailingTexts } from './sailingTexts';

/** With longer prices only two cells stand side by side. */
const SHORT = 7;

type Props = { cells: CabinCell[]; currency: string };

/** What each kind of cabin costs; the cheapest is marked. */
export function CabinPrices({ cells, currency }: Props) {
  const t = useTexts(sailingTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const prices = cells.map(({ price }) => price && formatMoney(locale, price, currency));
  const isWide = prices.some((price) => price && price.length > SHORT);
  return (
    <View style={styles.cells}>
      {cells.map(({ category, lowest }, i) => (
        <View
          key={category}
          accessible
          style={[
            styles.cell,
            isWide && styles.half,
            {
              backgroundColor: lowest ? colors.primaryLight : undefined,
              borderColor: lowest ? colors.primary : colors.border,
            },
          ]}
        >
          <Text tinted={lowest} size="caption" color="textSecondary" align="center">
            {t(cabinLabelKey(category))}
          </Text>
          <Text
            tinted={lowest}
            size={prices[i] ? 'small' : 'caption'}
            weight={prices[i] ? 'bold' : 'regular'}
            color={lowest ? 'primary' : prices[i] ? 'text' : 'textMuted'}
            align="center"
          >
            {prices[i] || t('cruise.sold_out')}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  cells: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs },
  cell: {
    flexGrow: 1,
    flexBasis: '22%',
    justifyContent: 'space-between',
    gap: 2,
    paddingVertical: space.s,
    paddingHorizontal: 2,
    borderWidth: 1,
    borderRadius: radius.m,
  },
  half: { flexBasis: '45%' },
});
