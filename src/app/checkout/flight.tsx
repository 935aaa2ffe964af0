import { useRouteParams } from '@/core/ui/routeParams';
import type { FlightCheckoutAddress } from '@/booking/flight/flightCheckoutRoute';
import { FlightCheckoutScreen } from '@/booking/flight/FlightCheckoutScreen';
import { NotFoundScreen } from '@/start/NotFoundScreen';

export default function FlightCheckoutRoute() {
  const address = useRouteParams<keyof FlightCheckoutAddress>();
  return address.offerId ? <FlightCheckoutScreen address={address} /> : <NotFoundScreen />;
}
