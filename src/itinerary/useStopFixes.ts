/*
 * Turns the timing alerts of a day's stops into buttons that change the day. A reorder is sent at
 * once on press, while other fixes first open a sheet whose confirmation brings the request to
 * send. Both ways meet in `change`, which hands the request to `stopEdit` where there is one and
 * otherwise sends it here. Notes and the sending mark are kept per alert, under the key that
 * `keptKey` gives.
 */
import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import type { TimingAlert } from '@/records/timingAlert';
import type { DayItinerary } from '@/records/trip';

import { dayNumberAt, fixCanMove, fixLabel } from './alerts/alertLines';
import type { AlertFix } from './alerts/AlertNote';
import { keptAlerts } from './alerts/keptAlerts';
import { stopMoves } from './alerts/stopMoves';
import type { StopMoveQuestion, StopMoveRequest } from './alerts/StopMoveSheet';
import { keptKey } from './alerts/timingAlerts';
import { timingAlertTexts } from './alerts/timingAlertTexts';
import type { StopEditRequest } from './stopEdit/stopEdit';
import type { StopRow } from './stopEdit/stopRows';
import type { StopEditHandle } from './stopEdit/useStopEdit';

/** Given where the traveller may have the backend change the days of an own trip. */
export interface HoursFix {
  tripId: number;
  /** All days of the trip. */
  days: readonly DayItinerary[];
  /** A list without a `stopEdit` has changed the day. */
  onChanged: () => void;
}

type Note = 'reordered' | 'reorder_none' | 'move_failed';

/** What can be done about the alerts of a day's stops. */
export function useStopFixes(
  day: DayItinerary | null,
  hoursFix: HoursFix | null | undefined,
  stopEdit: StopEditHandle | null | undefined,
) {
  const t = useTexts(timingAlertTexts);
  const [notes, setNotes] = useState<Record<string, Note | undefined>>({});
  const [sending, setSending] = useState<string | null>(null);
  const [asked, setAsked] = useState<{ alert: TimingAlert; row: StopRow } | null>(null);
  // Without a text this clears the alert's note.
  const note = (alert: TimingAlert, text?: Note) =>
    setNotes((all) => ({ ...all, [keptKey(alert)]: text }));
  // Has to stay below the hooks above, since React needs them called in the same order on each
  // render.
  if (!day || !hoursFix) return { fixOf: () => null, sheet: null };

  const { tripId, days, onChanged } = hoursFix;
  const number = dayNumberAt(day.day_index ?? 1, days);

  type Change = Pick<StopEditRequest, 'kind' | 'send'> & Partial<StopEditRequest>;

  // The way without a `stopEdit`. False from `send` leaves the day unreported and keeps whatever
  // note `send` wrote; a thrown error becomes the note "move_failed". The button is released in
  // either case.
  async function sendAlone({ kind, send }: Change, alert: TimingAlert): Promise<void> {
    setSending(keptKey(alert));
    try {
      if (!(await send())) return;
      if (kind === 'reorder') note(alert, 'reordered');
      onChanged();
    } catch {
      note(alert, 'move_failed');
    } finally {
      setSending(null);
    }
  }

  // `what` is spread last, so the fields it carries, such as the kind, the target day or the
  // direction, add to or replace those taken from the row.
  function change(alert: TimingAlert, { key, stop, index }: StopRow, what: Change): void {
    if (!stopEdit) return void sendAlone(what, alert);
    stopEdit.start({
      name: stop.name ?? '',
      day: number,
      dayId: day!.id,
      rowKey: key,
      stop,
      index,
      ...what,
    });
  }

  function fix(alert: TimingAlert, row: StopRow): void {
    if (alert.fix?.kind !== 'reorder') return setAsked({ alert, row });
    // A stop reached before it opens has to come later in the day; for other issues it goes
    // earlier.
    change(alert, row, {
      kind: 'reorder',
      direction: alert.issue === 'arrives_before_opening' ? 'later' : 'earlier',
      // False means that no better order was found. The note says so at the alert, and `stopEdit`
      // takes the same answer as a change that wasn't made.
      async send() {
        const isReordered = await stopMoves.fitHours(day!.id);
        note(alert, isReordered ? undefined : 'reorder_none');
        return isReordered;
      },
    });
  }

  /** The fix of the first of the alerts that has one. */
  function fixOf(alerts: TimingAlert[], row: StopRow): AlertFix | null {
    const alert = alerts.find((one) => fixLabel(one, t, days));
    // A row that is dimmed, lifted, moved or slim is part of an edit, so it offers no fix
    // meanwhile.
    if (!alert || row.look !== 'plain') return null;
    // Only a row that the backend knows can be moved.
    if (alert.fix?.kind !== 'reorder' && !rowIdOf(row)) return null;
    const noted = notes[keptKey(alert)];
    return {
      title: fixLabel(alert, t, days)!,
      onPress: () => fix(alert, row),
      disabled: !!stopEdit?.busy || sending === keptKey(alert),
      note: noted && t(`timing_alert.${noted}`),
    };
  }

  // The row id is there whenever `asked` is set: only fixes other than a reorder set it, and
  // `fixOf` offers those only for rows with an id.
  const question: StopMoveQuestion | null = asked && {
    stop: { dayId: day.id, row: rowIdOf(asked.row)! },
    name: asked.alert.destination_name || asked.row.stop.name || '',
    day: number,
    days,
    canMove: fixCanMove(asked.alert),
    closed: asked.alert.issue === 'closed_on_day',
    reason: asked.alert.issue === 'date_fit' ? asked.alert.reason : null,
  };
  return {
    fixOf,
    sheet: {
      question,
      // Nothing else here clears `asked`, so confirming or keeping leaves the question in place
      // until the sheet calls this.
      onClose: () => setAsked(null),
      onConfirm: (request: StopMoveRequest) => asked && change(asked.alert, asked.row, request),
      onKeep: () => asked && void keptAlerts.keep(tripId, keptKey(asked.alert)),
    },
  };
}

const rowIdOf = ({ stop }: StopRow) => stop.trip_day_destination_id ?? null;
