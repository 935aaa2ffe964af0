import { useTexts } from '@/core/texts/useTexts';
import { RouteLegend } from '@/itinerary/RouteLegend';
import { routeTexts } from '@/itinerary/routeTexts';

import type { DayPage } from '../day.types';

/** The whole day at a glance: who stands in the street sees where to go next. */
export function DayRoute({ page }: { page: DayPage }) {
  const { day, tripType, canEdit, showStop } = page;
  const t = useTexts(routeTexts);
  return (
    <RouteLegend
      variant="standalone"
      title={t('map.stops')}
      route={day.destinations}
      dayItineraries={[day]}
      isInDayItinerary
      tripType={tripType}
      isOwner={canEdit}
      onPointClick={showStop}
    />
  );
}
