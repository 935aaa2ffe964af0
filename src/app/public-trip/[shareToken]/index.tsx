import { useRouteParams } from '@/core/ui/routeParams';
import { PublicTripView } from '@/tripPages/shared/PublicTripView';

export default function PublicTripScreen() {
  const { shareToken = '', type } = useRouteParams<'shareToken' | 'type'>();
  return <PublicTripView key={shareToken} shareToken={shareToken} tripType={type} />;
}
