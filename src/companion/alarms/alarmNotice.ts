import type { OfflineDayPlan } from '@/trips/timing/timing.types';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import type { DayAlarm } from './alarm.types';
import { type AlarmWords, reservationPhrase } from './alarmWords';
import { directionsTargetFor, type DirectionsTarget } from './directionsTarget';

export const ALARM_NOTICE = 'day_alarm';

/** What the notice of an alarm carries. Armed notices outlive an update of the app: its form stays. */
export interface AlarmNoticeData {
  type: typeof ALARM_NOTICE;
  kind: DayAlarm['kind'];
  tripId: number;
  dayIndex: number;
  stopKey: string;
  destinationId: number | null;
  alarmId: string;
  ringsAt?: number;
  target?: DirectionsTarget;
}

function wordsOf(alarm: DayAlarm, t: AlarmWords): { title: string; body: string } {
  const { kind, destinationName: name, context, fireAtMinutes } = alarm;
  const { departByMinutes, closesAtMinutes, wayMinutes: travel, reservation, from } = context;
  if (kind === 'closed_today' && context.isWritten)
    return {
      title: t('day_alarms.may_be_closed', { name }),
      body: t('day_alarms.may_be_closed_body'),
    };
  if (kind === 'closed_today')
    return {
      title: t('day_alarms.closed_today_title', { name }),
      body: t('day_alarms.closed_today_body', { name }),
    };
  const unknownWay = context.isWayUnknown && t('day_alarms.leave_body_unknown_way', { name });
  if (kind === 'closing') {
    const closes = minutesToHHMM(closesAtMinutes ?? fireAtMinutes);
    const way = from ? 'closing_body_from' : 'closing_body';
    return {
      title: t('day_alarms.closing_title', { name, time: closes }),
      body: unknownWay || t(`day_alarms.${way}`, { travel, from }),
    };
  }
  const title = t('day_alarms.leave_by_title', {
    time: minutesToHHMM(departByMinutes ?? fireAtMinutes),
  });
  const booking = reservation && reservationPhrase(reservation, t);
  if (unknownWay) return { title, body: booking ? `${booking} · ${unknownWay}` : unknownWay };
  if (booking) {
    const told = { name, travel, reservation: booking, from };
    const key = from ? 'leave_body_reservation_from' : 'leave_body_reservation';
    return { title, body: t(`day_alarms.${key}`, told) };
  }
  if (closesAtMinutes !== undefined) {
    const closes = minutesToHHMM(closesAtMinutes);
    return { title, body: t('day_alarms.leave_body', { name, travel, closes }) };
  }
  if (!from) return { title, body: t('day_alarms.leave_body_no_close', { name, travel }) };
  const way = context.isDrive ? 'leave_body_by_car' : 'leave_body_from';
  return { title, body: t(`day_alarms.${way}`, { name, travel, from }) };
}

/** What the phone shows when an alarm rings. */
export function alarmNotice(plan: OfflineDayPlan, alarm: DayAlarm, t: AlarmWords) {
  const { id: alarmId, kind, stopKey, destinationId, fireAt: ringsAt } = alarm;
  const target = kind === 'closed_today' ? null : directionsTargetFor(plan, alarm);
  const data: AlarmNoticeData = {
    type: ALARM_NOTICE,
    kind,
    tripId: plan.tripId,
    dayIndex: plan.dayIndex,
    stopKey,
    destinationId,
    alarmId,
    ringsAt,
    ...(target && { target }),
  };
  return { ...wordsOf(alarm, t), data };
}
