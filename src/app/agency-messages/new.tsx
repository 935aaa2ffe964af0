import { NewAgencyQuestionScreen } from '@/booking/agency/messages/NewAgencyQuestionScreen';
import type { QuestionParams } from '@/booking/agency/messages/questionOf';
import { useRouteParams } from '@/core/ui/routeParams';

export default function NewAgencyQuestionRoute() {
  return <NewAgencyQuestionScreen about={useRouteParams<keyof QuestionParams>()} />;
}
