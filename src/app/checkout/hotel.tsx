import { useRouteParams } from '@/core/ui/routeParams';
import type { HotelCheckoutAddress } from '@/booking/hotel/hotelCheckoutRoute';
import { HotelCheckoutScreen } from '@/booking/hotel/HotelCheckoutScreen';

export default function HotelCheckoutRoute() {
  return <HotelCheckoutScreen address={useRouteParams<keyof HotelCheckoutAddress>()} />;
}
