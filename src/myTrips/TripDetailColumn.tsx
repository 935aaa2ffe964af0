import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import type { DayItinerary } from '@/records/trip';
import { DayScreen } from '@/tripPages/day/DayScreen';
import { UserTripView } from '@/tripPages/overview/UserTripView';

import { listTexts } from './listTexts';

/** The chosen trip, or one of its days. Another trip needs another `key`. */
export function TripDetailColumn({ preferenceId }: { preferenceId: number | null }) {
  const t = useTexts(listTexts);
  const [day, setDay] = useState<{ dayId: number; stopIndex: number | null } | null>(null);
  const openDay = ({ id }: DayItinerary, stopIndex: number | null = null) =>
    setDay({ dayId: id, stopIndex });
  if (preferenceId === null)
    return (
      <View style={styles.middle}>
        <EmptyState icon="map" title={t('my_trips.select_a_trip')} />
      </View>
    );
  if (day)
    return (
      <DayScreen
        key={day.dayId}
        embedded
        address={{ ...day, trip: { id: preferenceId, type: 'user_trip' } }}
        onDayPress={openDay}
        onBack={() => setDay(null)}
      />
    );
  return <UserTripView embedded preferenceId={preferenceId} onDayPress={openDay} />;
}

const styles = StyleSheet.create({ middle: { flex: 1, justifyContent: 'center' } });
