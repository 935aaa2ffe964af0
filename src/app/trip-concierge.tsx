import { useRouteParams } from '@/core/ui/routeParams';
import type { ConciergeAddress } from '@/tracking/concierge/conciergeAddress';
import { TripConciergeScreen } from '@/tracking/concierge/TripConciergeScreen';

export default function TripConciergeRoute() {
  return <TripConciergeScreen address={useRouteParams<keyof ConciergeAddress>()} />;
}
