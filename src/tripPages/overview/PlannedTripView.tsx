import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';

import { overviewTexts } from './overviewTexts';
import { TripOverview } from './TripOverview';
import { TripSkeleton } from './TripSkeleton';

/** A trip as it was planned, before anybody keeps it; also while it is still written. */
export function PlannedTripView({ tripId }: { tripId: number | string }) {
  const t = useTexts(overviewTexts);
  const { user, isLoading } = useAuth();
  if (isLoading) return <TripSkeleton isUnderBar isWide={false} />;
  return (
    <TripOverview
      key={`${tripId}-${user?.id}`}
      title={t('screen.trip_details')}
      address={{ id: Number(tripId), type: 'trip', userId: user?.id }}
    />
  );
}
