import { useRouteParams } from '@/core/ui/routeParams';
import { UserTripView } from '@/tripPages/overview/UserTripView';

export default function UserTripScreen() {
  const { id = '' } = useRouteParams<'id'>();
  return <UserTripView preferenceId={id} />;
}
