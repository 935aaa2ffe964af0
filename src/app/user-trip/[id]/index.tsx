import { useEffect } from 'react';

import { useRouteParams } from '@/core/ui/routeParams';
import { UserTripView } from '@/trips/overview/UserTripView';

export default function UserTripScreen() {
  const { id = '' } = useRouteParams<'id'>();
  // The next press mostly opens a day.
  useEffect(() => void import('../../day/[dayId]').catch(() => undefined), []);
  return <UserTripView preferenceId={id} />;
}
