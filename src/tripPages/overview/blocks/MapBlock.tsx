import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DayItinerary } from '@/records/trip';
import type { SelectedMarker } from '@/maps/view/mapCard.types';
import { TripMap } from '@/maps/view/TripMap';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useTabClearance } from '@/core/ui/useLayout';
import { photosOfDay } from '@/trips/facts/dayPhotos';
import { MapPeek } from '@/tripPages/frame/MapPeek';
import { dayNumberOf } from '@/trips/facts/tripStructure';

import type { Overview } from '../overview.types';

/** The days that a marker stands for: their stops say it, else their place on the way. */
const daysOf = ({ stops, indices }: SelectedMarker, days: DayItinerary[]): DayItinerary[] =>
  stops.flatMap((stop, i) => {
    const day = days.find(({ id }) => id === stop.day_itinerary_id) ?? days[indices[i]];
    return day ? [day] : [];
  });

/** The trip on the map. A marker names its days, and the name opens them. */
export function MapBlock({ overview }: { overview: Overview }) {
  const { trip, tripType, isWatching, isWide, offline, openDay } = overview;
  const t = useTexts(commonTexts);
  const clearance = useTabClearance(0);
  const [marker, setMarker] = useState<SelectedMarker | null>(null);
  // Who comes back from a day looks at the whole trip again.
  const selected = useIsFocused() ? marker : null;
  const days = selected ? daysOf(selected, trip.day_itineraries ?? []) : [];
  const peeks = days.map((day) => ({
    key: day.id,
    lead: t('trip.day_count', { current: dayNumberOf(day) ?? 1 }),
    name: day.name ?? '',
    photo: photosOfDay(day, 1)[0],
    onOpen: () => openDay(day),
  }));
  return (
    <View style={isWide && styles.fill}>
      <TripMap
        trip={trip}
        tripType={tripType}
        height={isWide ? 'fill' : undefined}
        isOffline={offline}
        selected={selected}
        onSelect={isWatching ? undefined : setMarker}
        overlay={
          peeks.length > 0 && (
            <MapPeek peeks={peeks} icon="chevron-forward" lift={isWide ? clearance : 0} />
          )
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
