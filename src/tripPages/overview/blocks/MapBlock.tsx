import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { SelectedMarker } from '@/maps/view/mapLayer.types';
import { TripMap } from '@/maps/view/TripMap';

import { tripMapLayers, watchedMapLayers } from '../../mapLayers';
import type { Overview } from '../overview.types';

/**
 * The trip on the map. A marker names its days, and the name opens them. Who watches over somebody
 * sees where they were heard of, and when.
 */
export function MapBlock({ page }: { page: Overview }) {
  const { trip, tripType, isWatching, isWide, offline } = page;
  const [marker, setMarker] = useState<SelectedMarker | null>(null);
  // Who comes back from a day looks at the whole trip again.
  const selected = useIsFocused() ? marker : null;
  return (
    <View style={isWide && styles.fill}>
      <TripMap
        trip={trip}
        tripType={tripType}
        height={isWide ? 'fill' : undefined}
        isOffline={offline}
        selected={isWatching ? undefined : selected}
        onSelect={isWatching ? undefined : setMarker}
        layers={isWatching ? watchedMapLayers : tripMapLayers}
        page={page}
      />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
