import { useState } from 'react';
import { View } from 'react-native';

import type { DayItinerary, RoutePoint, TripKind } from '@/records/trip';
import { useColors } from '@/core/ui/useColors';
import { getRoutePointsForDisplay } from '@/trips/facts/routeRows';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { alignRouteToDays } from '@/trips/facts/tripRoute';

import { DayRouteRow } from './DayRouteRow';
import { stayOf, tonightIndexOf } from '@/trips/facts/dayStay';
import { ExpandRow } from './ExpandRow';
import { positionColor } from './routeColors';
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
  const { isDarkMode } = useColors();
  const [expanded, setExpanded] = useState(false);
  const { points, days, byDay } =
    isInDayItinerary || isEditing
      ? { points: route ?? [], days: dayItineraries ?? [], byDay: false }
      : alignRouteToDays(route, dayItineraries);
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
          fill: positionColor(index, count, isDarkMode),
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
        return (
          <DayRouteRow
            key={point.day_itinerary_id ?? `point-${index}`}
            {...shared}
            point={point}
            index={index}
            day={days[index]}
            date={dateOfRoutePoint(index, { tripType, isOwner, fromDate, toDate, byDay, count })}
            pictures={pictures}
          />
        );
      })}
      {day && endsUnlocated && <UnlocatedTonightRow day={day} />}
    </View>
  );
}
