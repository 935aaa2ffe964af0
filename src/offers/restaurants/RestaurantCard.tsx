/*
 * Lays out one restaurant as a card: photos, name, rating, a few facts, an excerpt, the address
 * and the buttons. The values are worked out first, and each part is left out when its value is
 * empty, so a sparse record gives a shorter card. While details are loading, placeholders may
 * stand in for the photos and the excerpt. The same card serves the row of a day and the sheet
 * over a map, which passes no loading flag.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { openLink, webAddress } from '@/core/ui/links';
import { space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import type { StopPlace } from '@/maps/handOff/appNavigation';
import { NavigateButton } from '@/maps/handOff/NavigateButton';
import { Rating } from '@/place/Rating';
import { StopAddress } from '@/place/StopAddress';
import { StopFact } from '@/place/StopFacts';
import { StopName } from '@/place/StopName';
import type { Restaurant } from '@/records/restaurant';
import { mapPositionOf } from '@/trips/facts/position';

import { JoinDayButton } from '../JoinDayButton';
import type { DaysToJoin } from '../joinDays';
import { RestaurantPhotos } from './RestaurantPhotos';
import { cuisineOf, excerptOf, photosOf, stopOfRestaurant } from './restaurantStop';
import { restaurantTexts } from './restaurantTexts';

interface Props {
  restaurant: Restaurant;
  /** The day on which it is offered. */
  day?: StopPlace;
  /** Where it can become a stop. */
  joins?: DaysToJoin;
  /** What is missing on it is on its way. */
  detailsLoading?: boolean;
}

/** A restaurant as something to choose, and the ways to a table. */
export function RestaurantCard({ restaurant, day, joins, detailsLoading = false }: Props) {
  const t = useTexts(restaurantTexts);
  const stop = stopOfRestaurant(restaurant);
  // An empty name also hides the button that adds the restaurant to a day, since a stop needs both
  // a name and a position there.
  const name = stop.name ?? '';
  const at = mapPositionOf(restaurant);
  const { parsed_open_hours: hours } = restaurant;
  // An excerpt that is there already is shown even while details load. The placeholder appears
  // only when there is none yet.
  const text = excerptOf(restaurant);
  // Missing parts leave no stray separator: a cuisine "Seafood" with price level "$$" gives
  // "Seafood · $$", the price level alone gives "$$", and neither gives an empty text, which hides
  // the line.
  const facts = [cuisineOf(restaurant), restaurant.price_level].filter(Boolean).join(' · ');
  const table = webAddress(restaurant.booking_url ?? '');
  // An empty web_url also passes on to the Tripadvisor address, which ?? would not do.
  const reviews = webAddress(restaurant.web_url || restaurant.tripadvisor_url || '');
  // The count of reviews uses ?? instead, so a review_count of 0 is kept and num_reviews steps in
  // only for null or undefined.
  return (
    <Card padded={false} style={styles.card}>
      <RestaurantPhotos name={name} photos={photosOf(restaurant)} isLoading={detailsLoading} />
      <View style={styles.words}>
        <View style={styles.line}>
          <View style={styles.name}>
            <StopName stop={stop} />
          </View>
          {restaurant.is_closed && <Badge kind="warning" text={t('restaurant.closed')} />}
        </View>
        <Rating
          rating={restaurant.rating}
          reviews={restaurant.review_count ?? restaurant.num_reviews}
        />
        {!!facts && <StopFact icon="restaurant" text={facts} />}
        {text ? (
          <Text size="small" numberOfLines={3}>
            {text}
          </Text>
        ) : (
          detailsLoading && <Skeleton height={56} />
        )}
        <StopAddress stop={stop} />
        <View style={styles.foot}>
          <View style={styles.ways}>
            {table && (
              <View style={styles.table}>
                <Button
                  small
                  wide
                  title={t('restaurant.book')}
                  about={name}
                  onPress={() => void openLink(table)}
                />
              </View>
            )}
            <NavigateButton stop={stop} trip={day} />
          </View>
          {joins && at && name && (
            <JoinDayButton to={joins} place={{ ...at, name, icon_key: 'restaurant', hours }} />
          )}
          {reviews && (
            <Button
              small
              wide
              kind="quiet"
              title={t('restaurant.view_on_tripadvisor')}
              about={name}
              onPress={() => void openLink(reviews)}
            />
          )}
        </View>
      </View>
    </Card>
  );
}

/**
 * The card, its words and the foot all take up spare height, and the foot sets its buttons at its
 * lower end. In cards of equal height the buttons thus line up, however long the texts above are.
 */
const styles = StyleSheet.create({
  card: { flex: 1 },
  words: { flex: 1, padding: space.l, gap: space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flex: 1 },
  foot: { flex: 1, justifyContent: 'flex-end', gap: space.s },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  table: { flexGrow: 1 },
});
