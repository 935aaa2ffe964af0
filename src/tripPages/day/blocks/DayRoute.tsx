import { useTexts } from '@/core/texts/useTexts';
import { dayRowAlerts } from '@/itinerary/alerts/timingAlerts';
import { RouteLegend } from '@/itinerary/RouteLegend';
import { routeTexts } from '@/itinerary/routeTexts';
import { dayChangeOf } from '@/plan/postPlan/dayChange';
import { openOwnPlace } from '@/trips/edits/placeSheet';
import { allDaysOf } from '@/trips/facts/tripDays';

import type { DayPage } from '../day.types';

/** The whole day at a glance: who stands in the street sees where to go next. */
export function DayRoute({ page }: { page: DayPage }) {
  const { day, trip, tripType, canEdit, offline, stopEdit, showStop, reload } = page;
  const t = useTexts(routeTexts);
  return (
    <RouteLegend
      title={t('map.stops')}
      route={day.destinations}
      dayItineraries={[day]}
      isInDayItinerary
      tripType={tripType}
      isOwner={canEdit}
      onPointClick={(index, stop) => openOwnPlace(page, stop) || showStop(index)}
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
  );
}
