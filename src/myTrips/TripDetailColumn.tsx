import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { space } from '@/core/ui/scale';
import { ModifyTripScreen } from '@/modify/screen/ModifyTripScreen';
import type { DayItinerary } from '@/records/trip';
import { DayScreen } from '@/tripPages/day/DayScreen';
import { UserTripView } from '@/tripPages/overview/UserTripView';

import { cardTexts } from './card/cardTexts';
import { listTexts } from './listTexts';

type Shown = 'trip' | 'modify' | { dayId: number; stopIndex: number | null };

/** The chosen trip, one of its days, or what changes it. Another trip needs another `key`. */
export function TripDetailColumn({ preferenceId }: { preferenceId: number | null }) {
  const t = useTexts(listTexts, cardTexts);
  const { user } = useAuth();
  const insets = useSafeAreaInsets();
  const [shown, setShown] = useState<Shown>('trip');
  const [loaded, setLoaded] = useState(false);
  const openDay = ({ id }: DayItinerary, stopIndex: number | null = null) =>
    setShown({ dayId: id, stopIndex });
  const showTrip = () => setShown('trip');
  if (preferenceId === null)
    return (
      <View style={styles.middle}>
        <EmptyState icon="map" text={t('my_trips.select_a_trip')} />
      </View>
    );
  if (typeof shown === 'object')
    return (
      <DayScreen
        key={shown.dayId}
        embedded
        address={{ ...shown, trip: { id: preferenceId, type: 'user_trip' } }}
        onDayPress={openDay}
        onBack={showTrip}
      />
    );
  if (shown === 'modify' && user)
    return (
      // The column begins below the screen's own head.
      <SafeAreaInsetsContext value={{ ...insets, top: 0 }}>
        <ModifyTripScreen tripId={preferenceId} onClose={showTrip} />
      </SafeAreaInsetsContext>
    );
  return (
    <>
      {loaded && (
        <View style={styles.actions}>
          <Button
            small
            kind="quiet"
            icon="edit"
            title={t('my_trips.modify')}
            onPress={() => setShown('modify')}
          />
        </View>
      )}
      <UserTripView
        embedded
        preferenceId={preferenceId}
        onDayPress={openDay}
        onTripLoaded={() => setLoaded(true)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, justifyContent: 'center' },
  actions: { flexDirection: 'row', justifyContent: 'flex-end', padding: space.xs },
});
