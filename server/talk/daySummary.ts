import type { TimingAlert } from '../../src/records/timingAlert';
import type { TripStop } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { kilometres } from '../planner/guide/distance';
import { clockOf } from '../planner/guide/openHours';
import type { TripWords } from '../planner/words/tripWords';
import { withAlerts } from '../trips/hours/dayHours';
import { readEntries } from '../trips/hours/dayEntries';
import { stopChangesOf } from '../trips/stops/stopChanges';
import type { StoredDay } from '../trips/trips';

export type DayReference = 'today' | 'tomorrow';

/** Chinese and Japanese write no blanks between sentences. */
const joined = (sentences: string[], { language }: TripWords) =>
  sentences.join(['zh', 'ja'].includes(language) ? '' : ' ');

function warning(alert: TimingAlert, { say }: TripWords): string[] {
  const place = alert.destination_name ?? '';
  if (alert.issue === 'closed_on_day') return [say('going_closed', { place })];
  if (alert.opens) return [say('going_opens', { place, time: alert.opens })];
  return alert.closes ? [say('going_closes', { place, time: alert.closes })] : [];
}

function lengthOf(stops: TripStop[]): number {
  const spots = stops.flatMap(({ latitude, longitude }) =>
    latitude && longitude ? [{ lat: Number(latitude), lng: Number(longitude) }] : [],
  );
  return spots.slice(1).reduce((sum, spot, at) => sum + kilometres(spots[at]!, spot), 0);
}

/** What a day brings, to be listened to. */
export function daySummary(
  backend: Backend,
  day: StoredDay,
  reference: DayReference,
  words: TripWords,
): string {
  const { say, place, list } = words;
  const { record } = withAlerts(backend, day);
  const town = place(record.trip_region?.split(', ')[0] ?? '');
  const stops = (record.destinations ?? []).filter(
    ({ name, stop_key }) => name && stop_key !== record.stay?.stop_key,
  );
  if (record.at_sea) return say('sentence', { text: say('at_sea', {}) });
  if (!stops.length) return say('free', { place: town });
  const entries = readEntries(stopChangesOf(backend).textOf(day), stops);
  const first = entries.find(({ stop, from }) => stop === stops[0] && from !== null);
  const km = Math.round(lengthOf(stops));
  return joined(
    [
      say(`going_${reference}`, { place: town }),
      say('going_places', { places: list(stops.map(({ name }) => name!)) }),
      ...(first ? [say('going_from', { time: clockOf(first.from!) })] : []),
      ...(km > 0 ? [say('going_km', { km })] : []),
      ...(record.timing_alerts ?? []).flatMap((alert) => warning(alert, words)),
    ],
    words,
  );
}
