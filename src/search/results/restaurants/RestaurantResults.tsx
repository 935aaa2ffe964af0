import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { growingList } from '@/core/tools/growingList';
import { useStore } from '@/core/tools/useStore';
import type { DaysToJoin } from '@/offers/joinDays';
import { RestaurantCard } from '@/offers/restaurants/RestaurantCard';
import { type FoundRestaurant, restaurantDetails } from '@/offers/restaurants/restaurantDetails';
import { RestaurantMapView } from '@/offers/restaurants/RestaurantMapView';

import type { ForTrip } from '../../criteria/forTrip';
import { restaurantFormRoute } from '../../criteria/restaurantResultsRoute';
import { type RestaurantSearch, searchRestaurants } from '../../criteria/searchRestaurants';
import { FoundResults } from '../FoundResults';
import { JoinedTrip } from '../JoinedTrip';
import { ResultsList } from '../ResultsList';
import { VIEW_SWITCH_HEIGHT, ViewSwitch } from '../ViewSwitch';
import { restaurantResultTexts } from './restaurantResultTexts';

type Props = {
  search: RestaurantSearch;
  /** What has been found. Without them the search is made here. */
  offers?: FoundRestaurant[];
  forTrip?: ForTrip;
  /** Beside its form, without a frame of its own. */
  embedded?: boolean;
  /** The number of the restaurant that the list begins with, and then of the first in sight. */
  place?: number;
  onPlace?: (place: number) => void;
  isMap?: boolean;
  onView?: (isMap: boolean) => void;
};

/** Where to eat, as a list and on the map. */
export function RestaurantResults({ search, offers, forTrip, embedded, ...looks }: Props) {
  const t = useTexts(restaurantResultTexts);
  const locale = useLocale();
  const [found] = useState(() => {
    const list = growingList<FoundRestaurant, number>(
      async () => ({ items: await searchRestaurants(search), next: null }),
      offers,
    );
    return { ...list, ...restaurantDetails(list, locale) };
  });
  const count = useStore(found, ({ items }) => items.length);
  useEffect(() => {
    if (count) void found.loadAll();
  }, [found, count]);
  return (
    <FoundResults
      embedded={embedded}
      list={found}
      title={t('restaurant.search_results')}
      subtitle={search.location}
      searching={{ text: t('restaurant.searching'), cardHeight: 360 }}
      nothing={{
        icon: 'restaurant',
        title: t('restaurant.no_restaurants_found'),
        text: t('restaurant.try_different_location'),
      }}
      form={{
        route: restaurantFormRoute(search),
        title: t('restaurant.search'),
        isBehind: !!offers,
      }}
    >
      {(restaurants) => (
        <JoinedTrip forTrip={forTrip}>
          {(joins) => <Restaurants restaurants={restaurants} joins={joins} {...looks} />}
        </JoinedTrip>
      )}
    </FoundResults>
  );
}

type ViewProps = Pick<Props, 'place' | 'onPlace' | 'isMap' | 'onView'> & {
  restaurants: FoundRestaurant[];
  joins: DaysToJoin | undefined;
};

function Restaurants({ restaurants, joins, place, onPlace, onView, ...opened }: ViewProps) {
  const t = useTexts(restaurantResultTexts);
  const [isMap, setMap] = useState(!!opened.isMap);
  return (
    <View style={styles.all}>
      {isMap ? (
        <RestaurantMapView restaurants={restaurants} joins={joins} height="fill" />
      ) : (
        <ResultsList
          offers={restaurants}
          keyOf={({ location_id }) => String(location_id)}
          card={(restaurant) => (
            <RestaurantCard
              restaurant={restaurant}
              joins={joins}
              detailsLoading={restaurant.details_loading}
            />
          )}
          heading={t('restaurant.restaurants_found', { count: restaurants.length })}
          searching={false}
          place={place}
          onPlace={onPlace}
          footHeight={VIEW_SWITCH_HEIGHT}
        />
      )}
      <ViewSwitch
        isMap={isMap}
        onChange={(map) => {
          setMap(map);
          onView?.(map);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ all: { flex: 1 } });
