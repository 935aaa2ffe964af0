import { AgencyProfileScreen } from '@/agencies/agency/profile/AgencyProfileScreen';
import { useRouteParams } from '@/core/ui/routeParams';

export default function AgencyRoute() {
  const params = useRouteParams<'slug' | 'package' | 'travelers'>();
  const { slug = '', package: tour, travelers } = params;
  const people = Number(travelers) || undefined;
  return <AgencyProfileScreen key={slug} slug={slug} tourId={Number(tour)} travelers={people} />;
}
