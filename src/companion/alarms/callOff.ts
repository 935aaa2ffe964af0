import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { notices } from '@/platform/notices/notices';
import { metresBetween, type Position } from '@/trips/facts/position';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { DayAlarm } from './alarm.types';

const MINUTE = 60_000;
/** So long it is believed that somebody is still where they were seen. */
const LATELY_MS = 30 * MINUTE;
/** Whoever is so near is there. */
const THERE_METRES = 250;

export const seenLately = (): Promise<Position | null> =>
  location.lastKnown(LATELY_MS).catch(() => null);

/** Whether an alarm would call somebody to where they are. One that they have set themselves rings. */
export function isCalledOff(
  { kind, source, stopKey, fireAt }: DayAlarm,
  { stops }: OfflineDayPlan,
  traveller: Position | null,
): boolean {
  const stop = stops.find((one) => one.stopKey === stopKey);
  if (!traveller || !stop || kind !== 'depart' || source === 'manual') return false;
  // Later ones ring: by then the traveller may have left, and nobody has opened the app.
  return fireAt - clock.now() <= LATELY_MS && metresBetween(traveller, stop) <= THERE_METRES;
}

let stopWaiting = () => {};

/** Looks a minute before each alarm, as long as the app runs, whether its traveller is there by now. */
export function callOffWhenThere(today: { plan: OfflineDayPlan; alarms: DayAlarm[] } | null): void {
  stopWaiting();
  const [next, ...later] = today?.alarms.filter(({ kind }) => kind === 'depart') ?? [];
  if (!today || !next) return;
  const { plan } = today;
  stopWaiting = clock.after(Math.max(0, next.fireAt - clock.now() - MINUTE), () => {
    callOffWhenThere({ plan, alarms: later });
    seenLately()
      .then(async (traveller) => {
        if (isCalledOff(next, plan, traveller)) await notices.cancel(next.id);
      })
      .catch((error) => console.warn('[Alarms] one could not be called off:', error));
  });
}
