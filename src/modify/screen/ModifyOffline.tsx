import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { useIsTripSaved } from '@/trips/copies/useIsTripSaved';

import { modifyTripTexts } from './modifyTripTexts';

/** The trip itself is not lost: only its changes need the backend. */
export function ModifyOffline({ tripId, onRetry }: { tripId: number; onRetry: () => void }) {
  const t = useTexts(modifyTripTexts, commonTexts);
  const isSaved = useIsTripSaved(tripId, 'user_trip');
  return (
    <EmptyState
      icon="offline"
      title={t('modify.offline_title')}
      text={t(isSaved ? 'modify.offline_saved' : 'modify.offline_unsaved')}
      action={{ title: t('common.retry'), icon: 'refresh', onPress: onRetry }}
    />
  );
}
