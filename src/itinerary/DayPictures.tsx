/*
 * Draws a band of a day's photos side by side: up to four, the first twice as wide as the others,
 * and on the fourth a count of those that found no room. The band is decoration, hidden from
 * screen readers, and a day without photos gives nothing at all.
 */
import { StyleSheet, View } from 'react-native';

import type { DayItinerary } from '@/records/trip';
import { radius } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';

import { photosOfDay } from '@/trips/facts/dayPhotos';

const SHOWN = 4;

/** What a day looks like: a wide picture and some small ones, in one band. */
export function DayPictures({ day }: { day: DayItinerary }) {
  const photos = photosOfDay(day);
  const shown = photos.slice(0, SHOWN);
  if (!shown.length) return null;
  // Counts what was cut off: of 9 photos 4 are shown, and the fourth says +5. With 4 or fewer this
  // is 0, and no shade is laid over the last one.
  const more = photos.length - shown.length;
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.band}>
      {shown.map(({ uri }, i) => (
        <View key={uri} style={i === 0 ? styles.wide : styles.small}>
          <Picture uri={uri} alt="" style={StyleSheet.absoluteFill} />
          {more > 0 && i === SHOWN - 1 && (
            <View style={styles.more}>
              <Text size="small" weight="bold" align="center" style={styles.count}>
                {`+${more}`}
              </Text>
            </View>
          )}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  band: { height: 92, flexDirection: 'row', gap: 3, borderRadius: radius.m, overflow: 'hidden' },
  wide: { flex: 2 },
  small: { flex: 1 },
  more: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  count: { color: '#ffffff' },
});
