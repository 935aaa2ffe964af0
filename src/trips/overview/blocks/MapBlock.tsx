import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DayItinerary } from '@/records/trip';
import type { SelectedMarker } from '@/maps/view/mapCard.types';
import { TripMap } from '@/maps/view/TripMap';

import type { Overview } from '../overview.types';
import { DayPeek } from './DayPeek';

/** The days that a marker stands for: their stops say it, else their place on the way. */
const daysOf = ({ stops, indices }: SelectedMarker, days: DayItinerary[]): DayItinerary[] =>
  stops.flatMap((stop, i) => {
    const day = days.find(({ id }) => id === stop.day_itinerary_id) ?? days[indices[i]];
    return day ? [day] : [];
  });

/** The trip on the map. A marker names its days, and the name opens them. */
export function MapBlock({ overview }: { overview: Overview }) {
  const { trip, tripType, isWatching, isWide, offline, openDay } = overview;
  const [marker, setMarker] = useState<SelectedMarker | null>(null);
  // Who comes back from a day looks at the whole trip again.
  const selected = useIsFocused() ? marker : null;
  const days = selected ? daysOf(selected, trip.day_itineraries ?? []) : [];
  return (
    <View style={isWide && styles.fill}>
      <TripMap
        trip={trip}
        tripType={tripType}
        height={isWide ? 'fill' : undefined}
        isOffline={offline}
        selected={selected}
        onSelect={isWatching ? undefined : setMarker}
        overlay={days.length > 0 && <DayPeek days={days} onOpen={openDay} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
