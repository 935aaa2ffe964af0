import { AgencyProfileScreen } from '@/agencies/agency/profile/AgencyProfileScreen';
import { useRouteParams } from '@/core/ui/routeParams';

export default function AgencyRoute() {
  const { slug = '', package: tour } = useRouteParams<'slug' | 'package'>();
  return <AgencyProfileScreen key={slug} slug={slug} tourId={Number(tour)} />;
}
