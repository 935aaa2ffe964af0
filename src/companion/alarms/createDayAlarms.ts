import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { instantOn } from '@/trips/timing/moments';
import type { PlaceDay } from '@/trips/timing/timing.types';

import type { AlarmOverride, DayAlarm } from './alarm.types';
import { previewAlarmEdit } from './alarmConflicts';
import { withChoice, withMove, withRestored } from './alarmOverrides';
import { alarmSettings } from './alarmSettings';
import type { DayAlarmActions, DayAlarmsOf, DayAlarmsSnapshot } from './dayAlarms.types';
import { EMPTY_DAY_ALARMS, loadDayAlarms, minutesToAdd } from './dayAlarmsSnapshot';
import { startDirections } from './directions';
import { directionsTargetFor } from './directionsTarget';
import { onSavedDaysChange } from './onSavedDaysChange';
import { rearmAlarms } from './rearm';

/** When an alarm has rung, its stop begins, or one that was moved can no longer go back. */
const nextChange = ({ alarms, due }: DayAlarmsSnapshot): number =>
  Math.min(
    due?.begins ?? Infinity,
    ...alarms
      .filter(({ immediate }) => !immediate)
      .flatMap((alarm) => [alarm.fireAt, instantOn(alarm, alarm.suggestedMinutes)])
      .filter((at) => at > clock.now()),
  );

const isAhead = (alarm: PlaceDay, minutes: number): boolean =>
  instantOn(alarm, minutes) > clock.now();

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
    const next = of.isToday ? nextChange(day) : Infinity;
    stopWaiting();
    if (Number.isFinite(next)) stopWaiting = clock.after(next - clock.now() + 1000, refresh);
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
  const preview: DayAlarmActions['preview'] = (alarm, toMinutes, { cascade = true } = {}) => {
    const { plan, alarms } = store.getState();
    return plan
      ? previewAlarmEdit({ stops: plan.stops, alarms, now: clock.now() }, alarm, toMinutes, cascade)
      : { shifts: [{ alarm, fromMinutes: alarm.fireAtMinutes, toMinutes }], conflicts: [] };
  };
  const edit = (next: (overrides: AlarmOverride[]) => AlarmOverride[]) =>
    change((day) => alarmSettings.edit(of.tripId, day, next));

  const actions: DayAlarmActions = {
    setEnabled: (on) => change((day) => alarmSettings.setDayEnabled(of.tripId, day, on)),
    setAutoEnabled: (on) => change(() => alarmSettings.setAuto(of.tripId, on)),
    preview,
    async move(alarm, toMinutes, options) {
      const { shifts } = preview(alarm, toMinutes, options);
      await edit((own) => withMove(own, shifts));
    },
    async restore(alarm) {
      if (!isAhead(alarm, alarm.suggestedMinutes)) return;
      const { alarms } = store.getState();
      await edit((own) => withRestored(own, alarm, alarms, isAhead));
    },
    remove: ({ id }) => edit((own) => withChoice(own, { id, minutes: null })),
    async add(candidate, chosen) {
      const minutes = chosen ?? minutesToAdd(candidate, clock.now());
      if (minutes !== null)
        await edit((own) => withChoice(own, { id: candidate.alarmId, minutes }));
    },
    isAhead,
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
