import { useState } from 'react';
import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import type { DayItinerary, RoutePoint, TripKind } from '@/records/trip';
import { getMarkerColor } from '@/maps/view/getMarkerColor';
import { getRoutePointsForDisplay } from '@/trips/facts/routeRows';
import { dayNumberOf } from '@/trips/facts/tripDays';
import { alignRouteToDays, dayOfPoint, onePointADay } from '@/trips/facts/tripRoute';

import { dayAlertLine } from './alerts/alertLines';
import { AlertNote } from './alerts/AlertNote';
import { alertsForDay, withoutKept } from './alerts/timingAlerts';
import { timingAlertTexts } from './alerts/timingAlertTexts';
import { useKeptAlerts } from './alerts/useKeptAlerts';
import { DayRouteRow } from './DayRouteRow';
import type { DayFrame } from './DaySummary';
import { ExpandRow } from './ExpandRow';
import { dateOfRoutePoint } from './routeDates';
import { StopRows, type StopRowsProps } from './StopRows';

export interface RoutePointsListProps extends StopRowsProps {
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
  /** What stands around the name of a day. */
  dayFrame?: DayFrame;
}

/** The way of a trip, a row a day, or of a day, a row a stop. */
export function RoutePointsList({ isInDayItinerary = false, ...props }: RoutePointsListProps) {
  const { route, dayItineraries, tripType, isOwner, isEditing = false, onPointClick } = props;
  return (
    <View>
      {isInDayItinerary ? (
        <StopRows
          stops={route ?? []}
          day={dayItineraries?.[0] ?? null}
          canEdit={isOwner === true && tripType !== 'public_trip'}
          isEditing={isEditing}
          onPress={onPointClick}
          timingAlerts={props.timingAlerts}
          keptOf={props.keptOf}
          hoursFix={props.hoursFix}
          stopEdit={props.stopEdit}
          change={props.change}
        />
      ) : (
        <DayRows {...props} />
      )}
    </View>
  );
}

function DayRows({
  route,
  dayItineraries,
  onPointClick,
  tripType,
  isOwner,
  fromDate,
  toDate,
  isEditing = false,
  skipCoordinateFilter = true,
  pictures = false,
  dayFrame,
  timingAlerts,
  keptOf,
}: RoutePointsListProps) {
  const t = useTexts(timingAlertTexts);
  const kept = useKeptAlerts(keptOf);
  const [expanded, setExpanded] = useState(false);
  const { points, days } = isEditing
    ? { points: route ?? [], days: dayItineraries ?? [] }
    : alignRouteToDays(onePointADay(route ?? []), dayItineraries);
  const alertsOf = (point: RoutePoint, index: number) =>
    withoutKept(alertsForDay(timingAlerts, dayOfPoint(point, index, days)?.day_index), kept);
  const rows = getRoutePointsForDisplay(
    points,
    expanded,
    skipCoordinateFilter,
    (point, index) => alertsOf(point, index).length > 0,
  );
  const count = Math.max(0, ...rows.map((row) => row.originalIndex + 1));

  return rows.map((row, position) => {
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
    const day = dayOfPoint(point, index, days);
    const dated = { tripType, isOwner, fromDate, toDate, days, count };
    const alerts = alertsOf(point, index);
    const next = rows[position + 1];
    return (
      <DayRouteRow
        key={`${point.day_itinerary_id}-${index}`}
        fill={getMarkerColor(index, count)}
        leadsOn={!!next && !next.isExpandButton}
        isEditing={isEditing}
        onPress={onPointClick && !isEditing ? () => onPointClick(index, point) : undefined}
        point={point}
        number={(day && dayNumberOf(day, days)) ?? index + 1}
        day={day}
        date={dateOfRoutePoint(index, dated, day)}
        pictures={pictures}
        frame={dayFrame}
        below={alerts.length > 0 && <AlertNote alerts={alerts} line={dayAlertLine(alerts, t)} />}
      />
    );
  });
}
