import { useState } from 'react';

import { positionOf } from '@/trips/facts/position';

import {
  readRestaurantResults,
  restaurantFormRoute,
  type RestaurantResultsAddress,
} from '../../criteria/restaurantResultsRoute';
import { FormFirst } from '../FormFirst';
import { useKeptAddress } from '../useKeptAddress';
import { RestaurantResults } from './RestaurantResults';

export function RestaurantResultsScreen({ address }: { address: RestaurantResultsAddress }) {
  const [opened] = useState(() => readRestaurantResults(address));
  const { keep, keepPlace } = useKeptAddress<RestaurantResultsAddress>();
  const { search, offers } = opened;
  if (!offers && !search.location && !positionOf(search))
    return <FormFirst category="restaurants" route={restaurantFormRoute(search)} />;
  return (
    <RestaurantResults
      {...opened}
      onPlace={keepPlace}
      onView={(isMap) => keep({ view: isMap ? 'map' : undefined })}
    />
  );
}
