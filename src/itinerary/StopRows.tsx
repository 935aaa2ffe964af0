/*
 * Lists a day's stops as rows, together with their timing alerts, the assistant's current edit and
 * changes made by somebody else. `useStopChanges` gives the stops to draw, `stopRows` lays the
 * edit over them, and `getRoutePointsForDisplay` decides which of those rows are shown and where
 * the expand button goes. While there is a `diff`, `ChangedStops` takes over the list and asks for
 * its rows by index. Either way, a night's stay without a place closes the day.
 */
import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { describeNear } from '@/maps/legs/nearness';
import { nearnessTexts } from '@/maps/legs/nearnessTexts';
import { getMarkerColor } from '@/maps/view/getMarkerColor';
import type { TimingAlert } from '@/records/timingAlert';
import type { DayItinerary } from '@/records/trip';
import { nightIndexOf, stayOf } from '@/trips/facts/dayStay';
import { positionOf } from '@/trips/facts/position';
import { getRoutePointsForDisplay } from '@/trips/facts/routeRows';
import { stopKeyOf } from '@/trips/facts/stopKey';

import { stopAlertLine } from './alerts/alertLines';
import { AlertNote } from './alerts/AlertNote';
import { StopMoveSheet } from './alerts/StopMoveSheet';
import { alertsForStop, missedHourAlerts, withoutKept } from './alerts/timingAlerts';
import { timingAlertTexts } from './alerts/timingAlertTexts';
import { useKeptAlerts } from './alerts/useKeptAlerts';
import { ChangedStops } from './changes/ChangedStops';
import { type DayChange, useStopChanges } from './changes/useStopChanges';
import { ExpandRow } from './ExpandRow';
import { EditLine } from './stopEdit/EditLine';
import { MovingRow } from './stopEdit/MovingRow';
import { SlimLine } from './stopEdit/SlimLine';
import { type ListedStop, type StopEdit, stopEditRowLine } from './stopEdit/stopEdit';
import { stopEditTexts } from './stopEdit/stopEditTexts';
import { type StopRow, stopRows } from './stopEdit/stopRows';
import type { StopEditHandle } from './stopEdit/useStopEdit';
import { StopRouteRow, UnlocatedTonightRow } from './StopRouteRow';
import { type HoursFix, useStopFixes } from './useStopFixes';

type Props = {
  stops: ListedStop[];
  day: DayItinerary;
  canEdit: boolean;
  /**
   * The index counts in the stops being drawn, which during a change may not be those passed in.
   */
  onPress: (index: number, stop: ListedStop) => void;
  timingAlerts?: TimingAlert[];
  /** The own trip of the traveller, who may have had enough of some of its alerts. */
  keptOf?: number | null;
  /**
   * Has no effect unless `canEdit` is set.
   */
  hoursFix?: HoursFix | null;
  /** Shows in the rows what the assistant does with a stop. */
  stopEdit?: StopEditHandle | null;
  /** The rows come, go and move when somebody else changes the day. */
  change?: DayChange | null;
};

