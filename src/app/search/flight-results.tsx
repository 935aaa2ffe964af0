import { useRouteParams } from '@/core/ui/routeParams';
import type { FlightResultsAddress } from '@/search/criteria/flightResultsRoute';
import { FlightResultsScreen } from '@/search/results/flights/FlightResultsScreen';

export default function FlightResultsRoute() {
  return <FlightResultsScreen address={useRouteParams<keyof FlightResultsAddress>()} />;
}
