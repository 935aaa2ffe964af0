import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { openLink, webAddress } from '@/core/ui/links';
import { Text } from '@/core/ui/Text';
import type { Trip } from '@/records/trip';
import { creatorNameOf } from '@/trips/facts/tripKind';
import { allDaysOf } from '@/trips/facts/tripDays';
import { plannerTexts } from '@/trips/words/plannerTexts';

import { filmTexts } from './filmTexts';

/** Which trip flies by, and who has planned it. */
export function FilmTitle({ trip, lines = 1 }: { trip: Trip; lines?: number }) {
  const t = useTexts(filmTexts, plannerTexts);
  const creator = creatorNameOf(trip);
  const post = creator && trip.post_url ? webAddress(trip.post_url) : null;
  const isImproving = allDaysOf(trip).some((day) => day.transportation_mode_stale);
  return (
    <View style={styles.title}>
      <Text heading weight="bold" numberOfLines={lines}>
        {trip.name || trip.region}
      </Text>
      <Text
        size="caption"
        color={post ? 'link' : 'textSecondary'}
        numberOfLines={1}
        accessibilityRole={post ? 'link' : undefined}
        onPress={post ? () => void openLink(post) : undefined}
      >
        {creator ? t('trip.planned_by_creator', { createdBy: creator }) : t('trip.planned_by')}
      </Text>
      {isImproving && (
        <Text size="caption" color="textSecondary" numberOfLines={1}>
          {t('trip.map_accuracy_improving')}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ title: { flex: 1, minWidth: 0 } });
