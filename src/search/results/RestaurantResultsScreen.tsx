import { useState } from 'react';

import {
  readRestaurantResults,
  type RestaurantResultsAddress,
} from '../criteria/restaurantResultsRoute';
import { RestaurantResults } from './RestaurantResults';
import { useKeptAddress } from './useKeptAddress';

export function RestaurantResultsScreen({ address }: { address: RestaurantResultsAddress }) {
  const [opened] = useState(() => readRestaurantResults(address));
  const { keep, keepPlace } = useKeptAddress<RestaurantResultsAddress>();
  return (
    <RestaurantResults
      {...opened}
      onPlace={keepPlace}
      onView={(isMap) => keep({ view: isMap ? 'map' : undefined })}
    />
  );
}
