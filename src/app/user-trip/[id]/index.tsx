import { useRouteParams } from '@/core/ui/routeParams';
import { UserTripView } from '@/tripPages/overview/UserTripView';

export default function UserTripScreen() {
  const { id = '', at } = useRouteParams<'id' | 'at'>();
  return <UserTripView preferenceId={id} openAt={at} />;
}
