import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { CardRow } from '@/core/ui/CardRow';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripCardPage } from '@/trips/cardPage.types';

import {
  dismissRecommendation,
  fetchPackageRecommendations,
  setRecommendationsEnabled,
} from '../client/recommendationCalls';
import { pickedTexts } from './pickedTexts';
import { RecommendedTour } from './RecommendedTour';

const CARD_WIDTH = 288;

const toursFor = async (tripId: number) => ({ tours: await fetchPackageRecommendations(tripId) });

/** Tours of agencies that would suit the trip. Nothing, while there are none. */
export const PackageRecommendationsCard = ({ page: { trip } }: { page: TripCardPage }) => (
  <Recommendations
    key={trip.id}
    tripId={trip.id}
    travelers={(trip.no_of_adults ?? 0) + (trip.no_of_kids ?? 0) || undefined}
  />
);

function Recommendations({ tripId, travelers }: { tripId: number; travelers?: number }) {
  const t = useTexts(pickedTexts);
  const { data, change } = useLoaded(toursFor, tripId);
  const [isOff, setOff] = useState(false);
  if (!data?.tours.length || isOff) return null;

  function dismiss(id: number): void {
    change(({ tours }) => ({ tours: tours.filter((tour) => tour.id !== id) }));
    dismissRecommendation(id, tripId).catch(() => undefined);
  }
  function turnOff(): void {
    setOff(true);
    setRecommendationsEnabled(false).catch(() => setOff(false));
  }
  return (
    <View style={styles.block}>
      <View style={styles.head}>
        <Text heading size="title" weight="bold">
          {t('agency_market.recommend.title')}
        </Text>
        <Text size="small" color="textSecondary">
          {t('agency_market.recommend.why')}
        </Text>
      </View>
      <CardRow
        items={data.tours}
        keyOf={({ id }) => id}
        cardWidth={CARD_WIDTH}
        card={(tour) => (
          <RecommendedTour tour={tour} travelers={travelers} onDismiss={() => dismiss(tour.id)} />
        )}
        onNearEnd={() => undefined}
        isGrowing={false}
      />
      <View style={styles.foot}>
        <Text size="caption" color="textLight" align="center">
          {t('agency_market.recommend.privacy')}
        </Text>
        <Button
          small
          kind="quiet"
          title={t('agency_market.recommend.turn_off')}
          onPress={turnOff}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.m },
  head: { gap: space.xs },
  foot: { gap: space.xs },
});
