import { useRouteParams } from '@/core/ui/routeParams';
import { TranslationHistoryScreen } from '@/translate/history/TranslationHistoryScreen';

export default function TranslationHistoryRoute() {
  const { tab } = useRouteParams<'tab'>();
  return <TranslationHistoryScreen tab={tab} />;
}
