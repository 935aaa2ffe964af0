import { formatDistance, formatDuration } from '@/core/texts/format';
import { getCurrentLocale } from '@/core/texts/texts';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import type { DayAlarm } from '../alarms/alarm.types';
import { alarmHeadline, conflictMessage } from '../alarms/alarmWords';
import { DEFAULT_DEPART_LEAD_MINUTES } from '../alarms/buildDayAlarms';
import type { DayAlarmsSnapshot } from '../alarms/dayAlarms.types';
import { dayAlarmTexts } from '../alarms/dayAlarmTexts';
import type { LegProgress, LegWay } from './legProgress';
import { legTexts } from './legTexts';

const { t } = legTexts;

/** From here on the traveller counts as under way. */
const ON_THE_WAY = 0.1;

/** "12 min left · 850 m / 2.1 km" */
export function legLine({ secondsLeft, metresLeft, metresTotal }: LegProgress): string {
  const locale = getCurrentLocale();
  const [left, total] = [metresLeft, metresTotal].map((metres) => formatDistance(locale, metres));
  return t('liveActivity.leg_line', { eta: formatDuration(locale, secondsLeft), left, total });
}

type Alarms = Pick<DayAlarmsSnapshot, 'alarms' | 'enabled' | 'conflicts'>;

/** When to leave for the leg, and once the traveller is on the way, when to go on from its end. */
export function legAlarmLine(
  { alarms, enabled }: Alarms,
  { origin, destination }: LegWay,
  /** Those of the leg's end and of the stops after it. */
  stopKeys: string[],
  { fraction }: LegProgress,
  now: number,
): string | null {
  if (!enabled) return null;
  const lineFor = (stopKey: string, name: string) => {
    const alarm = alarms.find((one: DayAlarm) => one.kind === 'depart' && one.stopKey === stopKey);
    if (!alarm) return null;
    const { fireAt, fireAtMinutes, context } = alarm;
    const leaveBy = context.departByMinutes ?? fireAtMinutes + DEFAULT_DEPART_LEAD_MINUTES;
    const isAhead = fireAt + (leaveBy - fireAtMinutes) * 60_000 > now;
    return isAhead
      ? t('liveActivity.alarm_leave_by', { name, time: minutesToHHMM(leaveBy) })
      : null;
  };
  const toLeave = fraction < ON_THE_WAY ? lineFor(stopKeys[0], origin.name) : null;
  return toLeave ?? lineFor(stopKeys[1], destination.name);
}

/** The worst that is known of the stops ahead. */
export function legWarning({ alarms, conflicts }: Alarms, stopKeys: string[]): string | null {
  const closed = alarms.find(
    ({ kind, stopKey }) => kind === 'closed_today' && stopKeys.includes(stopKey),
  );
  if (closed) return alarmHeadline(closed, dayAlarmTexts.t);
  const ahead = [...conflicts.values()].filter(({ stopKey }) => stopKeys.includes(stopKey));
  const worst = (['closed', 'no_time', 'tight'] as const)
    .map((kind) => ahead.find((conflict) => conflict.kind === kind))
    .find(Boolean);
  return worst ? conflictMessage(worst, dayAlarmTexts.t) : null;
}
