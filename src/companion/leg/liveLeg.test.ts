/*
 * Takes one leg, from Hotel to Castle, through its whole life on a faked lock screen: started by
 * its alarm, moved on, ended by arrival, then started again and ended because its stop is gone.
 * The trip and the cached route are saved first, since `liveLeg` reads both from the phone. The
 * steps build on each other: `shown` and `ended` count on from one to the next. At the end the
 * same plan and alarms go to the watch.
 */
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { directionsCacheManager } from '@/maps/legs/directionsCacheManager';
import { clock } from '@/platform/clock/clock';
import { type LegOnLockScreen, liveActivity } from '@/platform/app/liveActivity';
import { watch } from '@/platform/app/watch';
import { tripCache } from '@/trips/copies/tripCache';
import { dateAfter, localToday } from '@/trips/facts/tripDates';
import { loadOfflineDayPlan } from '@/trips/timing/loadOfflineDayPlan';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import { alarmNotice } from '../alarms/alarmNotice';
import { alarmsToArm } from '../alarms/dayAlarmsSnapshot';
import { dayAlarmTexts } from '../alarms/dayAlarmTexts';
import { showOnWatch } from '../watch/showOnWatch';
import { liveLeg } from './liveLeg';

const trip = { id: 7, type: 'user_trip' } as const;
/**
 * One step is a hundredth of a degree of latitude, about 1.1 km, so half a step is the 556 m
 * expected below.
 */
const at = (step: number) => ({ latitude: 38.7 + step / 100, longitude: -9.1 });
const names = ['Hotel', 'Castle', 'Museum'];

/** Tomorrow at six, with two ways of a good kilometre each ahead. */
async function today() {
  // The zone comes first, because `localToday` depends on it and the time below is given in UTC.
  setTimeZone('UTC');
  const date = dateAfter(localToday(), 1)!;
  await clock.advance(Date.parse(`${date}T06:00Z`) - clock.now());
  const destinations = names.map((name, i) => ({ id: i + 1, name, ...at(i) }));
  const day = { id: 70, day_index: 1, transportation_mode: 'walking', destinations };
  await tripCache.saveTrip({ ...trip, from_date: date, no_of_days: 1 }, [day]);
  const plan = (await loadOfflineDayPlan())!;
  return { plan, alarms: await alarmsToArm(plan) };
}

test('the lock screen goes along from the alarm to the stop, and the watch shows the same day', async () => {
  const { plan, alarms } = await today();
  const shown: Partial<LegOnLockScreen>[] = [];
  const ended = jest.spyOn(liveActivity, 'end');
  jest.spyOn(liveActivity, 'show').mockImplementation(async (leg) => void shown.push(leg));
  // By way of a point that is no stop.
  const segments = [0, 0.5].map((step, index) => ({
    index,
    status: 'success' as const,
    isFallback: false,
    origin: at(step),
    destination: at(step + 0.5),
    coordinates: [at(step), at(step + 0.25), at(step + 0.5)],
    duration: 600,
  }));
  // Two segments of 600 seconds make up the leg, hence 20 minutes at its start and 10 at its
  // middle, where the first segment ends.
  await directionsCacheManager.saveCachedSegments(trip, plan.dayId, segments);
  const { data } = alarmNotice(plan, alarms[0], dayAlarmTexts.t);
  await liveLeg.startFrom(data);
  // Nothing is shown as long as the phone does not support it.
  expect(shown).toEqual([]);

  jest.spyOn(liveActivity, 'isSupported').mockReturnValue(true);
  // A minute after the alarm has rung, its line must still be there.
  await clock.advance(alarms[0].fireAt + 60_000 - clock.now());
  await liveLeg.startFrom(data);
  await liveLeg.refresh(at(0.5));
  const [toLeave, toGoOn] = alarms.map(({ context }) => minutesToHHMM(context.departByMinutes!));
  // At the start the fraction is 0, so the line is about leaving the Hotel; at 0.5 the traveller
  // is under way, and it is about going on from the Castle.
  expect(shown).toMatchObject([
    {
      line: '20 min left · 1.1\u00a0km / 1.1\u00a0km',
      alarmLine: `Leave Hotel by ${toLeave}`,
    },
    {
      line: '10 min left · 556\u00a0m / 1.1\u00a0km',
      alarmLine: `Leave Castle by ${toGoOn}`,
    },
  ]);
  await liveLeg.refresh(at(1));
  await liveLeg.refresh(at(0.5));
  // Arrival ends the leg and forgets it, so the refresh after it neither shows nor ends anything.
  expect([shown.length, ended.mock.calls.length]).toEqual([2, 1]);

  // Somebody takes the stop out of the day while its traveller is on the way.
  await liveLeg.startFrom(data);
  await tripCache.updateDays(trip, ([day]) => [
    { ...day, destinations: day.destinations!.filter(({ name }) => name !== 'Castle') },
  ]);
  await liveLeg.refresh(at(0.5));
  // The third show is that of the new start; the refresh finds no stop ahead and ends the leg
  // instead of showing it a fourth time.
  expect([shown.length, ended.mock.calls.length]).toEqual([3, 2]);

  jest.spyOn(watch, 'isReachable').mockReturnValue(true);
  const onWatch = jest.spyOn(watch, 'show');
  await showOnWatch({ plan, alarms });
  await showOnWatch(null);
  // An alarm carries the position of the stop it leads to, so the first is at the Castle, and the
  // Hotel has none.
  expect(onWatch.mock.calls).toMatchObject([
    [{ dayAlarms: { travelMode: 'walking', alarms: [{ ...at(1), kind: 'depart' }, {}] } }],
    [{ dayAlarms: undefined }],
  ]);
});
