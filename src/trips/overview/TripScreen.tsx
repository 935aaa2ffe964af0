/*
 * Loads one trip by its id and kind, and shows a skeleton until the answer is in. Then the stops
 * of all its days go onto one map, in the order of the days, with a card for each day below. A
 * card opens the day's own route, which gets the trip's id and kind along.
 */
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { View } from 'react-native';

import type { Trip } from '@/records/trip';
import { tripApi } from '@/core/client/tripApi';
import { session } from '@/core/session/session';
import { Card } from '@/core/ui/Card';
import { Screen } from '@/core/ui/Screen';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { radius, space } from '@/core/ui/scale';
import { StopsMap } from '@/maps/view/StopsMap';

/** A trip as a whole: its map and its days. */
export function TripScreen({ id, kind }: { id: number; kind: 'trip' | 'user_trip' }) {
  const [trip, setTrip] = useState<Trip | null>(null);
  useEffect(() => {
    // Read once when the effect runs, not subscribed to: only another id or kind fetches again.
    const userId = session.store.getState().user?.id;
    void tripApi.getTrip(id, { tripType: kind, userId }).then(setTrip);
  }, [id, kind]);
  if (!trip)
    return (
      <Screen back title=" ">
        <Skeleton height={260} />
      </Screen>
    );
  // A trip without days still shows its title and a map, with no stops and no cards.
  const days = trip.day_itineraries ?? [];
  return (
    <Screen back title={trip.name ?? trip.region ?? ''} subtitle={trip.region ?? undefined}>
      <View style={{ height: 260, borderRadius: radius.l, overflow: 'hidden' }}>
        <StopsMap stops={days.flatMap((day) => day.destinations ?? [])} />
      </View>
      <View style={{ gap: space.m, paddingVertical: space.l }}>
        {days.map((day) => (
          <Card
            key={day.id}
            label={day.name ?? ''}
            onPress={() => router.push(`/day/${day.id}?tripId=${id}&tripType=${kind}`)}
          >
            <Text weight="bold">{day.name}</Text>
            <Text size="small" color="textSecondary">
              {day.summary}
            </Text>
          </Card>
        ))}
      </View>
    </Screen>
  );
}
