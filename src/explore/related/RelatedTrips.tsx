import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { isolated } from '@/core/texts/isolated';
import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import type { RelatedTrip } from '@/records/trip';
import type { TripCardPage } from '@/trips/cardPage.types';
import { plannedTripIdOf } from '@/trips/facts/tripKind';

import { relatedTexts } from './relatedTexts';
import { subscribeRelatedTrips } from './relatedTrips';

/** Trips that other people have made to where this one goes. */
export function RelatedTrips({ page: { trip } }: { page: TripCardPage }) {
  const t = useTexts(relatedTexts);
  const tripId = plannedTripIdOf(trip);
  const isPending = trip.state !== 'planned';
  const [trips, setTrips] = useState<RelatedTrip[]>([]);
  const [isSearching, setSearching] = useState(true);
  useEffect(() => {
    if (isPending) return;
    return subscribeRelatedTrips(tripId, (update) => {
      setSearching('polling' in update && update.polling);
      if ('trips' in update) setTrips(update.trips);
    });
  }, [tripId, isPending]);

  if (!trips.length && !isSearching && !isPending) return null;
  return (
    <View style={styles.block}>
      <Text heading size="title" weight="bold">
        {t('trip.related_trips_title')}
      </Text>
      {trips.length > 0 ? (
        <RowGroup>
          {trips.map((related) => (
            <RelatedTripRow key={related.id} trip={related} />
          ))}
        </RowGroup>
      ) : (
        <Card style={styles.search}>
          <SkeletonList rows={2} picture={false} />
          <Text size="small" color="textSecondary">
            {t(
              isPending
                ? 'trip.related_trips_planning_placeholder'
                : 'trip.searching_related_trips',
            )}
          </Text>
        </Card>
      )}
    </View>
  );
}

function RelatedTripRow({ trip }: { trip: RelatedTrip }) {
  const t = useTexts(relatedTexts, commonTexts);
  const { id, name, no_of_days: days, region, created_by: creator, total_destinations } = trip;
  const stops = total_destinations ?? 0;
  const facts = [
    creator && t('trip.by_creator', { name: creator }),
    name && t('common.days_count', { count: days }),
    name && region,
    stops > 0 && t('common.stops_count', { count: stops }),
  ];
  return (
    <Row
      title={name || t('trip.days_in_region', { count: days, region })}
      text={facts.flatMap((fact) => (fact ? isolated(fact) : [])).join(' · ')}
      opens
      onPress={() => pushOnce(`/trip/${id}`)}
    />
  );
}

const styles = StyleSheet.create({ block: { gap: space.m }, search: { gap: space.l } });
