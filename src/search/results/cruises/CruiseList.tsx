import { useState } from 'react';
import { FlatList, StyleSheet } from 'react-native';

import { Refresh } from '@/core/ui/refresh';
import { space } from '@/core/ui/scale';
import { useTabClearance } from '@/core/ui/useLayout';
import { type SailingOrder, sortSailings } from '@/offers/cruises/sortSailings';

import { CruisesOnTheirWay } from './CruisesOnTheirWay';
import { CruiseListHead } from './CruiseListHead';
import { TrackableSailing } from './TrackableSailing';
import type { CruiseResultsState } from './useCruiseResults';

export function CruiseList({ tripId, ...results }: CruiseResultsState & { tripId?: number }) {
  const [order, setOrder] = useState<SailingOrder>('cheapest');
  const clearance = useTabClearance();
  const sailings = sortSailings(results.answer?.sailings ?? [], order);
  return (
    <FlatList
      data={sailings}
      keyExtractor={({ sailing_id }) => sailing_id}
      renderItem={({ item }) => (
        <TrackableSailing
          sailing={item}
          tripId={tripId}
          trackingId={results.answer?.tracked?.[item.sailing_id]}
        />
      )}
      ListHeaderComponent={
        sailings.length ? <CruiseListHead {...results} order={order} onOrder={setOrder} /> : null
      }
      ListEmptyComponent={<CruisesOnTheirWay {...results} />}
      contentContainerStyle={[styles.list, { paddingBottom: clearance }]}
      initialNumToRender={4}
      refreshControl={<Refresh run={() => results.reload()} />}
    />
  );
}

const styles = StyleSheet.create({
  list: { gap: space.l, paddingHorizontal: space.l, paddingTop: space.s },
});
