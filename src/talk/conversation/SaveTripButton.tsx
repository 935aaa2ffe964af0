import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { offlineLabel } from '@/saving/offlineLabel';
import { offlineTexts } from '@/saving/offlineTexts';
import type { OfflineTrip } from '@/saving/run/offlineRun.types';
import { useOfflineMode } from '@/saving/useOfflineMode';

/** For an answer that needs a trip on the phone: offers to save it, and says how that goes. */
export function SaveTripButton({ trip }: { trip: OfflineTrip }) {
  const t = useTexts(offlineTexts);
  const { status, percent, toggle, sheet } = useOfflineMode(trip, trip);
  return (
    <>
      <Button
        small
        kind="secondary"
        icon="cloud-download"
        title={offlineLabel(t, status, percent)}
        onPress={toggle}
      />
      {sheet}
    </>
  );
}
