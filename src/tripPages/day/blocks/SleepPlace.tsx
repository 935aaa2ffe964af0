import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TonightBadge } from '@/itinerary/RouteBadge';
import { routeTexts } from '@/itinerary/routeTexts';
import { stayTexts } from '@/itinerary/stayTexts';
import { nightsText } from '@/itinerary/stayView';
import { sleepPlaceNameOf } from '@/trips/facts/sleepPlace';
import { isOwnPlace } from '@/trips/facts/stopKey';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';
import { sleepNightsOf } from '@/trips/facts/sleepNights';

/** Where one sleeps, as the plain days of a planned trip know it. */
export function SleepPlace({ page: { day, trip, canEdit } }: { page: DayPage }) {
  const t = useTexts(dayTexts, stayTexts, routeTexts);
  const nights = sleepNightsOf(trip, day);
  const place = day.location_for_sleep;
  const isPinned = !!place && typeof place === 'object' && isOwnPlace(place);
  return (
    <View style={styles.block}>
      <Text heading size="title" weight="bold">
        {t('trip.overnight_stay')}
      </Text>
      <Card style={styles.row}>
        <TonightBadge size={36} />
        <View style={styles.name}>
          <Text weight="medium">{sleepPlaceNameOf(place)}</Text>
          {isPinned && (
            <Text size="small" color="textSecondary">
              {t(`pinned_place_rows.${canEdit ? 'pinned_by_you' : 'pinned_by_owner'}`)}
            </Text>
          )}
          {nights && (
            <Text size="small" color="textSecondary">
              {nightsText(t, { from: nights.nightFrom, to: nights.nightTo })}
            </Text>
          )}
        </View>
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.m },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  name: { flex: 1 },
});
