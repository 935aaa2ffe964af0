import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';
import type { DayItinerary, Trip } from '@/records/trip';
import { photosOfDay } from '@/trips/facts/dayPhotos';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';
import { useDayTitle } from '../useDayTitle';

type Props = { day: DayItinerary; trip: Trip | null; isNext: boolean; onPress: () => void };

function NeighbourDay({ day, trip, isNext, onPress }: Props) {
  const t = useTexts(dayTexts, commonTexts);
  const { title } = useDayTitle(day, trip);
  const lead = t(isNext ? 'day.next_day' : 'day.previous_day');
  const [photo] = isNext ? photosOfDay(day, 1) : [];
  return (
    <Card
      padded={false}
      label={t('common.labelled', { label: lead, text: title })}
      onPress={onPress}
      style={styles.card}
    >
      {!isNext && <Icon name="chevron-back" size={20} color="textSecondary" />}
      {photo && <Picture uri={photo.uri} alt="" style={styles.picture} />}
      <View style={styles.words}>
        <Text size="caption" weight="bold" color="primary">
          {lead}
        </Text>
        <Text size="small" weight="medium" numberOfLines={2}>
          {title}
        </Text>
      </View>
      {isNext && <Icon name="chevron-forward" size={20} color="textSecondary" />}
    </Card>
  );
}

/** Who has read the day to its end goes on from there. */
export function NeighbourDays({ page }: { page: DayPage }) {
  const { previous, next } = page.place;
  return (
    <View style={styles.block}>
      {next && (
        <NeighbourDay day={next} trip={page.trip} isNext onPress={() => page.openDay(next)} />
      )}
      {previous && (
        <NeighbourDay
          day={previous}
          trip={page.trip}
          isNext={false}
          onPress={() => page.openDay(previous)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.m },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.m },
  picture: { width: 72, height: 72, marginStart: -space.m },
  words: { flex: 1, minHeight: 64, justifyContent: 'center' },
});
