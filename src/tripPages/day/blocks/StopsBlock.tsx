import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { tonightIndexOf } from '@/trips/facts/dayStay';
import { stopKeyOf } from '@/trips/facts/stopKey';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';
import { StopCard } from './StopCard';

/** The stops in their order, with all that the trip knows of them. */
export function StopsBlock({ page }: { page: DayPage }) {
  const t = useTexts(dayTexts);
  const { day, selected, stopsOpen, setStopsOpen, showOnMap, placeStop } = page;
  const stops = day.destinations ?? [];
  const tonight = tonightIndexOf(day, stops);
  const title = t('trip.attractions_count', { count: stops.length });
  return (
    <View style={styles.block}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={title}
        aria-expanded={stopsOpen}
        onPress={() => setStopsOpen(!stopsOpen)}
        style={styles.head}
      >
        <Text heading size="title" weight="bold" style={styles.title}>
          {title}
        </Text>
        <Text size="title" color="textSecondary">
          {stopsOpen ? '−' : '+'}
        </Text>
      </Pressable>
      {stopsOpen &&
        stops.map((stop, index) => (
          <View key={`${stopKeyOf(stop) ?? stop.name}-${index}`} ref={placeStop(index)}>
            <StopCard
              stop={stop}
              index={index}
              count={stops.length}
              number={tonight >= 0 && index > tonight ? index : index + 1}
              tonight={index === tonight ? day : null}
              selected={!!selected?.indices.includes(index)}
              onShowOnMap={() => showOnMap(index)}
            />
          </View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.l },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: touch },
  title: { flex: 1 },
});
