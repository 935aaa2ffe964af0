import { answerNotices } from '@/core/push/answerNotices';
import { onLocaleChange } from '@/core/texts/texts';
import { appState } from '@/platform/appState';
import { clock } from '@/platform/clock';
import { tripCache } from '@/trips/copies/tripCache';

import { ALARM_NOTICE, type AlarmNoticeData } from './alarms/alarmNotice';
import { alarmSettings } from './alarms/alarmSettings';
import { DIRECTIONS_BUTTON } from './alarms/armedAlarms';
import { openAlarmStop, startDirections } from './alarms/directions';
import { onSavedDaysChange } from './alarms/onSavedDaysChange';
import { rearmTodayAlarms } from './alarms/rearm';
import { departureAlerts } from './departures/departureAlerts';
import { DEPARTURE_NOTICE } from './departures/departureStops';
import { cancelAllPortAlarms, PORT_NOTICE } from './port/portAlarms';

export const REARM_INTERVAL_MS = 15 * 60 * 1000;

const rearm = () =>
  void rearmTodayAlarms().catch((error) => console.warn('[Alarms] re-arm failed:', error));

/** No trip is left on the phone: the traveller signs out, or somebody else signs in. */
function endAll(): void {
  rearm();
  Promise.all([alarmSettings.forgetAll(), departureAlerts.stop(), cancelAllPortAlarms()]).catch((error) =>
    console.warn('[Alarms] Something of the former trips stays:', error),
  );
}

/** Keeps what rings in step with the plan of today, for the life of the app. */
export function followToday(): void {
  answerNotices(ALARM_NOTICE, (data, button) => {
    const { target } = data as unknown as AlarmNoticeData;
    if (!target) return;
    if (button === DIRECTIONS_BUTTON) void startDirections(target);
    else openAlarmStop(target);
  });
  answerNotices(DEPARTURE_NOTICE, () => undefined);
  answerNotices(PORT_NOTICE, () => undefined);
  tripCache.onChange((trip) => trip === null && endAll());
  onSavedDaysChange(rearm);
  onLocaleChange(rearm);
  appState.onChange((active) => active && rearm());
  clock.every(REARM_INTERVAL_MS, rearm);
  rearm();
}
