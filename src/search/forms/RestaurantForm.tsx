import { useTexts } from '@/core/texts/useTexts';
import { PlaceField } from '@/maps/places/PlaceField';
import { mapPositionOf } from '@/trips/facts/position';

import { restaurantResultsRoute } from '../criteria/restaurantResultsRoute';
import { searchRestaurants } from '../criteria/searchRestaurants';
import { placeInAddress, searchedPlace } from './addressPlace';
import { createSearchForm } from './createSearchForm';
import { placeFormTexts } from './placeFormTexts';
import { restaurantFormTexts } from './restaurantFormTexts';
import type { SearchFormProps } from './searchForm.types';
import { SearchFormFrame } from './SearchFormFrame';
import { useSearchForm } from './useSearchForm';

const formFor = (address: SearchFormProps['address']) =>
  createSearchForm({
    values: { place: placeInAddress(address) },
    missing({ place }) {
      if (!place.text.trim()) return placeFormTexts.t('search.enter_location');
      return mapPositionOf(place) ? null : restaurantFormTexts.t('restaurant.select_from_dropdown');
    },
    searchOf: ({ place }) => searchedPlace(place),
    find: searchRestaurants,
    failure: () => restaurantFormTexts.t('restaurant.search_error'),
  });

/** Where to eat around a place. */
export function RestaurantForm({ address, isAsked, onFound, ...frame }: SearchFormProps) {
  const t = useTexts(restaurantFormTexts, placeFormTexts);
  const { form, values, isSearching, problem, submit } = useSearchForm(
    () => formFor(address),
    isAsked,
    ({ search, offers }) => onFound(restaurantResultsRoute(search, offers)),
  );
  return (
    <SearchFormFrame
      {...frame}
      problem={problem}
      button={{
        ...submit,
        busy: submit.busy || values.place.isLocating,
        title: t('restaurant.search_restaurants'),
        testID: 'restaurant-search-submit',
      }}
    >
      <PlaceField
        label={t('search.location')}
        placeholder={t('search.location_placeholder')}
        icon="pin"
        types="cities"
        allowsCurrentLocation
        value={values.place}
        onChange={(chosen) => form.change({ place: chosen })}
        disabled={isSearching}
        testID="restaurant-location-input"
      />
    </SearchFormFrame>
  );
}
