import { useRouteParams } from '@/core/ui/routeParams';
import { PriceTrackingCompareScreen } from '@/tracking/compare/PriceTrackingCompareScreen';

export default function PriceTrackingCompareRoute() {
  return <PriceTrackingCompareScreen groupKey={useRouteParams<'key'>().key} />;
}
