import { useRouteParams } from '@/core/ui/routeParams';
import type { HotelCheckoutAddress } from '@/booking/hotel/hotelCheckoutRoute';
import { HotelCheckoutScreen } from '@/booking/hotel/HotelCheckoutScreen';
import { NotFoundScreen } from '@/start/NotFoundScreen';

export default function HotelCheckoutRoute() {
  const address = useRouteParams<keyof HotelCheckoutAddress>();
  return address.offerId ? <HotelCheckoutScreen address={address} /> : <NotFoundScreen />;
}
