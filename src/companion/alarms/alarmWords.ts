import type { TextParameters } from '@/core/texts/texts';
import type { ReservedTime } from '@/trips/timing/timing.types';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import type { AlarmConflict, DayAlarm } from './alarm.types';
import type { dayAlarmTexts } from './dayAlarmTexts';

export type AlarmWords = (
  key: keyof typeof dayAlarmTexts.rows,
  parameters?: TextParameters,
) => string;

const written = (minutes: number | undefined) =>
  minutes === undefined ? '' : minutesToHHMM(minutes);

/** "Dining 19:30" */
export function reservationPhrase(reservation: ReservedTime, t: AlarmWords): string {
  const { kind, startMinutes, windowStart, windowEnd } = reservation;
  const time = written(startMinutes ?? windowStart);
  const window = { start: written(windowStart), end: written(windowEnd) };
  if (startMinutes !== undefined && kind === 'show')
    return windowEnd === undefined
      ? t('day_alarms.reservation_show', { time })
      : t('day_alarms.reservation_show_redeem', { time, end: window.end });
  if (startMinutes !== undefined && kind === 'dining')
    return t('day_alarms.reservation_dining', { time });
  if (windowStart === undefined || windowEnd === undefined)
    return t('day_alarms.reservation_at', { time });
  if (kind === 'lightning_lane' || kind === 'virtual_queue')
    return t(`day_alarms.reservation_${kind}`, window);
  return t('day_alarms.reservation_window', window);
}

export function alarmHeadline(alarm: DayAlarm, t: AlarmWords, isToday = true): string {
  const { kind, destinationName: name, context, fireAtMinutes } = alarm;
  if (kind === 'depart')
    return t('day_alarms.leave_by', {
      time: written(context.departByMinutes ?? fireAtMinutes),
      name,
    });
  if (kind === 'closing')
    return t('day_alarms.closes_at', {
      name,
      time: written(context.closesAtMinutes ?? fireAtMinutes),
    });
  if (context.isWritten)
    return t(isToday ? 'day_alarms.may_be_closed' : 'day_alarms.may_be_closed_tomorrow', { name });
  return t(isToday ? 'day_alarms.closed_today' : 'day_alarms.closed_tomorrow', { name });
}

/** Why there is this alarm: "Dining 19:30 · leave by 19:10 · 20 min to get there". */
export function alarmReason({ kind, context }: DayAlarm, t: AlarmWords): string {
  const { reservation, wayMinutes, isWayUnknown, closesAtMinutes, departByMinutes, from, isDrive } =
    context;
  const travel = wayMinutes === undefined || isWayUnknown ? null : wayMinutes;
  if (kind === 'closed_today')
    return t(context.isWritten ? 'day_alarms.reason_may_be_closed' : 'day_alarms.reason_closed');
  const parts =
    kind === 'depart'
      ? [
          reservation && reservationPhrase(reservation, t),
          departByMinutes !== undefined &&
            t('day_alarms.reason_leave', { time: written(departByMinutes) }),
          travel !== null &&
            (from
              ? t(`day_alarms.${isDrive ? 'reason_by_car' : 'reason_drive_from'}`, { travel, from })
              : t('day_alarms.reason_drive', { travel })),
          closesAtMinutes !== undefined &&
            t('day_alarms.reason_closes', { time: written(closesAtMinutes) }),
        ]
      : [
          t('day_alarms.reason_closing'),
          travel !== null &&
            t(`day_alarms.${from ? 'reason_drive_from' : 'reason_away'}`, { travel, from }),
        ];
  return parts.filter(Boolean).join(' · ');
}

/** A sentence for the traveller who is moving an alarm. */
export function conflictMessage(conflict: AlarmConflict, t: AlarmWords): string {
  const { kind, destinationName: name, arrivalMinutes, closesAtMinutes } = conflict;
  const until = closesAtMinutes ?? arrivalMinutes;
  const told = { name, arrive: written(arrivalMinutes), time: written(until) };
  switch (kind) {
    case 'reservation_missed':
      return t(
        `day_alarms.${conflict.isStart ? 'conflict_too_late' : 'conflict_reservation_missed'}`,
        told,
      );
    case 'closed':
      return closesAtMinutes === undefined
        ? t(`day_alarms.${conflict.isWritten ? 'may_be_closed' : 'conflict_closed_all_day'}`, {
            name,
          })
        : t('day_alarms.conflict_closed', told);
    case 'tight':
      return t('day_alarms.conflict_tight', {
        ...told,
        left: Math.max(0, Math.round(until - arrivalMinutes)),
      });
    case 'no_time':
      return t('day_alarms.conflict_no_time', told);
  }
}

/** The same in a few words, for the row of an alarm. */
export function conflictReason(conflict: AlarmConflict, t: AlarmWords): string {
  const { kind, arrivalMinutes, closesAtMinutes } = conflict;
  const arrive = written(arrivalMinutes);
  const time = written(closesAtMinutes ?? arrivalMinutes);
  if (kind === 'no_time') return t('day_alarms.conflict_row_no_time', { arrive });
  if (kind === 'reservation_missed')
    return t(
      `day_alarms.${conflict.isStart ? 'conflict_row_too_late' : 'conflict_row_reservation_missed'}`,
      { arrive, time },
    );
  if (closesAtMinutes === undefined)
    return t(
      `day_alarms.${conflict.isWritten ? 'reason_may_be_closed' : 'conflict_row_closed_all_day'}`,
    );
  return t('day_alarms.conflict_row', { arrive, time });
}

/** The offer to move later alarms along. */
export function cascadeLabel(count: number, deltaMinutes: number, t: AlarmWords): string {
  const delta = `${deltaMinutes > 0 ? '+' : '−'}${Math.abs(Math.round(deltaMinutes))}`;
  return count === 1
    ? t('day_alarms.shift_later_one', { delta })
    : t('day_alarms.shift_later', { count, delta });
}
