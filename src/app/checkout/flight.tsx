import { useRouteParams } from '@/core/ui/routeParams';
import type { FlightCheckoutAddress } from '@/booking/checkout/flight/flightCheckoutRoute';
import { FlightCheckoutScreen } from '@/booking/checkout/flight/FlightCheckoutScreen';

export default function FlightCheckoutRoute() {
  return <FlightCheckoutScreen address={useRouteParams<keyof FlightCheckoutAddress>()} />;
}
