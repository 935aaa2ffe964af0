import { NewAgencyQuestionScreen } from '@/agencies/agency/messages/NewAgencyQuestionScreen';
import type { QuestionParams } from '@/agencies/agency/messages/questionOf';
import { useRouteParams } from '@/core/ui/routeParams';

export default function NewAgencyQuestionRoute() {
  return <NewAgencyQuestionScreen about={useRouteParams<keyof QuestionParams>()} />;
}
