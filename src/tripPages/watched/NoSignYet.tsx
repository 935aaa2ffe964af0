/*
 * Fills the place of the signs while a watched trip has none, and offers the planned route
 * instead.
 */
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';

import type { Overview } from '../overview/overview.types';
import { watchedTexts } from './watchedTexts';

export function NoSignYet({ page }: { page: Overview }) {
  const t = useTexts(watchedTexts);
  // Only null counts as not started; any other dayNow says that no sign has come.
  return (
    <EmptyState
      icon="navigate"
      title={t(page.dayNow === null ? 'trip.watch_not_started' : 'watch.no_sign')}
      action={{ title: t('trip.view_planned_route'), onPress: page.showPlannedRoute }}
    />
  );
}
