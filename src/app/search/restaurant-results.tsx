import { useRouteParams } from '@/core/ui/routeParams';
import type { RestaurantResultsAddress } from '@/search/criteria/restaurantResultsRoute';
import { RestaurantResultsScreen } from '@/search/results/restaurants/RestaurantResultsScreen';

export default function RestaurantResultsRoute() {
  return <RestaurantResultsScreen address={useRouteParams<keyof RestaurantResultsAddress>()} />;
}
