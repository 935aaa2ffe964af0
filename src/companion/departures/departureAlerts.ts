import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { notices } from '@/platform/notices/notices';
import { positionTask } from '@/platform/location/positionTask';
import { tripCache } from '@/trips/copies/tripCache';
import type { Position } from '@/trips/facts/position';

import { ALARM_CHANNEL, prepareAlarmChannel } from '../alarms/alarmChannel';
import { alarmSettings } from '../alarms/alarmSettings';
import { calledStops } from '../alarms/calledStops';
import {
  DEPARTURE_NOTICE,
  type DepartureStop,
  isFarther,
  isPending,
  isTimeToLeave,
} from './departureStops';
import { departureTexts } from './departureTexts';

/** In the traveller's language: the system may start the app only to check, and then nobody knows it. */
interface WatchedStop extends DepartureStop {
  tripId: number | null;
  title: string;
  body: string;
  /** For whoever is elsewhere than planned. */
  farther: string;
}

const watched = storedValue<WatchedStop[]>({
  key: 'departure:schedule',
  read: (stops) =>
    Array.isArray(stops) && stops.every((stop) => Number.isFinite(stop?.arrivesAt)) ? stops : null,
});

const inTurn = series();

const toWatch = (stop: DepartureStop, tripId: number | null): WatchedStop => ({
  ...stop,
  tripId,
  title: departureTexts.t('departures.title'),
  body: departureTexts.t('departures.body', { name: stop.name, time: stop.leaveBy }),
  farther: departureTexts.t('departures.farther', { name: stop.name }),
});

async function end(): Promise<void> {
  await positionTask.stop();
  await watched.remove();
}

/** A saved trip has its alarms, and nobody wants to hear everything twice, nor what they switched off. */
async function isWanted(tripId: number | null, stops: readonly DepartureStop[]): Promise<boolean> {
  if (tripId === null) return true;
  if (await tripCache.isTripCached({ id: tripId, type: 'user_trip' })) return false;
  const days = new Set(stops.map(({ dayIndex }) => dayIndex));
  const settings = await Promise.all([...days].map((day) => alarmSettings.ofDay(tripId, day)));
  return settings.every(({ enabled }) => enabled);
}

async function check(position: Position): Promise<void> {
  const now = clock.now();
  const stops = (await watched.get()) ?? [];
  if (!(await isWanted(stops[0]?.tripId ?? null, stops))) return end();
  const wasCalled = await calledStops.read();
  const ahead = stops.filter(
    (stop) => !wasCalled({ ...stop, stopKey: stop.id }) && isPending(stop, now),
  );
  const due = ahead.filter((stop) => isTimeToLeave(stop, position, now));
  for (const stop of due) {
    const { id, tripId, date, leavesAt, title } = stop;
    const body = isFarther(stop, position) ? stop.farther : stop.body;
    const data = { type: DEPARTURE_NOTICE, stopId: id, ringsAt: now };
    const notice = { id: `departure:${id}@${date}`, title, body, data, channel: ALARM_CHANNEL };
    await notices.schedule(notice);
    await calledStops.add({ tripId, stopKey: id, date, leavesAt });
  }
  if (ahead.length === due.length) await end();
}

/** Follows the traveller in the background, to say when it is time to leave for a stop. */
export const departureAlerts = {
  /** In the place of the stops before. Answers whether any of them is watched now. */
  start: (tripId: number | null, stops: DepartureStop[]): Promise<boolean> =>
    inTurn(async () => {
      const ahead = stops.filter((stop) => isPending(stop, clock.now()));
      const isAsked = async () => ahead.length > 0 && (await isWanted(tripId, ahead));
      // The question may stand there for long.
      if (!(await isAsked()) || !(await location.askPermission()) || !(await isAsked()))
        return false;
      await watched.set(ahead.map((stop) => toWatch(stop, tripId)));
      await prepareAlarmChannel();
      if (!(await positionTask.isRunning()))
        await positionTask.start({
          title: 'Velmora',
          body: departureTexts.t('departures.watching'),
        });
      return true;
    }),
  stop: (): Promise<void> => inTurn(end),
  /** The trip was saved, or its alarms were switched off. */
  review: (): Promise<void> =>
    inTurn(async () => {
      const stops = await watched.get();
      if (stops?.length && !(await isWanted(stops[0].tripId, stops))) await end();
    }),
  /** Nobody is called once more because the backend knows their place by another key. */
  renameStop: (from: string, to: string): Promise<void> =>
    inTurn(async () => {
      await calledStops.renameStop(from, to);
      const stops = await watched.get();
      if (stops?.some(({ id }) => id === from))
        await watched.set(stops.map((stop) => (stop.id === from ? { ...stop, id: to } : stop)));
    }),
  /** A trip is gone. */
  forget: (tripId: number): Promise<void> =>
    inTurn(async () => {
      if ((await watched.get())?.some((stop) => stop.tripId === tripId)) await end();
      await calledStops.forget(tripId);
    }),
  check: (position: Position): Promise<void> => inTurn(() => check(position)),
};
