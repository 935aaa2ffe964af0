import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { tripTrackingTexts } from './tripTrackingTexts';

/** While the trip is still being planned. */
export function TripTrackingsPlanning() {
  const t = useTexts(tripTrackingTexts);
  return (
    <RowGroup>
      <Row
        icon="bell"
        title={t('trip_trackings.panel_title')}
        text={t('trip_trackings.planning_placeholder')}
      />
    </RowGroup>
  );
}
