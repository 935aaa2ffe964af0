import { AgencyConversationScreen } from '@/agencies/agency/messages/AgencyConversationScreen';
import { useRouteParams } from '@/core/ui/routeParams';

export default function AgencyConversationRoute() {
  const { id } = useRouteParams<'id'>();
  return <AgencyConversationScreen key={id} id={Number(id)} />;
}
