import { type ArmedNotice, cancelNotices, replaceNotices } from '@/core/push/armedNotices';
import { series } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';
import { notices } from '@/platform/notices/notices';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { DayAlarm } from './alarm.types';
import { parseDayAlarmId } from './alarmIds';
import { ALARM_CHANNEL, prepareAlarmChannel } from './alarmChannel';
import { alarmNotice } from './alarmNotice';
import { dayAlarmTexts } from './dayAlarmTexts';

const DIRECTIONS_BUTTON = 'directions';
const BUTTONS = 'day_alarm';

/** The notices that came at once, by trip and day: one of each is enough. */
const told = storedFamily<string[]>({
  key: 'day_alarms_delivered:',
  read: (ids) => (Array.isArray(ids) ? ids.filter((id) => typeof id === 'string') : null),
});

const inTurn = series();

const isOf = (tripId: number) => (id: string) => parseDayAlarmId(id)?.tripId === tripId;

function noticeOf(plan: OfflineDayPlan, alarm: DayAlarm): ArmedNotice {
  const { data, ...words } = alarmNotice(plan, alarm, dayAlarmTexts.t);
  return {
    id: alarm.id,
    ...words,
    data: { ...data },
    channel: ALARM_CHANNEL,
    at: alarm.fireAt,
    ...(data.target && { buttons: BUTTONS }),
  };
}

async function tellNow(plan: OfflineDayPlan, alarm: DayAlarm): Promise<void> {
  const day = `${plan.tripId}:${plan.dayIndex}`;
  const before = (await told.get(day)) ?? [];
  if (before.includes(alarm.id)) return;
  await notices.schedule({ ...noticeOf(plan, alarm), at: undefined });
  await told.set(day, [...before, alarm.id]);
}

export interface AlarmsOfDay {
  plan: OfflineDayPlan;
  alarms: DayAlarm[];
}

/** The alarms that the phone rings by itself, also while the app is closed. */
export const armedAlarms = {
  /** Puts these in the place of all that was armed for the trip. */
  arm: (tripId: number, days: AlarmsOfDay[], { ask = false } = {}): Promise<void> =>
    inTurn(async () => {
      const all = days.flatMap(({ plan, alarms }) => alarms.map((alarm) => ({ plan, alarm })));
      if (!all.length || !(await notices.allowed({ ask }))) return cancelNotices(isOf(tripId));
      await prepareAlarmChannel();
      const title = dayAlarmTexts.t('day_alarms.directions');
      await notices.buttons(BUTTONS, [{ id: DIRECTIONS_BUTTON, title }]);
      const ahead = all.filter(({ alarm }) => !alarm.immediate);
      await replaceNotices(
        isOf(tripId),
        ahead.map(({ plan, alarm }) => noticeOf(plan, alarm)),
      );
      for (const { plan, alarm } of all)
        if (alarm.immediate)
          await tellNow(plan, alarm).catch((error) =>
            console.warn('[Alarms] could not tell', alarm.id, error),
          );
    }),

  /** The trips that have alarms to ring. */
  trips: async (): Promise<number[]> => [
    ...new Set((await notices.scheduled()).flatMap((id) => parseDayAlarmId(id)?.tripId ?? [])),
  ],

  cancelAll: (): Promise<void> => inTurn(() => cancelNotices((id) => parseDayAlarmId(id) !== null)),

  /** Of a trip that is gone. */
  forget: (tripId: number): Promise<void> =>
    inTurn(async () => {
      await cancelNotices(isOf(tripId));
      const days = (await told.names()).filter((name) => name.startsWith(`${tripId}:`));
      await Promise.all(days.map(told.remove));
    }),
};
