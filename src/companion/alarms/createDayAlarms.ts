import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';

import type { DayAlarm } from './alarm.types';
import { previewAlarmEdit } from './alarmConflicts';
import { alarmSettings } from './alarmSettings';
import type { DayAlarmActions, DayAlarmsOf, DayAlarmsSnapshot } from './dayAlarms.types';
import {
  defaultAddMinutes,
  editContextFor,
  EMPTY_DAY_ALARMS,
  loadDayAlarms,
  minutesThere,
} from './dayAlarmsSnapshot';
import { startDirections } from './directions';
import { directionsTargetFor } from './directionsTarget';
import { onSavedDaysChange } from './onSavedDaysChange';
import { rearmAlarms } from './rearm';

/** The alarms of one day for whoever shows them, and what can be done to them. */
export function createDayAlarms(of: DayAlarmsOf) {
  const store = createStateStore<DayAlarmsSnapshot & { loading: boolean }>(
    { ...EMPTY_DAY_ALARMS, loading: true },
    { name: 'DayAlarms' },
  );
  const loads = latest();
  let shown = Promise.resolve();
  let stopWaiting = () => {};

  async function load(): Promise<void> {
    const isCurrent = loads.begin();
    const day = await loadDayAlarms(of).catch((error) => {
      console.warn('[Alarms] could not load the day:', error);
      return EMPTY_DAY_ALARMS;
    });
    if (!isCurrent()) return;
    store.replaceState({ ...day, loading: false });
    // An alarm that has rung is no longer the next one.
    const next = of.isToday && day.alarms.find(({ immediate }) => !immediate);
    stopWaiting();
    if (next) stopWaiting = clock.after(next.fireAt - clock.now() + 1000, refresh);
  }
  const refresh = () => void (shown = load());

  /** Every change of the settings is followed by a look at the day. */
  async function change(write: (dayIndex: number) => Promise<void>): Promise<void> {
    const { plan } = store.getState();
    if (!plan) return;
    await write(plan.dayIndex);
    await Promise.all([
      shown,
      rearmAlarms({ tripId: of.tripId, ask: true }).catch((error) =>
        console.warn('[Alarms] re-arm after edit failed:', error),
      ),
    ]);
  }

  const target = (alarm: DayAlarm) => {
    const { plan } = store.getState();
    return plan && directionsTargetFor(plan, alarm);
  };
  const timeThere = () => {
    const { plan } = store.getState();
    return of.isToday && plan ? minutesThere(plan) : undefined;
  };
  const preview: DayAlarmActions['preview'] = (alarm, toMinutes, { cascade = true } = {}) => {
    const { plan, alarms } = store.getState();
    return plan
      ? previewAlarmEdit(editContextFor(plan, alarms), alarm, toMinutes, cascade)
      : { shifts: [{ alarm, fromMinutes: alarm.fireAtMinutes, toMinutes }], conflicts: [] };
  };
  const edit = (id: string, minutes: number | null) =>
    change((day) => alarmSettings.edit(of.tripId, day, [{ override: { id, minutes } }]));

  const actions: DayAlarmActions = {
    setEnabled: (on) => change((day) => alarmSettings.setDayEnabled(of.tripId, day, on)),
    setAutoEnabled: (on) => change(() => alarmSettings.setAuto(of.tripId, on)),
    preview,
    move: (alarm, toMinutes, options) =>
      change((day) => {
        const edits = preview(alarm, toMinutes, options).shifts.map((shift) => ({
          override: { id: shift.alarm.id, minutes: shift.toMinutes },
          suggestedMinutes: shift.alarm.suggestedMinutes,
        }));
        return alarmSettings.edit(of.tripId, day, edits);
      }),
    restore: (alarm) => actions.move(alarm, alarm.suggestedMinutes),
    remove: ({ id }) => edit(id, null),
    add: (candidate, minutes) =>
      edit(candidate.alarmId, minutes ?? defaultAddMinutes(candidate, timeThere())),
    isAhead: (minutes) => minutes > (timeThere() ?? -1),
    hasDirections: (alarm) => !!target(alarm),
    startDirections(alarm) {
      const to = target(alarm);
      if (to) startDirections(to);
    },
  };

  return {
    store,
    actions,
    watch(): () => void {
      refresh();
      const stop = [
        appState.onChange((active) => active && refresh()),
        alarmSettings.onChange((tripId) => void (tripId === of.tripId && refresh())),
        onSavedDaysChange(refresh),
      ];
      return () => {
        loads.cancel();
        [...stop, stopWaiting].forEach((end) => end());
      };
    },
  };
}
