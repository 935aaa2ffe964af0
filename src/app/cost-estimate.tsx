import { useRouteParams } from '@/core/ui/routeParams';
import { CostEstimateScreen } from '@/papers/cost/CostEstimateScreen';

export default function CostEstimateRoute() {
  return <CostEstimateScreen carriedAs={useRouteParams<'estimate'>().estimate} />;
}
