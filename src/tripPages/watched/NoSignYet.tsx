import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { tripDayNow } from '@/trips/timing/tripDayNow';

import type { Overview } from '../overview/overview.types';
import { watchedTexts } from './watchedTexts';

export function NoSignYet({ page }: { page: Overview }) {
  const t = useTexts(watchedTexts);
  const isUnderWay = tripDayNow(page.trip) !== null;
  return (
    <EmptyState
      icon="navigate"
      title={t(isUnderWay ? 'watch.no_sign' : 'trip.watch_not_started')}
      action={{ title: t('trip.view_planned_route'), onPress: page.showPlannedRoute }}
    />
  );
}