/** The stops of a day, a row each. */
export function StopRows({ stops: current, day, canEdit, onPress, ...timing }: Props) {
  // Everything below counts from these `stops`, not from the prop. Night index, missed hours,
  // marker colours and rows must share one list, or their indexes would point at different stops.
  const { stops, diff } = useStopChanges(current, timing.change);
  const { timingAlerts, hoursFix, keptOf, stopEdit } = timing;
  const { run, row: edited } = stopEdit?.state ?? { run: null, row: null };
  const t = useTexts(timingAlertTexts, stopEditTexts, nearnessTexts);
  const kept = useKeptAlerts(keptOf);
  const { fixOf, sheet } = useStopFixes(day, canEdit ? hoursFix : null, stopEdit);
  const [expanded, setExpanded] = useState(false);
  const tonight = nightIndexOf(day, stops);
  const rows = stopRows(stops, tonight, edited);
  const missed = missedHourAlerts(day, stops);
  // Pinned places get no alerts from `timingAlerts`, but a missed hour counts for them too. Only
  // the first group passes through `withoutKept`, so keeping an alert doesn't silence a missed
  // hour.
  const alertsOf = ({ stop: { stop_kind, id, name }, index }: StopRow) => [
    ...(stop_kind === 'custom' ? [] : withoutKept(alertsForStop(timingAlerts, id, name), kept)),
    ...(missed[index] ?? []),
  ];
  // The last argument marks rows with news, meaning an edit or an alert, so that a fold doesn't
  // hide them. `originalIndex` in the result points into `rows`, not into `stops`.
  const shown = getRoutePointsForDisplay(
    rows.map(({ stop }) => stop),
    expanded,
    (_, index) => rows[index].look !== 'plain' || alertsOf(rows[index]).length > 0,
  );
  // Compared with false on purpose: a day without any stay gives undefined and gets no closing
  // row. With `tonight` at 0 or above the stay already stands among the stops, and a second row
  // would repeat it.
  const endsUnlocated = stayOf(day)?.located === false && tonight < 0;

  // An edit outweighs the alerts: a row that isn't plain shows the edit's line or nothing, even
  // when alerts exist for it.
  function noteOf(row: StopRow) {
    const { look } = row;
    if (look !== 'plain') {
      if (!run) return null;
      const isWorking = look !== 'moved';
      // Only the moved row tells the run as it stands. Any other edited row is told as still
      // working on the stop, whatever phase the run has reached.
      const told: StopEdit = isWorking ? { ...run, phase: 'working', step: 'stop' } : run;
      return <EditLine isWorking={isWorking} text={stopEditRowLine(told, t)} />;
    }
    const alerts = alertsOf(row);
    if (!alerts.length) return null;
    const line = alerts.map((alert) => stopAlertLine(alert, t)).join(' · ');
    return <AlertNote alerts={alerts} line={line} fix={fixOf(alerts, row)} />;
  }

  // Null for ordinary stops and for pins without a position. The pin's own key is excluded, since
  // it is in `stops` too and would be nearest to itself.
  function nearOf(stop: ListedStop): string | null {
    const at = stop.stop_kind === 'custom' ? positionOf(stop) : null;
    return at && describeNear(at, stops, { t, excludeStopKey: stopKeyOf(stop) });
  }

  // Shared by the plain list and by `ChangedStops`. A row without a number of its own counts from
  // its index, so index 2 shows 3. The test for `row.index >= 0` matters when no stop is the stay:
  // `tonight` is then negative, and a row with a negative index could pass for it.
  const drawStop = (row: StopRow, leadsOn: boolean) => (
    <StopRouteRow
      key={row.key}
      stop={row.stop}
      number={row.number ?? row.index + 1}
      tonight={row.index >= 0 && row.index === tonight ? day : null}
      canEdit={canEdit}
      near={nearOf(row.stop)}
      fill={getMarkerColor(row.index, stops.length)}
      leadsOn={leadsOn}
      onPress={() => onPress(row.index, row.stop)}
      below={noteOf(row)}
    />
  );

  if (diff)
    return (
      <>
        <ChangedStops
          diff={diff}
          leadsOn={endsUnlocated}
          drawStop={(index, leadsOn) => {
            // A stop that the assistant has taken out may still be listed.
            const row = rows.find((one) => one.index === index);
            // Undefined when no row has this index, and nothing is drawn for it.
            return row && drawStop(row, leadsOn);
          }}
        />
        {endsUnlocated && <UnlocatedTonightRow day={day} />}
      </>
    );
  return (
    <>
      {shown.map((point, position) => {
        if (point.isExpandButton)
          return (
            <ExpandRow
              key="expand"
              of="stops"
              expanded={point.isCollapse}
              count={point.hiddenCount}
              onPress={() => setExpanded(!expanded)}
            />
          );
        const row = rows[point.originalIndex];
        const { key, stop, look } = row;
        // The line runs on to a following stop but not into the expand button. After the last
        // entry it runs on only if the unlocated stay follows.
        const next = shown[position + 1];
        // The suffix gives the slim line an identity of its own: React mounts it anew instead of
        // reusing the full row, and the two keys can't clash.
        return (
          <MovingRow key={look === 'slim' ? `${key}:slim` : key} look={look} moves={!!run}>
            {look === 'slim' ? (
              <SlimLine
                text={run ? stopEditRowLine(run, t) : ''}
                name={stop.name ?? ''}
                isRemoved={edited?.kind === 'remove'}
              />
            ) : (
              drawStop(row, next ? !next.isExpandButton : endsUnlocated)
            )}
          </MovingRow>
        );
      })}
      {endsUnlocated && <UnlocatedTonightRow day={day} />}
      {sheet && <StopMoveSheet {...sheet} />}
    </>
  );
}
