/*
 * Shows a section for one day that folds open to restaurants, either as a row of cards or on a
 * map. The outer component turns the day and the language into a question, opens the list for it
 * and holds both switches. The inner one is mounted only while the section is open, and its effect
 * is what begins the search. Both read the same list, which the row feeds back into by telling
 * which cards are in sight and when its end is near.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { CardRow, CardRowSkeleton } from '@/core/ui/CardRow';
import { Chip } from '@/core/ui/Chip';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { FoldingTitle } from '@/core/ui/FoldingTitle';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { placeOnPage } from '@/maps/handOff/appNavigation';
import type { DayCardPage } from '@/trips/cardPage.types';

import { ownDay } from '../joinDays';
import { dayRestaurantTexts } from './dayRestaurantTexts';
import { RestaurantCard } from './RestaurantCard';
import { RestaurantMapView } from './RestaurantMapView';
import { dayRestaurants, restaurantQuestion, restaurantsFor } from './restaurantSearch';

/**
 * The placeholders use it too, so cards take over at the same width.
 */
const CARD_WIDTH = 300;
const MAP_HEIGHT = 360;

type Found = ReturnType<typeof restaurantsFor>;

/** Where to eat near the stops of the day. Looks when somebody wants to know. */
export function DayRestaurants({ page }: { page: DayCardPage }) {
  const t = useTexts(dayRestaurantTexts);
  const question = restaurantQuestion(page.day, useLocale());
  const found = dayRestaurants.open(page, question, () => restaurantsFor(question));
  // Restaurants already in the list keep it on show even where the question has no location. The
  // notice about the missing location needs both to be absent.
  const hasAny = useStore(found, ({ items }) => items.length > 0);
  const [isOpen, setOpen] = useState(false);
  const [isMap, setMap] = useState(false);
  return (
    <View style={styles.block}>
      <FoldingTitle
        title={t('day_restaurants.title')}
        isOpen={isOpen}
        onToggle={() => setOpen(!isOpen)}
      />
      {isOpen && hasAny && (
        <View accessibilityRole="radiogroup" style={styles.views}>
          <Chip
            role="radio"
            icon="list"
            title={t('restaurant.list_view')}
            selected={!isMap}
            onPress={() => setMap(false)}
          />
          <Chip
            role="radio"
            icon="map"
            title={t('restaurant.map_view')}
            selected={isMap}
            onPress={() => {
              setMap(true);
              // The map has no row that tells which cards are in sight, so the details of all
              // restaurants are asked for at once. Nothing waits for them.
              void found.loadAll();
            }}
          />
        </View>
      )}
      {isOpen &&
        (question.location || hasAny ? (
          <Restaurants found={found} isMap={isMap} page={page} />
        ) : (
          <ErrorNotice text={t('day_restaurants.no_location')} />
        ))}
    </View>
  );
}

interface Props {
  found: Found;
  isMap: boolean;
  page: DayCardPage;
}

function Restaurants({ found, isMap, page }: Props) {
  const offeredOn = placeOnPage(page);
  const joins = ownDay(page);
  const t = useTexts(dayRestaurantTexts);
  const { items, step, error } = useStore(found);
  const { online } = useNetworkState();
  useEffect(() => {
    // Runs on opening, when the network comes or goes, and when another question brings another
    // list. Looking again matters for details that failed before: it clears their count of tries.
    void found.begin();
    void found.lookAgain();
  }, [found, online]);

  // The first render comes before the effect has begun the search, so a new list must count as
  // loading. Otherwise it would briefly claim that nothing was found.
  if (step === 'new' || step === 'loading')
    return (
      <CardRowSkeleton
        label={t('day_restaurants.loading')}
        cardWidth={CARD_WIDTH}
        height={MAP_HEIGHT}
      />
    );
  if (step === 'failed')
    return (
      <ErrorNotice
        text={getNetworkErrorMessage(error, t('day_restaurants.search_failed'))}
        onRetry={() => void found.begin()}
      />
    );
  // Comes after the checks for loading and failure, so an empty list here means that the search
  // found nothing. The map below therefore gets at least one restaurant.
  if (!items.length)
    return <Text color="textSecondary">{t('day_restaurants.no_restaurants_found')}</Text>;
  if (isMap)
    return (
      <RestaurantMapView restaurants={items} day={offeredOn} joins={joins} height={MAP_HEIGHT} />
    );
  // Growing is no reason to leave early above: the cards stay in place while more are fetched.
  return (
    <CardRow
      items={items}
      keyOf={(restaurant) => restaurant.location_id}
      cardWidth={CARD_WIDTH}
      card={(restaurant) => (
        <RestaurantCard
          restaurant={restaurant}
          day={offeredOn}
          joins={joins}
          detailsLoading={restaurant.details_loading}
        />
      )}
      onSight={(inSight) => void found.look(inSight)}
      onNearEnd={() => void found.grow()}
      isGrowing={step === 'growing'}
    />
  );
}

const styles = StyleSheet.create({
  block: { gap: space.m },
  views: { flexDirection: 'row', gap: space.s },
});
