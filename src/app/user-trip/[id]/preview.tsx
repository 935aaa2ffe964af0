import { useRouteParams } from '@/core/ui/routeParams';
import { ModifyTripScreen } from '@/modify/screen/ModifyTripScreen';

export default function ModifyTripRoute() {
  const { id = '', from, day, wish } = useRouteParams<'id' | 'from' | 'day' | 'wish'>();
  return (
    <ModifyTripScreen
      key={id}
      tripId={Number(id)}
      day={Number(day)}
      fromDateCheck={from === 'date_check'}
      wish={wish}
    />
  );
}
