/*
 * Lists the first stops behind the selected marker in a card laid over the map. Each row shows a
 * photo if there is one, the name and the kind of stop, and pressing it reports the stop's index
 * so that the page can scroll to it.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures';
import type { DayItinerary } from '@/records/trip';
import { photoOf } from '@/trips/route/dayPhotos';

import { stopKindOf } from '../stopKind';
import { stopKindTexts } from '../stopKindTexts';

/**
 * A marker can stand for more stops than fit here. Of the indices 3, 4 and 5 only 3 and 4 get a
 * row.
 */
const SHOWN = 2;

/**
 * `indices` are positions in `day.destinations`, and `onOpen` gets the same kind of index, not the
 * row's position in the card: with [4, 7] the second row answers 7.
 */
type Props = { day: DayItinerary; indices: number[]; onOpen: (index: number) => void };

/** The stops behind a marker, at the foot of the map. */
export function StopPeek({ day, indices, onOpen }: Props) {
  const t = useTexts(stopKindTexts);
  const { colors } = useColors();
  return (
    <View style={[styles.card, { backgroundColor: colors.cardBackground }]}>
      {indices.slice(0, SHOWN).map((index) => {
        // The selection is kept apart from the day and can outlive a reload, so an index may point
        // past a shorter list. Such a row is skipped.
        const stop = day.destinations?.[index];
        if (!stop) return null;
        const photo = photoOf(stop);
        return (
          <Pressable
            key={index}
            accessibilityRole="button"
            accessibilityLabel={`${stop.name}, ${t(stopKindOf(stop).text)}`}
            onPress={() => onOpen(index)}
            style={styles.row}
          >
            {photo && <Picture uri={photo.uri} alt="" style={styles.picture} />}
            <View style={styles.words}>
              <Text size="small" weight="bold" numberOfLines={1}>
                {stop.name}
              </Text>
              <Text size="caption" color="textSecondary" numberOfLines={1}>
                {t(stopKindOf(stop).text)}
              </Text>
            </View>
            <Icon name="chevron-down" size={18} color="textSecondary" />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    bottom: space.m,
    start: space.m,
    // The map's own buttons stand beside it.
    end: 72,
    maxWidth: 360,
    padding: 6,
    gap: 6,
    borderRadius: radius.m,
    boxShadow: '0px 2px 12px rgba(0, 0, 0, 0.18)',
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: 48 },
  picture: { width: 48, height: 48, borderRadius: radius.s, overflow: 'hidden' },
  words: { flex: 1 },
});
