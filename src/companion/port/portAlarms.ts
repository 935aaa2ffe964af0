/*
 * Arms and cancels the notices that call a traveller back to the ship, and stores for which trips
 * they are switched off. Every change passes through one queue, so that arming, switching and
 * cancelling can't overlap. Notices are found again by the trip number inside their id, which lets
 * one trip be replaced without touching another.
 */
import { type ArmedNotice, cancelNotices, replaceNotices } from '@/core/push/armedNotices';
import { series } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';
import { notices } from '@/platform/notices/notices';

import { ALARM_CHANNEL, prepareAlarmChannel } from '../alarms/alarmChannel';
import { type PortAlarm, tripOfPortAlarm } from './portTimes';
import { portTexts } from './portTexts';

export const PORT_NOTICE = 'port_alarm';

/** The trips whose traveller wants none. */
const off = storedFamily<1>({
  key: 'port_alarms_off:',
  // Only the choice "off" is stored. Anything but 1 reads as null, and null means the alarms are
  // on.
  read: (value) => (value === 1 ? value : null),
});

/**
 * Shared by all trips. Arming awaits several steps, and without the queue a cancel called
 * meanwhile could finish first and leave alarms behind.
 */
const inTurn = series();

/**
 * Compares the parsed number and not the start of the text, so trip 4 doesn't match the notices of
 * trip 42.
 */
const isOf = (tripId: number) => (id: string) => tripOfPortAlarm(id) === tripId;

function noticeOf(tripId: number, alarm: PortAlarm): ArmedNotice {
  const { id, port, allAboard: time, minutesBefore: minutes, dayIndex, fireAt } = alarm;
  const { t } = portTexts;
  return {
    id,
    title: t('agency_tools.port.alarm_title', { minutes }),
    body: port
      ? t('agency_tools.port.alarm_body_port', { time, port })
      : t('agency_tools.port.alarm_body', { time }),
    data: { type: PORT_NOTICE, tripId, dayIndex, alarmId: id, ringsAt: fireAt },
    channel: ALARM_CHANNEL,
    at: fireAt,
  };
}

/**
 * A failed read counts as switched on, like a trip without an entry.
 */
export const portAlarmsEnabled = async (tripId: number): Promise<boolean> =>
  (await off.get(String(tripId)).catch(() => null)) === null;

/**
 * Stores the choice and leaves armed notices alone; the caller has to cancel or arm afterwards.
 */
export const setPortAlarmsEnabled = (tripId: number, on: boolean): Promise<void> =>
  inTurn(() => (on ? off.remove(String(tripId)) : off.set(String(tripId), 1)));

export const cancelPortAlarms = (tripId: number): Promise<void> =>
  inTurn(() => cancelNotices(isOf(tripId)));

/**
 * Takes the port alarms of all trips and spares notices of other kinds. The stored choices stay.
 */
export const cancelAllPortAlarms = (): Promise<void> =>
  inTurn(() => cancelNotices((id) => tripOfPortAlarm(id) !== null));

/** Puts these in the place of all that was armed for the trip, as far as they are wanted and allowed. */
export const armPortAlarms = (tripId: number, alarms: PortAlarm[]): Promise<void> =>
  inTurn(async () => {
    const isWanted = alarms.length > 0 && (await portAlarmsEnabled(tripId));
    // Not arming still means clearing: old notices of the trip go when the list is empty, the
    // switch is off or notices aren't allowed.
    if (!isWanted || !(await notices.allowed())) return cancelNotices(isOf(tripId));
    await prepareAlarmChannel();
    await replaceNotices(
      isOf(tripId),
      alarms.map((alarm) => noticeOf(tripId, alarm)),
    );
  });
