import { useRouteParams } from '@/core/ui/routeParams';
import { SharedPlaceScreen } from '@/place/shared/SharedPlaceScreen';

export default function DestinationScreen() {
  const { shareToken = '', focus } = useRouteParams<'shareToken' | 'focus'>();
  return <SharedPlaceScreen key={shareToken} shareToken={shareToken} focus={focus} />;
}
