/*
 * Draws a row of cabin kinds with their prices, either just to be read or to choose from. Whether
 * onSelect is given decides between the two: it makes the cells pressable and also turns off the
 * marking of the cheapest. The choice itself belongs to the caller, who gets the category, or null
 * when the marked cell is pressed again. Prices are formatted for all cells first, because their
 * lengths settle one common width.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { formatMoney } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { chosenState } from '@/core/ui/chosenState';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { CabinCategory } from '@/records/cruiseSailing';

import { type CabinCell, cabinLabelKey } from './cabins';
import { sailingTexts } from './sailingTexts';

/** With longer prices only two cells stand side by side. */
const SHORT = 7;

type Props = {
  cells: CabinCell[];
  currency: string;
  /** The marked one. Else it is the cheapest, where none is to be chosen. */
  selected?: CabinCategory | null;
  /** Given, one can be chosen, and let go again. */
  onSelect?: (category: CabinCategory | null) => void;
};

/** What each kind of cabin costs. */
export function CabinPrices({ cells, currency, selected, onSelect }: Props) {
  const locale = useLocale();
  // Kept in the order of the cells, so that the index finds the price again below. Null stays null
  // and later reads as sold out.
  const prices = cells.map(({ price }) =>
    price === null ? null : formatMoney(locale, price, currency),
  );
  // One long price widens all cells, so the grid stays even. Seven characters still fit the narrow
  // cell with its basis of 22%, eight switch to 45%, which leaves room for two in a row.
  const isWide = prices.some((price) => price && price.length > SHORT);
  return (
    <View style={styles.cells}>
      {cells.map(({ category, lowest }, i) => {
        // A selected kind is the only one marked. With none selected, the cheapest is marked in a
        // list to read, and nothing in a list to choose from, where it would look like a choice
        // already made. A sold-out cell is never drawn as marked, even when it is the selected
        // one.
        const isMarked = selected ? category === selected : lowest && !onSelect;
        return (
          <Cabin
            key={category}
            category={category}
            price={prices[i]}
            isWide={isWide}
            isMarked={isMarked && prices[i] !== null}
            onPress={onSelect && (() => onSelect(isMarked ? null : category))}
          />
        );
      })}
    </View>
  );
}

type CabinProps = {
  category: CabinCategory;
  /** Null when it is sold out. */
  price: string | null;
  isWide: boolean;
  isMarked: boolean;
  onPress?: () => void;
};

function Cabin({ category, price, isWide, isMarked, onPress }: CabinProps) {
  const t = useTexts(sailingTexts);
  const { colors } = useColors();
  // The border is there in both states and only changes its colour, so marking a cell doesn't move
  // its neighbours.
  const look = [
    styles.cell,
    isWide && styles.half,
    {
      backgroundColor: isMarked ? colors.primaryLight : undefined,
      borderColor: isMarked ? colors.primary : colors.border,
    },
  ];
  const words = (
    <>
      <Text tinted={isMarked} size="caption" color="textSecondary" align="center">
        {t(cabinLabelKey(category))}
      </Text>
      <Text
        tinted={isMarked}
        size={price ? 'small' : 'caption'}
        weight={price ? 'bold' : 'regular'}
        color={isMarked ? 'primary' : price ? 'text' : 'textMuted'}
        align="center"
      >
        {price ?? t('cruise.sold_out')}
      </Text>
    </>
  );
  // Being accessible as a whole, the cell is read out as one element, kind and price together.
  if (!onPress)
    return (
      <View accessible style={look}>
        {words}
      </View>
    );
  // A sold-out kind stays in its place but can't be pressed.
  return (
    <Pressable
      accessibilityRole="button"
      {...chosenState(isMarked)}
      aria-disabled={!price}
      disabled={!price}
      onPress={onPress}
      style={look}
    >
      {words}
    </Pressable>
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
