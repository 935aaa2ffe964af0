import { Pressable, StyleSheet, View } from 'react-native';

import { formatMoney, formatShortMoney } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { Skeleton } from '@/core/ui/Skeleton';
import { space } from '@/core/ui/scale';
import { Text, type TextProps } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { dayLabels } from './dayLabels';
import type { StripCell } from './stripCells';
import { stripTexts } from './stripTexts';

type Props = {
  cell: StripCell;
  /** Said in place of a price where there is nothing on that day. */
  none: string;
  isSelected: boolean;
  onPress: () => void;
};

export function DateCell({ cell, none, isSelected, onPress }: Props) {
  const t = useTexts(stripTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const { weekday, day } = dayLabels(locale, cell.date);
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={isSelected}
      aria-busy={cell.status === 'loading'}
      onPress={onPress}
      testID={`date-strip-cell-${cell.date}`}
      style={({ pressed }) => [
        styles.cell,
        pressed && { backgroundColor: colors.buttonSecondaryPressed },
      ]}
    >
      <Small color={isSelected ? 'primary' : 'textSecondary'}>{weekday}</Small>
      <Small weight="bold" color={isSelected ? 'primary' : 'text'} style={fitting(day, ROOMY.day)}>
        {day}
      </Small>
      <View style={styles.price}>
        <Price cell={cell} none={none} isSelected={isSelected} />
      </View>
      {cell.isLowest && (
        <Small weight="bold" color="priceLowest" style={styles.lowest}>
          {t('date_strip.lowest')}
        </Small>
      )}
      {isSelected && <View style={[styles.bar, { backgroundColor: colors.primary }]} />}
    </Pressable>
  );
}

/** Seven cells share a phone's width, so their words grow only a little with the phone's setting. */
const Small = (props: TextProps) => (
  <Text size="caption" align="center" maxFontSizeMultiplier={1.15} {...props} />
);

/** The longest words that fit in the usual size; browsers don't shrink texts by themselves. */
const ROOMY = { day: 7, price: 5.3 };
const longestLine = (text: string) => Math.max(...text.split('\n').map((line) => line.length));
function fitting(text: string, roomy: number) {
  const length = longestLine(text);
  return length > roomy && { fontSize: Math.max(7, (12 * roomy) / length) };
}

/** What can still be read in one line. */
const LONGEST_PRICE = 7;
/** The currency gets a line of its own where both have no room in one. */
const inLines = (price: string) =>
  price.length > LONGEST_PRICE ? price.replace(/^(\D+)\s(?=\d)|\s(?=\S+$)/, '$1\n') : price;

/** "₩1,442,075" has no room in any line. */
function priceOf(...money: [locale: LocaleCode, amount: number, currency: string]): string {
  const whole = inLines(formatMoney(...money));
  return longestLine(whole) > LONGEST_PRICE ? inLines(formatShortMoney(...money)) : whole;
}

function Price({ cell, none, isSelected }: Omit<Props, 'onPress'>) {
  const t = useTexts(stripTexts);
  const locale = useLocale();
  const { status, amount, currency, isLowest } = cell;
  if (status === 'loading') return <Skeleton width={36} height={14} />;
  if (status === 'none')
    return (
      <Small color="textSecondary" style={styles.words}>
        {none}
      </Small>
    );
  if (status === 'retry' || amount === null)
    return (
      <>
        <Icon name="refresh" size={14} color="primary" />
        <Small color="primary" style={styles.words}>
          {t('date_strip.retry')}
        </Small>
      </>
    );
  const price = priceOf(locale, amount, currency);
  return (
    <Small
      weight="bold"
      color={isLowest ? 'priceLowest' : isSelected ? 'primary' : 'text'}
      numberOfLines={price.includes('\n') ? 2 : 1}
      adjustsFontSizeToFit
      minimumFontScale={0.75}
      style={fitting(price, ROOMY.price)}
    >
      {price}
    </Small>
  );
}

const styles = StyleSheet.create({
  cell: {
    flex: 1,
    maxWidth: 78,
    alignItems: 'center',
    paddingTop: space.s,
    paddingBottom: space.s,
  },
  price: { minHeight: 28, alignItems: 'center', justifyContent: 'center' },
  words: { fontSize: 10, lineHeight: 12 },
  lowest: { fontSize: 9, lineHeight: 12, textTransform: 'uppercase' },
  bar: { position: 'absolute', bottom: 0, start: space.m, end: space.m, height: 3 },
});
