import { useRouteParams } from '@/core/ui/routeParams';
import type { ActivityResultsAddress } from '@/search/criteria/activityResultsRoute';
import { ActivityResultsScreen } from '@/search/results/activities/ActivityResultsScreen';

export default function ActivityResultsRoute() {
  return <ActivityResultsScreen address={useRouteParams<keyof ActivityResultsAddress>()} />;
}
