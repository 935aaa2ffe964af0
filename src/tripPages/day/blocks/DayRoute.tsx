import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { dayRowAlerts } from '@/itinerary/alerts/timingAlerts';
import { StopOrder } from '@/itinerary/order/StopOrder';
import { RouteLegend } from '@/itinerary/RouteLegend';
import { routeTexts } from '@/itinerary/routeTexts';
import { StopRows } from '@/itinerary/StopRows';
import { dayChangeOf } from '@/plan/postPlan/dayChange';
import { openOwnPlace } from '@/trips/edits/placeSheet';
import { roomsToMove } from '@/trips/facts/roomToMove';
import { allDaysOf } from '@/trips/facts/tripDays';

import type { DayPage } from '../day.types';

/** The whole day at a glance: who stands in the street sees where to go next. */
export function DayRoute({ page }: { page: DayPage }) {
  const { day, trip, tripType, canEdit, offline, stopEdit, showStop, reload } = page;
  const t = useTexts(routeTexts, commonTexts);
  if (page.isOrdering)
    return <StopOrder page={page} scroll={page.scroll} onEnd={() => page.setOrdering(false)} />;
  const isChangeable = canEdit && tripType !== 'public_trip';
  const canOrder = isChangeable && !!trip && roomsToMove(day).some(Boolean) && !stopEdit.state.run;
  return (
    <RouteLegend
      title={t('map.stops')}
      actions={
        canOrder && (
          <IconButton
            icon="edit"
            size={20}
            label={t('common.edit')}
            onPress={() => page.setOrdering(true)}
          />
        )
      }
    >
      <StopRows
        stops={day.destinations ?? []}
        day={day}
        canEdit={isChangeable}
        onPress={(index, stop) => openOwnPlace(page, stop) || showStop(index)}
        timingAlerts={dayRowAlerts(day, trip)}
        keptOf={canEdit ? trip?.id : null}
        hoursFix={
          canEdit && tripType === 'user_trip' && trip && !offline
            ? { tripId: trip.id, days: allDaysOf(trip), onChanged: reload }
            : null
        }
        stopEdit={stopEdit}
        change={dayChangeOf(page.postPlan, day)}
      />
    </RouteLegend>
  );
}
