import { AgencyReviewScreen } from '@/agencies/agency/review/AgencyReviewScreen';
import { useRouteParams } from '@/core/ui/routeParams';

export default function AgencyReviewRoute() {
  const { tripId } = useRouteParams<'tripId'>();
  return <AgencyReviewScreen key={tripId} tripId={Number(tripId)} />;
}
