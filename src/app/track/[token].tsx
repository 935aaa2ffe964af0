import { useRouteParams } from '@/core/ui/routeParams';
import { SharedTrackingScreen } from '@/tracking/detail/SharedTrackingScreen';

export default function SharedTrackingRoute() {
  const { token = '' } = useRouteParams<'token'>();
  return <SharedTrackingScreen key={token} token={token} />;
}
