import { weekdayKeyOf } from '@/trips/timing/calendarDate';
import { instantOn, minutesOn } from '@/trips/timing/moments';
import { hasKnownHours, stopOnDate } from '@/trips/timing/openHours';
import { reservationArrivalBounds } from '@/trips/timing/reservation';
import type { DayStop } from '@/trips/timing/timing.types';

import { isReserved, openVisit, reservedVisit } from '@/trips/timing/visits';
import type { AlarmConflict, AlarmEditContext, AlarmShift, DayAlarm } from './alarm.types';
import { DEFAULT_DEPART_LEAD_MINUTES } from './buildDayAlarms';

/** When alarms would fire, by their id, instead of when they do. */
type Proposed = ReadonlyMap<string, number>;

interface ChainLink {
  alarm: DayAlarm;
  stop: DayStop;
  /** Among the stops of the day. */
  position: number;
}

/** The leave-by alarms in the order in which the day goes. */
const chainOf = ({ stops, alarms }: AlarmEditContext): ChainLink[] =>
  alarms
    .filter(({ kind }) => kind === 'depart')
    .flatMap((alarm) => {
      const position = stops.findIndex(({ stopKey }) => stopKey === alarm.stopKey);
      return position < 0 ? [] : [{ alarm, stop: stops[position], position }];
    })
    .sort((a, b) => a.position - b.position);

type Trouble = Pick<AlarmConflict, 'kind' | 'closesAtMinutes' | 'isStart'>;

const trouble = (kind: Trouble['kind'], closesAtMinutes?: number): Trouble => ({
  kind,
  ...(closesAtMinutes !== undefined && { closesAtMinutes }),
});

/** What is wrong with an arrival, or when the visit starts. */
function visitAt(stop: DayStop, arrival: number): Trouble | number {
  const there = stopOnDate(stop, stop.date);
  const dayKey = weekdayKeyOf(stop.date);
  if (isReserved(there)) {
    const visit = reservedVisit(there, arrival, dayKey);
    if (visit.missed)
      return {
        ...trouble('reservation_missed', reservationArrivalBounds(there.reservation).latest),
        ...(there.reservation.windowEnd === undefined && { isStart: true }),
      };
    const { status, closesAtMinutes, visitStart } = visit;
    return status === 'closed' || status === 'tight'
      ? trouble(status, closesAtMinutes)
      : visitStart;
  }
  if (!hasKnownHours(there)) return arrival;
  const { status, closesAtMinutes, visitStart } = openVisit(there, arrival, dayKey);
  return status === 'closed' || status === 'tight' ? trouble(status, closesAtMinutes) : visitStart;
}

/** The leave-by alarms that bring the traveller to a stop at the wrong time, each with one reason. */
export function findAlarmConflicts(
  context: AlarmEditContext,
  proposed: Proposed = new Map(),
): AlarmConflict[] {
  const lead = context.departLeadMinutes ?? DEFAULT_DEPART_LEAD_MINUTES;
  const leaveBy = (alarm: DayAlarm) =>
    instantOn(alarm, (proposed.get(alarm.id) ?? alarm.fireAtMinutes) + lead);
  const chain = chainOf(context);
  return chain.flatMap(({ alarm, stop, position }, i) => {
    const arrivalMinutes = minutesOn(stop, leaveBy(alarm)) + (alarm.context.travelMinutes ?? 0);
    const visit = visitAt(stop, arrivalMinutes);
    const next = chain[i + 1];
    const leavesBefore =
      typeof visit === 'number' &&
      next?.position === position + 1 &&
      leaveBy(next.alarm) < instantOn(stop, visit);
    const found = typeof visit === 'number' ? leavesBefore && trouble('no_time') : visit;
    const { id: alarmId, stopKey, destinationId, destinationName } = alarm;
    const about = { alarmId, stopKey, destinationId, destinationName, arrivalMinutes };
    const written = stop.planned?.is_written && { isWritten: true as const };
    return found ? [{ ...about, ...written, ...found }] : [];
  });
}

/** The moves that go with moving one alarm: later ones move along, up to the next booking. */
export function cascadeShifts(
  context: AlarmEditContext,
  alarm: DayAlarm,
  toMinutes: number,
  cascade = true,
): AlarmShift[] {
  const by = toMinutes - alarm.fireAtMinutes;
  const first = { alarm, fromMinutes: alarm.fireAtMinutes, toMinutes };
  const chain = chainOf(context).map((link) => link.alarm);
  const own = chain.findIndex(({ id }) => id === alarm.id);
  if (!cascade || !by || own < 0) return [first];
  const later = chain.slice(own + 1);
  const booked = later.findIndex((one) => one.context.reservation);
  const moved = later.slice(0, booked < 0 ? undefined : booked).map((one) => ({
    alarm: one,
    fromMinutes: one.fireAtMinutes,
    toMinutes: one.fireAtMinutes + by,
  }));
  const isAhead = (shift: AlarmShift) =>
    instantOn(shift.alarm, shift.toMinutes) > (context.now ?? -Infinity);
  const isOnDay = ({ toMinutes: minutes }: AlarmShift) => minutes >= 0 && minutes < 1440;
  return [first, ...moved.filter((shift) => isOnDay(shift) && isAhead(shift))];
}

/** What moving an alarm does: all moves, its own conflict, and those that it makes elsewhere. */
export function previewAlarmEdit(
  context: AlarmEditContext,
  alarm: DayAlarm,
  toMinutes: number,
  cascade = true,
): { shifts: AlarmShift[]; conflicts: AlarmConflict[] } {
  const shifts = cascadeShifts(context, alarm, toMinutes, cascade);
  const before = new Map(findAlarmConflicts(context).map(({ alarmId, kind }) => [alarmId, kind]));
  const after = findAlarmConflicts(
    context,
    new Map(shifts.map((shift) => [shift.alarm.id, shift.toMinutes])),
  );
  const conflicts = after.filter(
    ({ alarmId, kind }) => alarmId === alarm.id || before.get(alarmId) !== kind,
  );
  return { shifts, conflicts };
}
