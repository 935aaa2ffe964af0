import { useRouteParams } from '@/core/ui/routeParams';
import type { HotelPageAddress } from '@/search/criteria/hotelResultsRoute';
import { HotelPage } from '@/search/results/hotels/HotelPage';

export default function HotelDetailRoute() {
  return <HotelPage address={useRouteParams<keyof HotelPageAddress>()} />;
}
