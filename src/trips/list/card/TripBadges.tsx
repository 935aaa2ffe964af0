import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { TripListItem } from '@/records/trip';
import { getTagDisplay } from '@/trips/plan/focusTags/focusTags';

import { cardTexts } from './cardTexts';

/** What the trip is about. */
export function TripTags({ tags }: { tags: readonly string[] }) {
  const locale = useLocale();
  const { colors } = useColors();
  return (
    <View style={styles.row}>
      {tags.map((tag) => (
        <Text
          key={tag}
          size="caption"
          color="textSecondary"
          style={[styles.tag, { backgroundColor: colors.backgroundTertiary }]}
        >
          {getTagDisplay(tag, locale)}
        </Text>
      ))}
    </View>
  );
}

/** Whether the trip can be read without a network, and how fresh it is then. */
export function OfflineState({ trip }: { trip: TripListItem }) {
  const t = useTexts(cardTexts);
  if (!trip.offline_available) return null;
  const ink = trip.offline_stale ? 'warningText' : 'priceLowest';
  return (
    <View style={styles.state}>
      <Icon name={trip.offline_stale ? 'cloud-off' : 'cloud-download'} size={16} color={ink} />
      <Text size="caption" weight="medium" color={ink} style={styles.words}>
        {t(trip.offline_stale ? 'my_trips.offline_stale_badge' : 'my_trips.action_downloaded')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  tag: {
    paddingHorizontal: space.s,
    paddingVertical: 3,
    borderRadius: radius.s,
    overflow: 'hidden',
  },
  state: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  words: { flex: 1 },
});
