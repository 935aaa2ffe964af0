/*
 * Lays a small card over the map with a row for each day it is given, and passes the pressed day
 * back through `onOpen`. MapBlock works out the days from the selected marker and draws the card
 * only when there are some. Nothing is remembered here, so the card goes when the selection does.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import type { DayItinerary } from '@/records/trip';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { dayNumberOf } from '@/trips/store/tripStructure';

type Props = { days: DayItinerary[]; onOpen: (day: DayItinerary) => void };

/** Names the days behind a marker, at the foot of the map. */
export function DayPeek({ days, onOpen }: Props) {
  const t = useTexts(commonTexts);
  const { colors } = useColors();
  return (
    <View style={[styles.card, { backgroundColor: colors.cardBackground }]}>
      {days.map((day) => {
        // Falls back to 1 when the day has no number, so that the text still has one to fill in.
        const count = t('trip.day_count', { current: dayNumberOf(day) ?? 1 });
        return (
          <Pressable
            key={day.id}
            accessibilityRole="button"
            accessibilityLabel={`${count}: ${day.name}`}
            onPress={() => onOpen(day)}
            style={styles.row}
          >
            <View style={styles.words}>
              <Text size="caption" weight="bold" color="primary">
                {count}
              </Text>
              <Text size="small" weight="medium" numberOfLines={1}>
                {day.name}
              </Text>
            </View>
            <Icon name="chevron-forward" size={18} color="textSecondary" />
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The card is positioned absolutely and doesn't push the map aside. Its rows have a least height
 * rather than a fixed one, so they can grow with larger text.
 */
const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    bottom: space.m,
    start: space.m,
    // The map's own buttons stand beside it.
    end: 72,
    borderRadius: radius.m,
    boxShadow: '0px 2px 12px rgba(0, 0, 0, 0.18)',
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: 52,
    paddingHorizontal: space.m,
  },
  words: { flex: 1 },
});
