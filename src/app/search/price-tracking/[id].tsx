import { useRouteParams } from '@/core/ui/routeParams';
import { wholeNumberIn } from '@/search/criteria/addressTexts';
import { PriceTrackingDetailScreen } from '@/tracking/detail/PriceTrackingDetailScreen';

export default function PriceTrackingRoute() {
  const { id, focusTrip } = useRouteParams<'id' | 'focusTrip'>();
  const tracking = wholeNumberIn(id);
  return (
    <PriceTrackingDetailScreen key={tracking} id={tracking} tripId={wholeNumberIn(focusTrip)} />
  );
}
