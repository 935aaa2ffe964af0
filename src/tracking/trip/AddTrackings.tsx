import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { useOpening } from '@/core/ui/useOpening';
import { TRIP_TRACKING_KINDS } from '@/offers/trackings/trackingKinds';
import type { CruiseSearchForm } from '@/records/cruiseSailing';
import type { Trip } from '@/records/trip';
import { cruiseResultsRoute } from '@/search/criteria/cruiseResultsRoute';
import { dateAfter, localToday } from '@/trips/facts/tripDates';

import { LateTripTrackingsSheet } from './LateTripTrackingsSheet';
import { tripTrackingTexts } from './tripTrackingTexts';

/** Cruises that leave in the first week of a trip, or in a week from now where it has no dates. */
function cruiseSearchFor({ from_date: from }: Trip): CruiseSearchForm {
  const start = from?.slice(0, 10) || dateAfter(localToday(), 7)!;
  return {
    start_date: start,
    end_date: dateAfter(start, 6) ?? start,
    min_duration: '3',
    max_duration: '9',
    selected_destinations: [],
  };
}

/** More prices to track for a trip. */
export function AddTrackings({ trip }: { trip: Trip }) {
  const t = useTexts(tripTrackingTexts);
  const { shown, open, show, close } = useOpening<(typeof TRIP_TRACKING_KINDS)[number]>();
  return (
    <View style={styles.chips}>
      {TRIP_TRACKING_KINDS.map((kind) => (
        <Chip
          key={kind}
          small
          icon="add"
          title={t(`trip_trackings.add_${kind}`)}
          onPress={() => show(kind)}
        />
      ))}
      {trip.focus_tags?.includes('cruise') && (
        <Chip
          small
          icon="add"
          title={t('trip_trackings.add_cruise')}
          onPress={() => void pushOnce(cruiseResultsRoute(cruiseSearchFor(trip), trip.id))}
        />
      )}
      {shown && (
        <LateTripTrackingsSheet
          visible={open}
          onClose={close}
          trip={trip}
          initialAction={{ type: 'add', kind: shown }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
