import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { notices } from '@/platform/notices/notices';
import { positionTask } from '@/platform/location/positionTask';
import type { Position } from '@/trips/facts/position';

import { ALARM_CHANNEL, prepareAlarmChannel } from '../alarms/alarmChannel';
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
/** The stops that were alerted, each with its date: the same place may be on another day, too. */
const alerted = storedValue<string[]>({
  key: 'departure:fired_alerts',
  read: (marks) => (Array.isArray(marks) ? marks : null),
});
const markOf = ({ id, date }: DepartureStop) => `${id}@${date}`;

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
  await Promise.all([watched.remove(), alerted.remove()]);
}

async function check(position: Position): Promise<void> {
  const now = clock.now();
  const stops = (await watched.get()) ?? [];
  const marks = new Set(await alerted.get());
  const isOpen = (stop: DepartureStop) => !marks.has(markOf(stop)) && isPending(stop, now);
  for (const stop of stops) {
    if (!isOpen(stop) || !isTimeToLeave(stop, position, now)) continue;
    const { id, title } = stop;
    const body = isFarther(stop, position) ? stop.farther : stop.body;
    const data = { type: DEPARTURE_NOTICE, stopId: id };
    const notice = { id: `departure:${markOf(stop)}`, title, body, data, channel: ALARM_CHANNEL };
    await notices.schedule(notice);
    marks.add(markOf(stop));
    await alerted.set([...marks]);
  }
  if (!stops.some(isOpen)) await end();
}

/** Follows the traveller in the background, to say when it is time to leave for a stop. */
export const departureAlerts = {
  /** In the place of the stops before. Answers whether any of them is watched now. */
  start: (tripId: number | null, stops: DepartureStop[]): Promise<boolean> =>
    inTurn(async () => {
      const ahead = stops.filter((stop) => isPending(stop, clock.now()));
      if (!ahead.length || !(await location.askPermission())) return false;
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
  /** A trip is gone. */
  forget: (tripId: number): Promise<void> =>
    inTurn(async () => {
      if ((await watched.get())?.some((stop) => stop.tripId === tripId)) await end();
    }),
  check: (position: Position): Promise<void> => inTurn(() => check(position)),
};
