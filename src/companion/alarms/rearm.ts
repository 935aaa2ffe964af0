import { isPhoneBorrowed } from '@/core/session/offlineDataOwner';
import { session } from '@/core/session/session';
import { series } from '@/core/tools/series';
import { announcer } from '@/trips/edits/announcer';
import { loadDaysAtHand } from '@/trips/timing/loadOfflineDayPlan';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { DayAlarm } from './alarm.types';
import { type AlarmsOfDay, armedAlarms } from './armedAlarms';
import { calledStops } from './calledStops';
import { isCalledOff, seenLately } from './callOff';
import { alarmsToArm } from './dayAlarmsSnapshot';

/** Hears what is still to ring today after each look at it; null when no trip is under way. */
export const alarmsOfToday = announcer<{ plan: OfflineDayPlan; alarms: DayAlarm[] } | null>(
  'Alarms',
);
const inTurn = series();

const toArm = async (plan: OfflineDayPlan | null): Promise<AlarmsOfDay[]> =>
  plan ? [{ plan, alarms: await alarmsToArm(plan) }] : [];

/**
 * Arms what is still to ring today and on the next days on each saved trip of the traveller's own: in
 * the morning nobody opens the app first. The trip `tripId` is told of before others. With `ask` the
 * traveller may be asked to allow notices.
 */
export const rearmAlarms = ({ tripId, ask }: { tripId?: number; ask?: boolean } = {}) =>
  inTurn(async () => {
    const atHand = await loadDaysAtHand(session.store.getState().user?.id, {
      ownOnly: await isPhoneBorrowed(),
    });
    const traveller = await seenLately();
    const wasCalled = await calledStops.read();
    const armed = await Promise.all(
      atHand.map(async (trip) => {
        const [today, ...next] = await Promise.all([trip.today, ...trip.ahead].map(toArm));
        // That a place is closed tomorrow is said tomorrow.
        const ahead = next.flat().map(({ plan, alarms }) => ({
          plan,
          alarms: alarms.filter(({ immediate }) => !immediate),
        }));
        const calling = today.map(({ plan, alarms }) => ({
          plan,
          alarms: alarms.filter(
            (alarm) =>
              !isCalledOff(alarm, plan, traveller) &&
              !(
                alarm.kind === 'depart' &&
                alarm.source === 'auto' &&
                wasCalled({ ...plan, stopKey: alarm.stopKey, leavesAt: alarm.fireAt })
              ),
          ),
        }));
        return { tripId: trip.tripId, today: today.at(0), days: [...calling, ...ahead] };
      }),
    );
    const underWay = armed.filter(({ today }) => today);
    const first = underWay.find((trip) => trip.tripId === tripId) ?? underWay.at(0);
    alarmsOfToday.tell(first?.today ?? null);
    for (const trip of armed) await armedAlarms.arm(trip.tripId, trip.days, { ask });
    // Trips that were moved, removed or given away ring no more.
    for (const id of await armedAlarms.trips())
      if (!armed.some((trip) => trip.tripId === id)) await armedAlarms.forget(id);
  });
