/*
 * Turns the route of a trip into rows, one for each day, and folds the middle of a long one. The
 * route is cut down to one point a day and aligned with the days; from these points the rows to
 * show are chosen, and each becomes a DayRouteRow or the ExpandRow. The place of a point in the
 * aligned list ties it all together: day, date, colour, alerts and the press go by it, and not by
 * the position on the screen.
 */
import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { describeNear } from '@/maps/legs/nearness';
import { nearnessTexts } from '@/maps/legs/nearnessTexts';
import { getMarkerColor } from '@/maps/view/getMarkerColor';
import type { TimingAlert } from '@/records/timingAlert';
import type { DayItinerary, RoutePoint, TripKind } from '@/records/trip';
import { positionOf } from '@/trips/facts/position';
import { getRoutePointsForDisplay } from '@/trips/facts/routeRows';
import { stopKeyOf } from '@/trips/facts/stopKey';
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

type Props = {
  /** Where each day ends. */
  route: RoutePoint[] | null | undefined;
  dayItineraries: DayItinerary[];
  /**
   * The index counts in the aligned list and not in the route that was passed in: with points for
   * the days 7, 7, 8, 8, 9 the row of day 8 reports 1.
   */
  onPointClick: (index: number, point: RoutePoint) => void;
  tripType?: TripKind;
  isOwner?: boolean;
  fromDate?: string | null;
  toDate?: string | null;
  /** Days show pictures of their stops. */
  pictures?: boolean;
  /** What stands around the name of a day. */
  dayFrame?: DayFrame;
  timingAlerts?: TimingAlert[];
  /** The own trip of the traveller, who may have had enough of some of its alerts. */
  keptOf?: number | null;
};

/** The way of a trip, a row a day. */
export function RoutePointsList({
  route,
  dayItineraries,
  onPointClick,
  tripType,
  isOwner,
  fromDate,
  toDate,
  pictures = false,
  dayFrame,
  timingAlerts,
  keptOf,
}: Props) {
  const t = useTexts(timingAlertTexts, nearnessTexts);
  const kept = useKeptAlerts(keptOf);
  const [expanded, setExpanded] = useState(false);
  // A missing route counts as an empty one. From here on the aligned days are used in place of
  // dayItineraries, so that points and days fit together.
  const { points, days } = alignRouteToDays(onePointADay(route ?? []), dayItineraries);
  // Decides both which days stay in sight and what their notes say. As kept alerts are taken out
  // here, no day is held in sight for an alert that its row would not show.
  const alertsOf = (point: RoutePoint, index: number) =>
    withoutKept(alertsForDay(timingAlerts, dayOfPoint(point, index, days)?.day_index), kept);
  // Answers only for an own place that has a position. The point is itself among the others, so
  // its key is excluded; otherwise it could be found near to itself.
  function nearOf(point: RoutePoint, day?: DayItinerary): string | null {
    const at = point.stop_kind === 'custom' ? positionOf(point) : null;
    const others = [...(day?.destinations ?? []), ...points];
    return at && describeNear(at, others, { t, excludeStopKey: stopKeyOf(point) });
  }
  const rows = getRoutePointsForDisplay(
    points,
    expanded,
    (point, index) => alertsOf(point, index).length > 0,
  );
  // Reckoned from the highest original index, since the number of rows changes with folding: a
  // highest index of 11 gives 12. The 0 is for a list without rows, where Math.max would give
  // minus infinity.
  const count = Math.max(0, ...rows.map((row) => row.originalIndex + 1));

  return rows.map((row, position) => {
    if (row.isExpandButton)
      return (
        <ExpandRow
          key="expand"
          of="days"
          expanded={row.isCollapse}
          count={row.hiddenCount}
          onPress={() => setExpanded(!expanded)}
        />
      );
    // Takes off what belongs to the row, so that these two fields do not reach the caller with the
    // point.
    const { originalIndex: index, isExpandButton: _, ...point } = row;
    const day = dayOfPoint(point, index, days);
    const dated = { tripType, isOwner, fromDate, toDate, days, count };
    const alerts = alertsOf(point, index);
    // A row leads on only if another day follows directly. It does not at the end, nor before the
    // ExpandRow, which draws dots of its own.
    const next = rows[position + 1];
    // Without a day, or without a number for it, the row counts by its place in the list: index 2
    // gives 3.
    return (
      <DayRouteRow
        key={`${point.day_itinerary_id}-${index}`}
        fill={getMarkerColor(index, count)}
        leadsOn={!!next && !next.isExpandButton}
        onPress={() => onPointClick(index, point)}
        point={point}
        number={(day && dayNumberOf(day, days)) ?? index + 1}
        day={day}
        date={dateOfRoutePoint(index, dated, day)}
        near={nearOf(point, day)}
        pictures={pictures}
        frame={dayFrame}
        below={alerts.length > 0 && <AlertNote alerts={alerts} line={dayAlertLine(alerts, t)} />}
      />
    );
  });
}
