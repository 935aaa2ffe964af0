import { useState } from 'react';
import { View } from 'react-native';

import type { DayItinerary, RoutePoint, TripKind } from '@/records/trip';
import { getMarkerColor } from '@/maps/view/getMarkerColor';
import { getRoutePointsForDisplay } from '@/trips/facts/routeRows';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { dayNumberOf } from '@/trips/facts/tripDays';
import { alignRouteToDays, dayOfPoint, onePointADay } from '@/trips/facts/tripRoute';

import { DayRouteRow } from './DayRouteRow';
import { stayOf, tonightIndexOf } from '@/trips/facts/dayStay';
import { ExpandRow } from './ExpandRow';
import { dateOfRoutePoint } from './routeDates';
import { StopRouteRow, UnlocatedTonightRow } from './StopRouteRow';

export interface RoutePointsListProps {
  /** The points of a trip, or the stops of a day. */
  route?: RoutePoint[] | null;
  /** All days of the trip, or the one day. */
  dayItineraries?: DayItinerary[] | null;
  isInDayItinerary?: boolean;
  onPointClick?: (index: number, point: RoutePoint) => void;
  tripType?: TripKind | (string & {});
  isOwner?: boolean;
  fromDate?: string | null;
  toDate?: string | null;
  /** The rows show what can be moved instead of what they open. */
  isEditing?: boolean;
  /** Off leaves out points without a position. */
  skipCoordinateFilter?: boolean;
  /** Days show pictures of their stops. */
  pictures?: boolean;
}

/** The way of a trip, a row a day, or of a day, a row a stop. */
export function RoutePointsList({
  route,
  dayItineraries,
  isInDayItinerary = false,
  onPointClick,
  tripType,
  isOwner,
  fromDate,
  toDate,
  isEditing = false,
  skipCoordinateFilter = true,
  pictures = false,
}: RoutePointsListProps) {
  const [expanded, setExpanded] = useState(false);
  const { points, days } =
    isInDayItinerary || isEditing
      ? { points: route ?? [], days: dayItineraries ?? [] }
      : alignRouteToDays(onePointADay(route ?? []), dayItineraries);
  const rows = getRoutePointsForDisplay(points, expanded, skipCoordinateFilter);
  const count = Math.max(0, ...rows.map((row) => row.originalIndex + 1));
  const day = isInDayItinerary ? (days[0] ?? null) : null;
  const tonight = tonightIndexOf(day, points);
  const canEdit = isOwner === true && tripType !== 'public_trip';
  const endsUnlocated = stayOf(day)?.located === false;

  return (
    <View>
      {rows.map((row, position) => {
        if (row.isExpandButton)
          return (
            <ExpandRow
              key="expand"
              expanded={row.isCollapse}
              count={row.hiddenCount}
              onPress={() => setExpanded(!expanded)}
            />
          );
        const { originalIndex: index, isExpandButton: _, ...point } = row;
        const shared = {
          fill: getMarkerColor(index, count),
          leadsOn: rows[position + 1] ? !rows[position + 1].isExpandButton : endsUnlocated,
          isEditing,
          onPress: onPointClick && !isEditing ? () => onPointClick(index, point) : undefined,
        };
        if (isInDayItinerary)
          return (
            <StopRouteRow
              key={`${stopKeyOf(point) ?? point.name}-${index}`}
              {...shared}
              stop={point}
              number={tonight >= 0 && index > tonight ? index : index + 1}
              tonight={index === tonight ? day : null}
              canEdit={day ? canEdit : null}
            />
          );
        const ofDay = dayOfPoint(point, index, days);
        return (
          <DayRouteRow
            key={`${point.day_itinerary_id}-${index}`}
            {...shared}
            point={point}
            number={(ofDay && dayNumberOf(ofDay, days)) ?? index + 1}
            day={ofDay}
            date={dateOfRoutePoint(
              index,
              { tripType, isOwner, fromDate, toDate, days, count },
              ofDay,
            )}
            pictures={pictures}
          />
        );
      })}
      {day && endsUnlocated && <UnlocatedTonightRow day={day} />}
    </View>
  );
}
