import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Skeleton } from '@/core/ui/Skeleton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { DateCell } from './DateCell';
import type { StripCell } from './stripCells';
import { stripTexts } from './stripTexts';

type Props = {
  /** What is sold on these days. */
  kind: 'flight' | 'hotel';
  /** Null: on their way. */
  cells: StripCell[] | null;
  selected: string;
  /** What the prices stand for. */
  caption: string;
  onSelect: (cell: StripCell) => void;
};

const WEEK = 7;
const NOTHING = { flight: 'date_strip.no_flights', hotel: 'date_strip.no_rooms' } as const;

/** The days around a search, each with its lowest price. A press asks for that day. */
export function DateStrip({ kind, cells, selected, caption, onSelect }: Props) {
  const t = useTexts(stripTexts);
  const { colors } = useColors();
  if (cells?.length === 0) return null;
  return (
    <View>
      <View
        role="radiogroup"
        aria-label={t(`date_strip.${kind}_label`)}
        testID="date-strip"
        style={[
          styles.band,
          { backgroundColor: colors.cardBackground, borderBottomColor: colors.separator },
        ]}
      >
        {cells?.map((cell) => (
          <DateCell
            key={cell.date}
            cell={cell}
            none={t(NOTHING[kind])}
            isSelected={cell.date === selected}
            onPress={() => onSelect(cell)}
          />
        )) ??
          Array.from({ length: WEEK }, (_, i) => (
            <View key={i} style={styles.coming}>
              <Skeleton width="75%" height={36} />
              <Skeleton width="60%" height={14} />
            </View>
          ))}
      </View>
      <Text
        size="caption"
        color="textSecondary"
        align="center"
        style={styles.caption}
        testID="date-strip-caption"
      >
        {caption}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    justifyContent: 'center',
    minHeight: 94,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  coming: { flex: 1, maxWidth: 78, alignItems: 'center', gap: space.s, paddingTop: space.s },
  caption: { paddingVertical: space.s, paddingHorizontal: space.l },
});
