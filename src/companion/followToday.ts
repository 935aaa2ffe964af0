import { answerNotices } from '@/core/push/answerNotices';
import { isPhoneBorrowed } from '@/core/session/offlineDataOwner';
import { session } from '@/core/session/session';
import { onLocaleChange } from '@/core/texts/texts';
import { settleAll } from '@/core/tools/settleAll';
import { router } from '@/core/ui/router';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import type { NoticeData } from '@/platform/notices/notices.types';
import type { TripRef } from '@/records/tripAddress';
import type { User } from '@/records/user';
import { tripCache } from '@/trips/copies/tripCache';
import { type ChangedStops, changedStops } from '@/trips/edits/editNews';

import { ALARM_NOTICE, type AlarmNoticeData } from './alarms/alarmNotice';
import { alarmSettings } from './alarms/alarmSettings';
import { armedAlarms } from './alarms/armedAlarms';
import { startDirections } from './alarms/directions';
import { callOffWhenThere } from './alarms/callOff';
import { onSavedDaysChange } from './alarms/onSavedDaysChange';
import { clearPastCalls, isPast } from './alarms/pastCalls';
import { alarmsOfToday, rearmAlarms } from './alarms/rearm';
import { departureAlerts } from './departures/departureAlerts';
import { DEPARTURE_NOTICE } from './departures/departureStops';
import { liveLeg } from './leg/liveLeg';
import { armSavedPortAlarms } from './port/armSavedPortAlarms';
import { cancelAllPortAlarms, PORT_NOTICE } from './port/portAlarms';
import { showOnWatch } from './watch/showOnWatch';

export const REARM_INTERVAL_MS = 15 * 60 * 1000;

const warnOf = (what: string, work: Promise<unknown>) =>
  void work.catch((error) => console.warn(`[Alarms] ${what}:`, error));

function rearm(): void {
  warnOf('they could not be armed', rearmAlarms());
  warnOf('those of the days before stay', clearPastCalls());
}

/** Also after a start: the trip may have been saved when nobody listened. */
const review = () => warnOf('the departures are still followed', departureAlerts.review());

const endFollowing = () => [departureAlerts.stop(), cancelAllPortAlarms(), liveLeg.end()];

/** The trips leave the phone: their traveller signs out, or somebody else signs in. */
export const endAll = (): Promise<void> => settleAll([armedAlarms.cancelAll(), ...endFollowing()]);

/** A guest is not called to the stops of the account whose phone it is. The account is, later on. */
async function changeHands(user: User | null): Promise<void> {
  if (await isPhoneBorrowed()) await settleAll(endFollowing());
  else if (user) await armSavedPortAlarms(user.id);
  await rearmAlarms();
}

function followSavedDays(trips: TripRef[]): void {
  rearm();
  const { user } = session.store.getState();
  if (user) warnOf('the calls back to the ship', armSavedPortAlarms(user.id, trips));
}

/** What is known of a place that waited holds on: its own time, and that it was called for. */
const keepAlarms = ({ trip, renamed }: ChangedStops) =>
  renamed &&
  warnOf(
    'those of a place that was sent',
    settleAll([
      alarmSettings.renameStop(trip.id, renamed.from, renamed.to),
      departureAlerts.renameStop(renamed.from, renamed.to),
      liveLeg.renameStop(renamed.from, renamed.to),
    ]),
  );

function answerAlarm(data: NoticeData): void {
  const alarm = data as unknown as AlarmNoticeData;
  const { target, tripId, ringsAt } = alarm;
  if (isPast(ringsAt)) return router.push(`/user-trip/${tripId}`);
  warnOf('the way to the stop', liveLeg.startFrom(alarm));
  if (target) startDirections(target);
}

/** Keeps what rings in step with the plan of today. Answers what ends it. */
export function followToday(): () => void {
  answerNotices(ALARM_NOTICE, answerAlarm);
  // These only bring the app up.
  for (const type of [DEPARTURE_NOTICE, PORT_NOTICE]) answerNotices(type, () => undefined);
  const stop = [
    changedStops.listen(keepAlarms),
    onSavedDaysChange(followSavedDays),
    onLocaleChange(rearm),
    tripCache.onChange(review),
    alarmSettings.onChange(review),
    appState.onChange((active) => active && rearm()),
    clock.every(REARM_INTERVAL_MS, rearm),
    alarmsOfToday.listen((today) => {
      warnOf('the lock screen', liveLeg.refresh());
      warnOf('the watch', showOnWatch(today));
      callOffWhenThere(today);
    }),
  ];
  // By then the traveller's language is known.
  void session.start().then(() => {
    rearm();
    review();
    stop.push(session.onUserChanged((user) => warnOf('others use the phone', changeHands(user))));
  });
  return () => {
    callOffWhenThere(null);
    stop.forEach((end) => end());
  };
}
