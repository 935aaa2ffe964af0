import { useRouteParams } from '@/core/ui/routeParams';
import { ModifyTripScreen } from '@/modify/screen/ModifyTripScreen';

export default function ModifyTripRoute() {
  const { id = '', from, wish } = useRouteParams<'id' | 'from' | 'wish'>();
  return (
    <ModifyTripScreen
      key={id}
      tripId={Number(id)}
      fromDateCheck={from === 'date_check'}
      wish={wish}
    />
  );
}
