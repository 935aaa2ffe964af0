import { seriesByKey } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';
import { announcer } from '@/trips/edits/announcer';

import type { AlarmOverride } from './alarm.types';
import { alarmTokenOf } from './alarmIds';

interface DayAlarmSettings {
  /** What the traveller chose for this day. Absent: as for every day. */
  enabled?: boolean;
  overrides: AlarmOverride[];
}

/** What the traveller decided about the alarms of a trip. */
export interface TripAlarmSettings {
  /** For every day that has no choice of its own. */
  autoEnabled: boolean;
  /** By the number of the day, from 1. */
  days: Record<string, DayAlarmSettings>;
}

const isOverride = (value: unknown): value is AlarmOverride => {
  const { id, minutes, took = {} } = (value ?? {}) as Partial<AlarmOverride>;
  const isTime = minutes === null || Number.isFinite(minutes);
  return typeof id === 'string' && isTime && Object.values(took ?? {}).every(Number.isFinite);
};

const readDay = (value: unknown): DayAlarmSettings => {
  const { enabled, overrides } = (value ?? {}) as Partial<DayAlarmSettings>;
  const own = Array.isArray(overrides) ? overrides.filter(isOverride) : [];
  return { ...(typeof enabled === 'boolean' && { enabled }), overrides: own };
};

const stored = storedFamily<TripAlarmSettings>({
  key: 'day_alarm_settings:',
  read(value) {
    const { autoEnabled, days } = (value ?? {}) as Partial<TripAlarmSettings>;
    const listed = days && typeof days === 'object' && !Array.isArray(days) ? days : {};
    return {
      autoEnabled: autoEnabled !== false,
      days: Object.fromEntries(Object.entries(listed).map(([day, own]) => [day, readDay(own)])),
    };
  },
});

const read = async (tripId: number): Promise<TripAlarmSettings> =>
  (await stored.get(String(tripId))) ?? { autoEnabled: true, days: {} };

/** Hears the id of a trip. */
const changes = announcer<number>('Alarms');
const inTurn = seriesByKey();
const change = (tripId: number, edit: (settings: TripAlarmSettings) => TripAlarmSettings) =>
  inTurn(String(tripId), async () => {
    await stored.set(String(tripId), edit(await read(tripId)));
    changes.tell(tripId);
  });

const changeDay = (
  tripId: number,
  dayIndex: number,
  edit: (day: DayAlarmSettings) => DayAlarmSettings,
): Promise<void> =>
  change(tripId, (settings) => {
    const days = { ...settings.days, [dayIndex]: edit(readDay(settings.days[dayIndex])) };
    return { ...settings, days };
  });

/** Who switches every day off means those as well that were switched on by hand. */
const withoutOwnOn = (days: TripAlarmSettings['days']): TripAlarmSettings['days'] =>
  Object.fromEntries(
    Object.entries(days).map(([day, { enabled, overrides }]) => [
      day,
      { ...(enabled === false && { enabled }), overrides },
    ]),
  );

export const alarmSettings = {
  onChange: changes.listen,
  /** Of one day. */
  async ofDay(tripId: number, dayIndex: number) {
    const { autoEnabled, days } = await read(tripId);
    const { enabled = autoEnabled, overrides } = readDay(days[dayIndex]);
    return { autoEnabled, enabled, overrides };
  },
  setAuto: (tripId: number, autoEnabled: boolean): Promise<void> =>
    change(tripId, ({ days }) => ({ autoEnabled, days: autoEnabled ? days : withoutOwnOn(days) })),
  setDayEnabled: (tripId: number, dayIndex: number, enabled: boolean): Promise<void> =>
    changeDay(tripId, dayIndex, (day) => ({ ...day, enabled })),
  edit: (
    tripId: number,
    dayIndex: number,
    edit: (overrides: AlarmOverride[]) => AlarmOverride[],
  ): Promise<void> =>
    changeDay(tripId, dayIndex, (day) => ({ ...day, overrides: edit(day.overrides) })),
  /** A place that waited is known by another key now, and so are its alarms. */
  renameStop: (tripId: number, from: string, to: string): Promise<void> =>
    change(tripId, (settings) => {
      const [before, after] = [from, to].map((key) => `:${alarmTokenOf(key)}:`);
      return JSON.parse(JSON.stringify(settings).replaceAll(before, after)) as TripAlarmSettings;
    }),
  forget: (tripId: number): Promise<void> =>
    inTurn(String(tripId), () => stored.remove(String(tripId))),
};
