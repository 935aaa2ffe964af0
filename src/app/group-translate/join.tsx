import { useRouteParams } from '@/core/ui/routeParams';
import { GroupTranslateJoinScreen } from '@/translate/group/screens/join/GroupTranslateJoinScreen';

export default function GroupTranslateJoinRoute() {
  const { d } = useRouteParams<'d'>();
  return <GroupTranslateJoinScreen data={d} />;
}
