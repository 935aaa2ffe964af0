import { useRouteParams } from '@/core/ui/routeParams';
import type { HotelCheckoutAddress } from '@/booking/checkout/hotel/hotelCheckoutRoute';
import { HotelCheckoutScreen } from '@/booking/checkout/hotel/HotelCheckoutScreen';

export default function HotelCheckoutRoute() {
  return <HotelCheckoutScreen address={useRouteParams<keyof HotelCheckoutAddress>()} />;
}
