import { useEffect, useEffectEvent, useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { useOnLeaving } from '@/core/ui/useOnLeaving';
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

const formFor = (address: SearchFormProps['address']) =>
  createSearchForm({
    values: { place: placeInAddress(address) },
    isComplete: ({ place }) => !!mapPositionOf(place),
    searchOf: ({ place }) => searchedPlace(place),
    find: searchRestaurants,
    failure: () => restaurantFormTexts.t('restaurant.search_error'),
  });

/** Where to eat around a place. */
export function RestaurantForm({ address, isAsked, onFound, ...frame }: SearchFormProps) {
  const t = useTexts(restaurantFormTexts, placeFormTexts, commonTexts);
  const [form] = useState(() => formFor(address));
  const { values, problem, isSearching } = useStore(form.store);
  const { place } = values;
  const show = (found: Awaited<ReturnType<typeof form.search>>) =>
    found && onFound(restaurantResultsRoute(found.search, found.offers));
  const begin = useEffectEvent(() => void form.begin(isAsked, async () => true).then(show));
  useEffect(() => begin(), []);
  useOnLeaving((what) => what === 'screen' && form.leave());

  function submit(): void {
    const missing = !place.text.trim()
      ? t('search.enter_location')
      : !mapPositionOf(place) && t('restaurant.select_from_dropdown');
    if (missing) dialog.notice(t('common.missing_information'), missing);
    else void form.search().then(show);
  }
  return (
    <SearchFormFrame
      {...frame}
      problem={problem}
      button={{
        title: t('restaurant.search_restaurants'),
        busy: isSearching,
        onPress: submit,
        testID: 'restaurant-search-submit',
      }}
    >
      <PlaceField
        label={t('search.location')}
        placeholder={t('search.location_placeholder')}
        icon="pin"
        types="cities"
        allowsCurrentLocation
        value={place}
        onChange={(chosen) => form.change({ place: chosen })}
        disabled={isSearching}
        testID="restaurant-location-input"
      />
    </SearchFormFrame>
  );
}
