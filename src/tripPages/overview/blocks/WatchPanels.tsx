import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { EmptyState } from '@/core/ui/EmptyState';

import type { Overview } from '../overview.types';
import { overviewTexts } from '../overviewTexts';

/** The watched traveller has not been anywhere yet. */
export function WatchNotStarted({ page }: { page: Overview }) {
  const t = useTexts(overviewTexts);
  return (
    <EmptyState
      icon="navigate"
      title={t('trip.watch_not_started')}
      action={{ title: t('trip.view_planned_route'), onPress: page.showPlannedRoute }}
    />
  );
}

export function WatchNotice() {
  const t = useTexts(overviewTexts);
  return <Banner icon="pin" text={t('trip.watch_map_notice')} />;
}
