import { useRouteParams } from '@/core/ui/routeParams';
import type { FlightCheckoutAddress } from '@/booking/flight/flightCheckoutRoute';
import { FlightCheckoutScreen } from '@/booking/flight/FlightCheckoutScreen';

export default function FlightCheckoutRoute() {
  return <FlightCheckoutScreen address={useRouteParams<keyof FlightCheckoutAddress>()} />;
}
