import { useRouteParams } from '@/core/ui/routeParams';
import { wholeNumberIn } from '@/search/criteria/addressTexts';
import { PriceTrackingDetailScreen } from '@/tracking/detail/PriceTrackingDetailScreen';

export default function PriceTrackingRoute() {
  const { id, focusTrip } = useRouteParams<'id' | 'focusTrip'>();
  const watch = wholeNumberIn(id);
  return <PriceTrackingDetailScreen key={watch} id={watch} tripId={wholeNumberIn(focusTrip)} />;
}
