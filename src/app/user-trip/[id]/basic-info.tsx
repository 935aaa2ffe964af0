import { useRouteParams } from '@/core/ui/routeParams';
import { BasicInfoScreen } from '@/modify/basics/BasicInfoScreen';

export default function BasicInfoRoute() {
  const { id = '' } = useRouteParams<'id'>();
  return <BasicInfoScreen key={id} tripId={Number(id)} />;
}
