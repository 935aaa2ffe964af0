/*
 * Fills the page when there is no trip to list: a hint, and rows for starting a first trip. A
 * chosen row goes to `choose` from useNewTrip, and pulling down runs the caller's `refresh`, so
 * trips made elsewhere can still turn up.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { Refresh } from '@/core/ui/refresh';
import { readingWidth, space } from '@/core/ui/scale';
import { useTabClearance } from '@/core/ui/useLayout';

import { listTexts } from './listTexts';
import { firstTripEntries } from './newTripEntries';
import { NewTripRows } from './NewTripRows';
import { useNewTrip } from './useNewTrip';

export function EmptyTrips({ refresh }: { refresh: () => Promise<void> }) {
  const t = useTexts(listTexts);
  // The hook opens nothing by itself: its `sheets` have to be rendered here as well, or a choice
  // that needs one would show nothing.
  const { choose, sheets } = useNewTrip();
  return (
    <ScrollView
      contentContainerStyle={{ paddingBottom: useTabClearance(space.xl) }}
      refreshControl={<Refresh run={refresh} />}
    >
      <View style={styles.page}>
        <EmptyState
          icon="luggage"
          title={t('my_trips.no_trips_title')}
          text={t('my_trips.no_trips_hint')}
        />
        <NewTripRows entries={firstTripEntries} onChoose={choose} />
        {sheets}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { width: '100%', maxWidth: readingWidth, alignSelf: 'center', padding: space.l },
});
