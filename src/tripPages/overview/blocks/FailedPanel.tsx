import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { router } from '@/core/ui/router';

import { overviewTexts } from '../overviewTexts';

export function FailedPanel() {
  const t = useTexts(overviewTexts);
  return (
    <EmptyState
      icon="error"
      title={t('trip.planning_failed_title')}
      text={t('trip.planning_failed_long_trip')}
      action={{ title: t('trip.plan_again'), onPress: () => router.navigate('/plan') }}
    />
  );
}
