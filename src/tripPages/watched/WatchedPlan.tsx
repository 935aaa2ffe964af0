/*
 * Lists the days of a watched trip under its name, one row for each, as they were planned and
 * without regard to any sign. It only reads the trip it is given: dates are worked out from the
 * day and the trip together, and nothing can be pressed or changed.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { allDaysOf, dateOfDay } from '@/trips/facts/tripDays';
import { formatDate } from '@/trips/words/formatDate';

import { TripSubtitle } from '../overview/blocks/TripSubtitle';
import type { Overview } from '../overview/overview.types';

/** Where the traveller meant to be, day by day. */
export function WatchedPlan({ page: { trip } }: { page: Overview }) {
  const locale = useLocale();
  // The region stands in for a trip without a name, an empty one included. In the rows, a date or
  // a day's name that is empty is left out together with its separator, and a day without a list
  // of destinations gets no second text.
  return (
    <View style={styles.plan}>
      <View>
        <Text heading size="title" weight="bold">
          {trip.name || trip.region}
        </Text>
        <TripSubtitle trip={trip} />
      </View>
      <RowGroup>
        {allDaysOf(trip).map((day) => (
          <Row
            key={day.id}
            icon="calendar"
            title={[formatDate(dateOfDay(day, trip), { weekday: 'short' }, () => locale), day.name]
              .filter(Boolean)
              .join(' · ')}
            text={day.destinations?.map(({ name }) => name).join(' · ')}
          />
        ))}
      </RowGroup>
    </View>
  );
}

const styles = StyleSheet.create({ plan: { gap: space.m } });
