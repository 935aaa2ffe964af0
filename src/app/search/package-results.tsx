import type { PackageAddress } from '@/agencies/client/packageQuery';
import { useRouteParams } from '@/core/ui/routeParams';
import { PackageResults } from '@/search/results/packages/PackageResults';

export default function PackageResultsRoute() {
  return <PackageResults address={useRouteParams<keyof PackageAddress>()} />;
}
