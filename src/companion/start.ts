/*
 * Registers what must be forgotten along with a trip or on leaving the session, then sets off the
 * following of today. The callbacks import their modules only when they run, so registering them
 * loads none of these.
 */
import { session } from '@/core/session/session';
import { clearWithTrip } from '@/trips/copies/clearWithTrip';

/** Before the session is restored. What follows the day loads beside the first screen. */
export function startCompanion(): void {
  clearWithTrip('alarms', async ({ id }) => {
    const { alarmSettings } = await import('./alarms/alarmSettings');
    await alarmSettings.forget(id);
  });
  clearWithTrip('departure alerts', async ({ id }) => {
    const { departureAlerts } = await import('./departures/departureAlerts');
    await departureAlerts.forget(id);
  });
  clearWithTrip('way on the lock screen', async ({ id }) => {
    const { liveLeg } = await import('./leg/liveLeg');
    await liveLeg.forget(id);
  });
  clearWithTrip('port alarms', async ({ id }) => {
    const { cancelPortAlarms } = await import('./port/portAlarms');
    await cancelPortAlarms(id);
  });
  session.onLeaving('trips', { clear: async () => (await import('./followToday')).endAll() });
  // Not awaited: startCompanion returns before this has loaded, and a failure ends as a warning in
  // the console.
  import('./followToday')
    .then(({ followToday }) => followToday())
    .catch((error) => console.warn('[Alarms] Today is not followed:', error));
}
