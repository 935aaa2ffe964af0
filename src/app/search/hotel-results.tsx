import { useRouteParams } from '@/core/ui/routeParams';
import type { HotelResultsAddress } from '@/search/criteria/hotelResultsRoute';
import { HotelResultsScreen } from '@/search/results/hotels/HotelResultsScreen';

export default function HotelResultsRoute() {
  return <HotelResultsScreen address={useRouteParams<keyof HotelResultsAddress>()} />;
}
