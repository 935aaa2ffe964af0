import { PosterScreen } from '@/art/posters/PosterScreen';
import { useRouteParams } from '@/core/ui/routeParams';

export default function PosterRoute() {
  const { id = '', day } = useRouteParams<'id' | 'day'>();
  return <PosterScreen key={id} tripId={Number(id)} firstDay={Number(day) || null} />;
}
