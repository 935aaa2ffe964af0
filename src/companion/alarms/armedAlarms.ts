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

/** The ids of armed alarms by their trip. */
async function armedByTrip(): Promise<Map<number, string[]>> {
  const armed = new Map<number, string[]>();
  for (const id of await notices.scheduled()) {
    const tripId = parseDayAlarmId(id)?.tripId;
    if (tripId !== undefined) armed.set(tripId, [...(armed.get(tripId) ?? []), id]);
  }
  return armed;
}

const cancelOf = async (tripId: number): Promise<void> =>
  void (await Promise.all(((await armedByTrip()).get(tripId) ?? []).map(notices.cancel)));

async function schedule(plan: OfflineDayPlan, alarm: DayAlarm): Promise<void> {
  const { id, immediate, fireAt } = alarm;
  const day = `${plan.tripId}:${plan.dayIndex}`;
  const before = immediate ? ((await told.get(day)) ?? []) : [];
  if (before.includes(id)) return;
  const { data, ...words } = alarmNotice(plan, alarm, dayAlarmTexts.t);
  await notices.schedule({
    id,
    ...words,
    data: { ...data },
    channel: ALARM_CHANNEL,
    ...(!immediate && { at: fireAt }),
    ...(data.target && { buttons: BUTTONS }),
  });
  if (immediate) await told.set(day, [...before, id]);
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
      await cancelOf(tripId);
      const all = days.flatMap(({ plan, alarms }) => alarms.map((alarm) => ({ plan, alarm })));
      if (!all.length || !(await notices.allowed({ ask }))) return;
      await prepareAlarmChannel();
      const title = dayAlarmTexts.t('day_alarms.directions');
      await notices.buttons(BUTTONS, [{ id: DIRECTIONS_BUTTON, title }]);
      for (const { plan, alarm } of all)
        await schedule(plan, alarm).catch((error) =>
          console.warn('[Alarms] could not arm', alarm.id, error),
        );
    }),

  /** The trips that have alarms to ring. */
  trips: async (): Promise<number[]> => [...(await armedByTrip()).keys()],

  cancelAll: (): Promise<void> =>
    inTurn(
      async () =>
        void (await Promise.all([...(await armedByTrip()).values()].flat().map(notices.cancel))),
    ),

  /** Of a trip that is gone. */
  forget: (tripId: number): Promise<void> =>
    inTurn(async () => {
      await cancelOf(tripId);
      const days = (await told.names()).filter((name) => name.startsWith(`${tripId}:`));
      await Promise.all(days.map(told.remove));
    }),
};
