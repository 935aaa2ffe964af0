/*
 * Loads one day by its id and trip type and shows its map above a plain numbered list of stops.
 * Until the answer is in state a skeleton stands in its place, and a change of id or type asks
 * again.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';

import type { DayItinerary } from '@/records/trip';
import { tripApi } from '@/core/client/tripApi';
import { Card } from '@/core/ui/Card';
import { Screen } from '@/core/ui/Screen';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { radius, space } from '@/core/ui/scale';
import { StopsMap } from '@/maps/view/StopsMap';

export function DayScreen({ id, tripType }: { id: number; tripType: string }) {
  const [day, setDay] = useState<DayItinerary | null>(null);
  useEffect(() => {
    void tripApi.getDayItinerary(id, { tripType }).then(setDay);
  }, [id, tripType]);
  if (!day)
    return (
      <Screen back title=" ">
        <Skeleton height={260} />
      </Screen>
    );
  // A day without destinations becomes an empty list, so the map still gets an array and no cards
  // are drawn. Numbers come from the position: the first stop, at index 0, is shown as 1.
  const stops = day.destinations ?? [];
  return (
    <Screen back title={day.name ?? ''}>
      <View style={{ height: 260, borderRadius: radius.l, overflow: 'hidden' }}>
        <StopsMap stops={stops} />
      </View>
      <View style={{ gap: space.m, paddingVertical: space.l }}>
        {stops.map((stop, i) => (
          <Card key={stop.stop_key ?? i}>
            <Text weight="bold">{`${i + 1}  ${stop.name}`}</Text>
            <Text size="small" color="textSecondary">
              {stop.description}
            </Text>
          </Card>
        ))}
      </View>
    </Screen>
  );
}
