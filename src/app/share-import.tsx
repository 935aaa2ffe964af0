import { useRouteParams } from '@/core/ui/routeParams';
import { SharedImportScreen } from '@/plan/shared/SharedImportScreen';

export default function ShareImportScreen() {
  const { shared } = useRouteParams<'shared'>();
  return <SharedImportScreen shared={shared} />;
}
