import { series } from '@/core/tools/series';
import { loadOfflineDayPlan } from '@/trips/timing/loadOfflineDayPlan';

import { armedAlarms } from './armedAlarms';
import { alarmsToArm } from './dayAlarmsSnapshot';

const inTurn = series();

/**
 * Arms what is still to ring today, on the saved trip that is under way; when several are, on
 * `tripId`. With `ask` the traveller may be asked to allow notices.
 */
export const rearmTodayAlarms = ({ tripId, ask }: { tripId?: number; ask?: boolean } = {}) =>
  inTurn(async () => {
    const today = await loadOfflineDayPlan({ preferTripId: tripId });
    if (today) await armedAlarms.arm(today, await alarmsToArm(today), { ask });
    // What rings for other trips stays right, or stops where a trip was moved or removed.
    for (const id of await armedAlarms.trips()) {
      if (id === today?.tripId) continue;
      const plan = await loadOfflineDayPlan({ preferTripId: id });
      if (plan?.tripId === id) await armedAlarms.arm(plan, await alarmsToArm(plan));
      else await armedAlarms.forget(id);
    }
  });
