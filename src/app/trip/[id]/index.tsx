import { useRouteParams } from '@/core/ui/routeParams';
import { PlannedTripView } from '@/tripPages/overview/PlannedTripView';

export default function TripDetailScreen() {
  const { id = '' } = useRouteParams<'id'>();
  return <PlannedTripView tripId={id} />;
}
