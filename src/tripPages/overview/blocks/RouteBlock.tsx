import { useTexts } from '@/core/texts/useTexts';
import { tripRowAlerts } from '@/itinerary/alerts/timingAlerts';
import { RouteLegend } from '@/itinerary/RouteLegend';
import { RoutePointsList } from '@/itinerary/RoutePointsList';
import { routeTexts } from '@/itinerary/routeTexts';
import { dayChangeOf } from '@/plan/postPlan/dayChange';
import { PostPlanDayBlock } from '@/plan/postPlan/PostPlanDayBlock';
import { findDayInTrip } from '@/trips/facts/tripStructure';
import { getMapRouteForTrip } from '@/trips/facts/tripRoute';

import type { Overview } from '../overview.types';

/** The way in words. The days of a long trip show their pictures in its chapters. */
export function RouteBlock({ page }: { page: Overview }) {
  const { trip, tripType, isOwner, isLong, openDay, postPlan } = page;
  const t = useTexts(routeTexts);
  const days = trip.day_itineraries ?? [];
  return (
    <RouteLegend title={t('map.route')}>
      <RoutePointsList
        route={getMapRouteForTrip(trip)}
        dayItineraries={days}
        tripType={tripType}
        isOwner={isOwner}
        fromDate={trip.from_date}
        toDate={trip.to_date}
        pictures={!isLong}
        dayFrame={(day, name, content) => (
          <PostPlanDayBlock change={dayChangeOf(postPlan, day)} title={name}>
            {content}
          </PostPlanDayBlock>
        )}
        timingAlerts={tripRowAlerts(trip)}
        keptOf={isOwner ? trip.id : null}
        onPointClick={(index, { day_itinerary_id: id }) => {
          const day = findDayInTrip(id, trip, isLong, trip.trip_sections ?? []) ?? days[index];
          if (day) openDay(day);
        }}
      />
    </RouteLegend>
  );
}
