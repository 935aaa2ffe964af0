import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { isTripActiveOn } from '@/trips/facts/tripDates';

import type { Overview } from '../overview/overview.types';
import { watchedTexts } from './watchedTexts';

export function NoSignYet({ page }: { page: Overview }) {
  const t = useTexts(watchedTexts);
  const isUnderWay = isTripActiveOn(page.trip.from_date, page.trip.to_date);
  return (
    <EmptyState
      icon="navigate"
      title={t(isUnderWay ? 'watch.no_sign' : 'trip.watch_not_started')}
      action={{ title: t('trip.view_planned_route'), onPress: page.showPlannedRoute }}
    />
  );
}
