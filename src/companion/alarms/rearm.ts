import { series } from '@/core/tools/series';
import { announcer } from '@/trips/edits/announcer';
import { loadOfflineDayPlan } from '@/trips/timing/loadOfflineDayPlan';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { DayAlarm } from './alarm.types';
import { armedAlarms } from './armedAlarms';
import { alarmsToArm } from './dayAlarmsSnapshot';

/** Hears what is still to ring today after each look at it; null when no trip is under way. */
export const alarmsOfToday = announcer<{ plan: OfflineDayPlan; alarms: DayAlarm[] } | null>(
  'Alarms',
);
const inTurn = series();

async function arm(plan: OfflineDayPlan, options?: { ask?: boolean }): Promise<DayAlarm[]> {
  const alarms = await alarmsToArm(plan);
  await armedAlarms.arm(plan, alarms, options);
  return alarms;
}

/**
 * Arms what is still to ring today, on the saved trip that is under way; when several are, on
 * `tripId`. With `ask` the traveller may be asked to allow notices.
 */
export const rearmTodayAlarms = ({ tripId, ask }: { tripId?: number; ask?: boolean } = {}) =>
  inTurn(async () => {
    const today = await loadOfflineDayPlan({ preferTripId: tripId });
    alarmsOfToday.tell(today && { plan: today, alarms: await arm(today, { ask }) });
    // What rings for other trips stays right, or stops where a trip was moved or removed.
    for (const id of await armedAlarms.trips()) {
      if (id === today?.tripId) continue;
      const plan = await loadOfflineDayPlan({ preferTripId: id });
      if (plan?.tripId === id) await arm(plan);
      else await armedAlarms.forget(id);
    }
  });
