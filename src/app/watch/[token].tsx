import { useRouteParams } from '@/core/ui/routeParams';
import { WatchedTripView } from '@/tripPages/watched/WatchedTripView';

export default function WatchRoute() {
  const { token = '' } = useRouteParams<'token'>();
  return <WatchedTripView key={token} token={token} />;
}
